#pragma once
#include <string>

#include "core/Singletons.h"

class EntityMonsterNormal;

// The fight of all players against one boss.
class WorldBossManager final : public BehaviorSingleton<WorldBossManager> {
 public:
  bool IsInWeakness = false;  // the boss shows a weak point
  std::string CurrentWeaknessPoint;

  void HideWeakness() { NOT_BUILT; }
  void MonsterDie(Handle<EntityMonsterNormal> monster) { NOT_BUILT; }
};
