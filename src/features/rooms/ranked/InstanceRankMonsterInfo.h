#pragma once
#include <string>
#include <utility>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

// What a foe fights with beyond its kind: a tag and affixes.
struct MonsterTagerAndEntry {
  int32 monsterTag = 0;  // 0 is none
  std::vector<int32> monster_entrys;
  int32 foeid = 0;
};

// Tags and affixes of the monsters in a ranked instance, a trial or a nest. Everybody in a room draws them alone: the
// same seed and the same order of draws give the same result.
class InstanceRankMonsterInfo {
 public:
  InstanceRankMonsterInfo(Ptr<Data::InstanceRank> row, int32 seed);
  InstanceRankMonsterInfo(Ptr<Data::MultiplayerBoss> row, int32 nestType, int32 seed);
  InstanceRankMonsterInfo(Ptr<Data::WarriorTrialBossRandom> boss, Ptr<Data::WarriorTrial> trial, int32 seed);

  Map<int32, MonsterTagerAndEntry> monsterEntry;  // by foe
  int32 bossTag = 0;
  std::vector<int32> boss_entrys;
  std::vector<int32> level_entrys;  // of the whole level
  int32 playerTag = 0;              // of the heroes, in a nest
  Ptr<Data::InstanceRank> data;     // absent in trials and nests
  int32 seed = 0;

  Ptr<const std::vector<int32>> GetMonsterEntryByFoeId(int32 foeId) const;
  int32 GetMonsterTagByFoeId(int32 foeId) const;
  std::string Rules() const;  // a page about the boss and the level

  static std::pair<int32, int32> GetEntryGroupIdAndNum(const std::string& spec, int32 seed);  // group and count
  static int32 GetMonsterTag(const std::string& tags, int32 seed);
  static std::vector<int32> GetRandommonster_entrys(const std::string& spec, int32 seed);
};
