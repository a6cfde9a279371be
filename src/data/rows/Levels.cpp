/*
 * Classifies levels and reads the lists that level rows keep as text or as numbered columns. Plain
 * lists go through Numbers; the instances to pass have a memo of their own, as their entries have
 * two forms.
 */
#include "data/rows/Levels.h"

#include "cs/cs_instance.pb.h"
#include "data/data_abyss.pb.h"
#include "data/data_battle.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_level_soulpower.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/rows/Texts.h"
#include "lang/Lang.h"

const std::vector<int32>& BattleIDArr(const Data::SceneCfg& row) { return Numbers(row.battle_id(), ','); }
const std::vector<int32>& MonsterGroupIDArr(const Data::Battle& row) { return Numbers(row.monstergroupid(), ','); }

bool IsDailyLevel(int32 type) {
  using namespace Proto::CS;
  return type == IT_LandOfLust || type == IT_TreasureOfSecrtArea || type == IT_SoulOfSecrtArea;
}

// The bound itself is excluded: chapter 10001 is an activity, 10000 is not.
bool IsChapterActivity(const Data::Instance& row) { return row.chapter_id() > kActivityChapters; }

std::pair<int32, int32> DifficlutMinMax(const Data::Abyss& row) {
  auto& numbers = Numbers(row.difficlut(), ',');
  // The first access relies on Numbers giving one 0 for an empty text. A lone "5" gives 5 and 0.
  return {numbers[0], numbers.size() > 1 ? numbers[1] : 0};
}

std::vector<int32> GetLevelSoulPowerModuleList(const Data::LevelSoulpower& row) {
  std::vector<int32> parts{row.soulvalue_part1(),  row.soulvalue_part2(),  row.soulvalue_part3(),
                           row.soulvalue_part4(),  row.soulvalue_part5(),  row.soulvalue_part6(),
                           row.soulvalue_part7(),  row.soulvalue_part8(),  row.soulvalue_part9(),
                           row.soulvalue_part10(), row.soulvalue_part11(), row.soulvalue_part12()};
  // Removing the zeros closes the gaps, so 3, 0, 7 becomes 3, 7 and an index no longer tells the
  // part's number.
  std::erase(parts, 0);
  return parts;
}

const std::vector<InstanceAt>& InstancesToPass(const std::string& text) {
  static Memo<std::vector<InstanceAt>> memo;
  return memo(text, [](const std::string& text) {
    std::vector<InstanceAt> instances;
    for (auto& entry : Split(text, ';')) {
      const auto parts = Split(entry, ',');
      // The comparison serves as index: "2,1006" has its id at 1, "1006" at 0.
      const auto id = ParseNumber<int32>(parts[parts.size() > 1]);
      // An entry whose id is no number is dropped, while an unreadable difficulty counts as 1.
      if (id) instances.push_back({*id, parts.size() > 1 ? ParseNumber<int32>(parts[0]).value_or(1) : 1});
    }
    return instances;
  });
}
