#pragma once
#include "battle/skill/BuffItemCtrl.h"
#include "lang/Map.h"

class EntityBase;
struct EntryAdd;

// Runs the buffs of a fighter.
class BuffController final : public Component {
 public:
  Handle<EntityBase> enemy;  // who hit it last with an element

  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  void SetBuffEntryTime(int32 buffId, const EntryAdd& longer) { NOT_BUILT; }
  void RefleshBuffTime(int32 buffId) { NOT_BUILT; }  // it begins anew
  void FinishBuff(int32 endType) { NOT_BUILT; }      // those whose duration is that number
  void FinishBuffById(int32 buffId) {
    if (auto item = buffCtrls_.Or(buffId)) item->FinishBuffer();
  }
  void FinishAllBuffers() {
    for (auto& item : buffCtrls_) item.value->FinishBuffer();
  }

 private:
  Handle<EntityBase> entity_;
  Map<int32, Handle<BuffItemCtrl>> buffCtrls_;  // by buff; they stay when it has ended
};
