#pragma once
#include <vector>

#include "core/Singletons.h"

class EntityMonsterNormal;

enum class SoulType : int32 { HP_SOUL = 1, MP_SOUL };

// Flies to the hero when its monster dissolves, and heals it.
struct SoulData {
  SoulType type{};
  int32 recoverPercent = 0;
  int32 mount = 1;
};

// Shares the souls of a battle out among its monsters.
class SoulManager final : public BehaviorSingleton<SoulManager> {
 public:
  std::vector<SoulData> soulDataList;  // that nobody has yet
  int32 battleMonsterMount = 0;        // monsters that are still to get some

  void InitWithBattle(int32 battleID, int32 level);
  void CreateMonsterSoul(Handle<EntityMonsterNormal> monster);
  void MonsterDieSoul(Handle<EntityMonsterNormal> monster);
};
