#pragma once
#include "core/Singletons.h"

class EnitiyMonsterBase;
class EntityBase;
class EntityPlayerMain;

// The bars above the heads of those who fight.
class MonsterHpBarManager final : public MonoSingleton<MonsterHpBarManager> {
 public:
  bool isQTE = false;  // the bars step aside
  void CloseManager() { Destroy(object); }
  void AddNormalHpBar(Handle<EnitiyMonsterBase> monster) { NOT_SHOWN; }
  void AddBossHpBar(Handle<EnitiyMonsterBase> monster) { NOT_SHOWN; }
  void AddPlayerHpBar(Handle<EntityPlayerMain> player) { NOT_SHOWN; }
  void AddBreakAnimBar(Handle<SceneObject> target, bool isMonster, Handle<EntityBase> entity) { NOT_SHOWN; }
};
