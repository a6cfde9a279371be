#pragma once
#include <string>

#include "core/Singletons.h"

class EntityMonsterNormal;
class EntityPlayerShip;

// The fight of all players against one boss.
class WorldBossManager final : public BehaviorSingleton<WorldBossManager> {
 public:
  bool IsInWeakness = false;  // the boss shows a weak point
  std::string CurrentWeaknessPoint;
  Handle<EntityPlayerShip> PlayerShip;  // the player's own

  void EnterWorldEnd() { NOT_BUILT; }            // its scene has loaded
  void BossAttack(bool isPlayer) { NOT_BUILT; }  // or somebody else
  void HideWeakness() { NOT_BUILT; }
  void MonsterDie(Handle<EntityMonsterNormal> monster) { NOT_BUILT; }
};
