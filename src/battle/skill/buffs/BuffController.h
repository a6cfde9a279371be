#pragma once
#include "battle/skill/buffs/BuffItemCtrl.h"
#include "lang/Map.h"

// Runs the buffs of a fighter, as its attributes list them.
class BuffController final : public Component {
 public:
  Handle<EntityBase> enemy;  // who hit it last with an element
  bool IsBuffSystemRunning = true;

  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  void SetBuffEntryTime(int32 buffId, const EntryAdd& longer) { ChangeExTime(buffId, longer, false); }
  void AddBuffEntryTime(int32 buffId, const EntryAdd& longer) { ChangeExTime(buffId, longer, true); }
  void RefleshBuffTime(int32 buffId);  // it begins anew
  void FinishBuff(int32 endType);      // those whose duration is that number
  void FinishBuffById(int32 buffId);
  void FinishAllBuffers();
  const Map<int32, Handle<BuffItemCtrl>>& Items() const { return buffCtrls_; }
  void FollowModel();  // what is seen of them goes over to the one that the hero has now

  void Update() override;

 private:
  void Run(int32 buffId, Ptr<Data::Buffer> buff);
  void Die();
  void ChangeExTime(int32 buffId, const EntryAdd& longer, bool isAdded);
  Routine SetBuffExTime(int32 buffId, EntryAdd longer, bool isAdded);

  Handle<EntityBase> entity_;
  Map<int32, Handle<BuffItemCtrl>> buffCtrls_;  // by buff; they stay when it has ended
};
