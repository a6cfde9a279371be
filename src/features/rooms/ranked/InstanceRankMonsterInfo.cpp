/*
 * Draws tags and affixes for foes from a seed and keeps them for lookup by foe and for a page of
 * rules. Each constructor serves one kind of fight and fills just the fields that fight has. The
 * results depend on the sequence of draws, so an added, dropped or moved draw changes what comes
 * after it for the same seed. The queries draw nothing.
 */
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"

#include "core/RandomBySeed.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_entry.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_foe_tag.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_warrior_trial.pb.h"
#include "data/data_warrior_trial_boss_random.pb.h"
#include "data/rows/Monsters.h"

// ---- Draws

std::pair<int32, int32> InstanceRankMonsterInfo::GetEntryGroupIdAndNum(const std::string& spec, int32 seed) {
  // The form is "group;least;beyond": "7;1;4" gives group 7 and a count from Range(1, 4). Another
  // number of parts, or one that isn't a number, gives {0, 0}, hence no affixes, and takes no draw
  // for the count.
  const auto parts = Split(spec, ';');
  if (parts.size() != 3) return {0, 0};
  const auto group = ParseNumber<int32>(parts[0]), least = ParseNumber<int32>(parts[1]),
             beyond = ParseNumber<int32>(parts[2]);
  if (!group || !least || !beyond) return {0, 0};
  return {*group, RandomBySeed::random(seed).Range(*least, *beyond)};
}
int32 InstanceRankMonsterInfo::GetMonsterTag(const std::string& tags, int32 seed) {
  return DataManager::Instance()->RandomOneId(Split(tags, ';'), '$', {}, seed);
}

namespace {

std::vector<int32> DrawEntries(std::pair<int32, int32> groupAndCount, int32 seed) {
  std::vector<int32> entries;
  // Each draw is handed the affixes already drawn, so the list must grow inside the loop. A count
  // of 0 leaves it empty.
  for (int32 i = 0; i < groupAndCount.second; i++)
    entries.push_back(DataManager::Instance()->RandomEntryId(groupAndCount.first, entries, seed));
  return entries;
}

// Foes of the level in the order of its waves. With several scenes to choose from, the seed decides.
Rows<Data::Foe> FoesOf(const Data::InstanceRank& row, int32 seed) {
  auto data = DataManager::Instance();
  const auto scenes = data->InstLevelIdList(data->GetInstByIdByDiff(row.level_id(), row.diffcult()));
  // Leaves before the draw, as an empty list has no valid index. With three scenes the call below
  // is Range(0, 3), and the result must be 0, 1 or 2.
  if (scenes.empty()) return {};
  const int32 chosen = SeededRandom(seed).Range(0, static_cast<int32>(scenes.size()));
  auto scene = data->GetLevelCfg(Ex::ParseInt(scenes[static_cast<size_t>(chosen)]));
  return scene ? data->LevelFoes(scene->id(), scene->level()) : Rows<Data::Foe>();
}

}  // namespace

std::vector<int32> InstanceRankMonsterInfo::GetRandommonster_entrys(const std::string& spec, int32 seed) {
  return DrawEntries(GetEntryGroupIdAndNum(spec, seed), seed);
}

// ---- Builds. The order of the draws in each must stay.

InstanceRankMonsterInfo::InstanceRankMonsterInfo(Ptr<Data::InstanceRank> row, int32 seed) : data(row), seed(seed) {
  // Starts the sequence anew, so that draws made earlier for something else don't shift the ones
  // below.
  RandomBySeed::ResetRandom(seed);
  for (auto foe : FoesOf(*row, seed)) {
    // A foe that comes in several waves is drawn for once. The skip stands before the draws, so
    // its repeats don't move the sequence.
    if (monsterEntry.contains(foe->id())) continue;
    auto monster = DataManager::Instance()->GetMonsterProperty(foe->roleid());
    const bool isBoss = monster && IsBoss(*monster);
    const bool isElite = monster && IsElite(*monster);
    // Boss goes before elite when a monster is both, and one without a property row counts as
    // ordinary. The count is drawn first, then the tag, then the affixes; the affixes of the level
    // follow after all foes.
    const auto count = GetEntryGroupIdAndNum(isBoss    ? row->boss_entry()
                                             : isElite ? row->elite_entry()
                                                       : row->monster_entry(),
                                             seed);
    const int32 tag = GetMonsterTag(isBoss ? row->boss_tag() : isElite ? row->elite_tag() : row->monster_tag(), seed);
    const auto entries = DrawEntries(count, seed);
    monsterEntry[foe->id()] = {tag, entries, foe->id()};
    if (!isBoss) continue;
    // With several bosses in the level, the last one drawn stays here; the others are still found
    // in monsterEntry.
    bossTag = tag;
    boss_entrys = entries;
  }
  level_entrys = GetRandommonster_entrys(row->level_entry(), seed);
}

InstanceRankMonsterInfo::InstanceRankMonsterInfo(Ptr<Data::MultiplayerBoss> row, int32 nestType, int32 seed)
    : seed(seed) {
  auto tables = DataManager::Instance();
  // A nest gets two tags, the boss's before the heroes'. monsterEntry stays empty, so queries by
  // foe find nothing.
  RandomBySeed::ResetRandom(seed);
  bossTag = GetMonsterTag(tables->GetNestBossTagModeByType(row, nestType), seed);
  playerTag = GetMonsterTag(tables->GetNestPlayerTagModeByType(row, nestType), seed);
}

InstanceRankMonsterInfo::InstanceRankMonsterInfo(Ptr<Data::WarriorTrialBossRandom> boss, Ptr<Data::WarriorTrial> trial,
                                                 int32 seed)
    : seed(seed) {
  // Here the affixes are drawn before the tag, the other way round than for a ranked instance. The
  // order is part of the result.
  boss_entrys = GetRandommonster_entrys(trial->boss_entry(), seed);
  bossTag = GetMonsterTag(trial->boss_tag(), seed);
  monsterEntry[boss->id()] = {bossTag, boss_entrys, boss->id()};
}

// ---- Queries

Ptr<const std::vector<int32>> InstanceRankMonsterInfo::GetMonsterEntryByFoeId(int32 foeId) const {
  // The result points into monsterEntry and lives no longer than that entry. Null means an unknown
  // foe, an empty list a foe without affixes.
  auto* foe = monsterEntry.Find(foeId);
  return foe ? &foe->monster_entrys : nullptr;
}
int32 InstanceRankMonsterInfo::GetMonsterTagByFoeId(int32 foeId) const {
  auto* foe = monsterEntry.Find(foeId);
  // 0 stands both for an unknown foe and for one without a tag.
  return foe ? foe->monsterTag : 0;
}

std::string InstanceRankMonsterInfo::Rules() const {
  auto tables = DataManager::Instance();
  std::string text = GetUIText("uiInstanceRank") + "|[F18F39]" + GetUIText("uiInstanceRankJob") + ":[-]\n  ";
  if (auto tag = tables->GetFoeTag(bossTag))
    text += GetUIText(tag->name()) + GetUIText("uiColon") + GetUIText(tag->des());
  auto list = [&](const char* title, const std::vector<int32>& affixes) {
    text += "\n  [F18F39]" + GetUIText(title) + ":";
    // Ids without a row in the table are passed over. The boss's title is written even above an
    // empty list, while the level's section is left out when it has no affixes.
    for (int32 id : affixes)
      if (auto affix = tables->GetEntryById(id))
        text += "\n  " + GetUIText(affix->entry_name()) + GetUIText("uiColon") + GetUIText(affix->desc());
  };
  list("uiInstanceRankEntry", boss_entrys);
  if (!level_entrys.empty()) list("uiInstanceRankLevelEntry", level_entrys);
  return text;
}
