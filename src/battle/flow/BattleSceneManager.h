#pragma once
#include "Forward.h"
#include "core/Singletons.h"

class EntityBase;
class EntityMonsterNormal;

// Runs the battles of a level, one after the other. Hosts the routines of those who fight in them.
class BattleSceneManager final : public BehaviorSingleton<BattleSceneManager> {
 public:
  Ptr<Data::InstanceRank> instanceRank;  // only in ranked instances
  bool IsInLevel = false;
  bool PauseGame = false;
  int32 CurBattleIndex = 0;  // from 1

  int32 TreasureNum() const { return treasureNum_; }
  void SetTreasureNum(int32 count) { treasureNum_ = std::clamp(count, 0, 10); }

  void AddWaterRipper(Handle<EntityBase> entity) { NOT_SHOWN; }
  void ReleaseWaterRipper(Handle<EntityBase> entity) { NOT_SHOWN; }
  void CheckNestPlayEmission(Handle<EntityMonsterNormal> monster) { NOT_BUILT; }

 private:
  int32 treasureNum_ = 0;
};
