#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

class EffectPrefabCtrl;
class EntityBase;
class SceneObject;
struct EntryItem;
struct Vector3;

// A buff that a unit has: affixes for a time or for so many uses, several times over if it is given again. When its
// time is up it goes, or one part after another falls away. Times are ms.
class BuffItem final : public Object {
 public:
  BuffItem(Ptr<Data::BuffEntry> row, Handle<EntityBase> from, Handle<EntityBase> owner);

  const Ptr<Data::BuffEntry> buffData;
  const Handle<EntityBase> from;           // who has given it
  std::vector<Shared<EntryItem>> funList;  // its affixes
  int32 buffTotalCount = 1;                // how many times over
  bool waitForDelete = false;              // it is over

  int32 TotalTime() const { return totalTime_; }
  void SetTotalTime(int32 time);
  bool IsInAttenuationState() const { return isInAttenuationState_; }  // parts of it fall away
  int32 AttenuationTime() const { return attenuationTime_; }           // until the next part
  void SetAttenuationTime(int32 time);
  int32 AttenuationPeriod() const { return lessTime_; }   // from part to part
  int32 BuffLeftCount() const { return buffLeftCount_; }  // uses; 0 also when they are not limited
  void SetBuffLeftCount(int32 count);
  void PassTime(int32 time);
  void TriggerAttenuation();  // its time is up, or that of the next part
  void RecRefreshTime();      // it has been given again

  void StartEffects();
  void SetAroundBuffCount();  // its effects show how often it is there
  void FinishBuff();

 private:
  void CheckAttenuation();
  void Attenuation();
  void OnEffect(Handle<EffectPrefabCtrl> effect);

  const Handle<EntityBase> owner_;
  int32 totalTime_ = 0, attenuationTime_ = 0;
  int32 buffLeftCount_ = 0;
  bool isInAttenuationState_ = false;
  int32 lessCount_ = 1, lessTime_ = 0;  // so many fall away each time
  std::vector<Handle<EffectPrefabCtrl>> effects_;
};
