// Affixes and tags that monsters get on top of their own, by the mode of the game.
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/Util.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_foe.pb.h"
#include "data/data_foe_tag.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_warrior_trial_battlearea.pb.h"
#include "data/data_warrior_trial_boss_random.pb.h"
#include "data/rows/Levels.h"
#include "data/rows/Trials.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "features/session/RelaySceneClient.h"
#include "net/NetDataMgr.h"

using namespace Proto::CS;

namespace {

// Images of players fight with what the player has.
bool IsOrdinary(Handle<EntityBase> entity) {
  // False for a hero as well as for an image, so callers need no separate test for the type.
  auto monster = entity.As<EntityMonsterNormal>();
  return monster && !monster->isRoleMonster;
}

void AddEntries(Handle<EntityBase> entity, const std::vector<int32>& ids) {
  for (int32 id : ids) BattleLogicManager::Instance()->AddEntry(entity, id, true);
}

// A tag is a bundle of entries held in three comma-separated lists, and all of them are added at
// once: "101,,102" adds 101 and 102 and skips the gap. An unknown tag changes nothing on the
// entity.
void AddTag(int32 id, Handle<EntityBase> entity) {
  auto tag = DataManager::Instance()->GetFoeTag(id);
  if (!tag) return Console::Error("no row for monster tag " + std::to_string(id));
  // Heroes come here too, from SetPlayerRankRandimEntry. They get the entries, but only a monster
  // remembers its tag.
  if (auto monster = entity.As<EntityMonsterNormal>()) monster->monsterTag = id;
  for (auto* entries : {&tag->passivebuff(), &tag->endurancezerobuff(), &tag->endurancebuff()})
    for (auto& entry : Split(*entries, ','))
      if (!entry.empty()) BattleLogicManager::Instance()->AddEntry(entity, Ex::ParseInt(entry), false);
}

// The monsters of a nest and their affixes, the same for everybody in the room.
Shared<InstanceRankMonsterInfo> NestSet() {
  // Drawn anew on each call from the level, the mode and the room's seed, not from a local random
  // number. It reads the room, so callers first make sure that they are in one.
  auto store = Store();
  return DataManager::Instance()->GetMultiplayerNestEntry(
      DataManager::Instance()->GetMultiplayerBossByLevelId(store->InstEnterId()), store->SelectMultiplayerNest->mode(),
      RelaySceneClient::Room()->EntryRandomSeed);
}

}  // namespace

// Draws for the boss at the front of the list, which must not be empty. The list's length is part
// of the seed, and GetMonsterTag shortens the list by one per boss: three bosses draw with the
// base seed plus 3, 2 and 1.
Shared<InstanceRankMonsterInfo> BattleSceneManager::DrawForTrialBoss() {
  return DataManager::Instance()->GetInstRankMonsterInfo(
      ttobBossRandom[0], ttob, TTOBMonsterEntryTagSeed + static_cast<int32>(ttobBossRandom.size()));
}

// The mode of the instance decides where the affixes come from: the trial's draw, the set of the
// nest, or the rank of the level.
void BattleSceneManager::SetMonsterRankRandomEntry(Handle<EntityBase> entity, int32 foeId) {
  switch (DataManager::Instance()->GetCurrentInstType()) {
    case IT_Active: {
      if (ttobBossRandom.empty()) return;
      // Kept in a member so that GetMonsterTag can take the tag from the same draw as the affixes.
      // It is renewed before the test for images, so the draw belongs to the current front boss
      // even if this entity gets nothing.
      ttobRankMonsterInfo = DrawForTrialBoss();
      if (!IsOrdinary(entity)) return;
      auto entries = ttobRankMonsterInfo->GetMonsterEntryByFoeId(foeId);
      if (!entries || entries->empty()) return Console::Info("No affixes for boss " + std::to_string(foeId));
      return AddEntries(entity, *entries);
    }
    case IT_MultiplayerNest: {
      if (!AppGlobal::isInPvp) return Console::Error("a nest outside of a room: no affixes");
      if (!IsOrdinary(entity)) return;
      auto set = NestSet();
      if (!set || set->boss_entrys.empty()) return Console::Info("No affixes for the bosses of this nest");
      // In a nest the affixes don't depend on the foe's id: each ordinary monster gets the whole
      // set.
      return AddEntries(entity, set->boss_entrys);
    }
    default:
      // Without a rank the level adds no affixes.
      if (!instanceRank || !IsOrdinary(entity)) return;
      if (auto entries =
              DataManager::Instance()->GetInstRankMonsterInfo(instanceRank, 0)->GetMonsterEntryByFoeId(foeId))
        AddEntries(entity, *entries);
  }
}

// Tries the sources in a fixed order: nest, rank, trial, then the foe's own row. The first one
// with a tag ends the search; a source without one falls through to the next.
void BattleSceneManager::GetMonsterTag(Handle<EntityBase> entity, int32 foeID) {
  if (DataManager::Instance()->GetCurrentInstType() == IT_MultiplayerNest) {
    if (!AppGlobal::isInPvp) {
      Console::Error("a nest outside of a room: no tags");
    } else if (IsOrdinary(entity)) {
      if (auto set = NestSet(); set && set->bossTag != 0) return AddTag(set->bossTag, entity);
      Console::Error("no tag for the bosses of this nest");
    }
  }
  if (instanceRank && entity.As<EntityMonsterNormal>()) {
    // In a ranked level an image gets no tag at all, not even from its foe row.
    if (!IsOrdinary(entity)) return;
    if (int32 tag = DataManager::Instance()->GetInstRankMonsterInfo(instanceRank, 0)->GetMonsterTagByFoeId(foeID))
      return AddTag(tag, entity);
  }
  if (!ttobBossRandom.empty()) {
    // Uses the draw that SetMonsterRankRandomEntry left, and makes one only if there is none.
    if (!ttobRankMonsterInfo) ttobRankMonsterInfo = DrawForTrialBoss();
    // Must come after the draw, which reads the front. The boss is used up even if no tag is found
    // for it, so the next one has its turn.
    ttobBossRandom.erase(ttobBossRandom.begin());
    if (int32 tag = ttobRankMonsterInfo->GetMonsterTagByFoeId(foeID)) return AddTag(tag, entity);
  }
  // A foe may list several tags, and the entries of all of them add up. monsterTag holds just one
  // id, that of the last tag with a row.
  if (auto row = DataManager::Instance()->GetFoeItem(foeID))
    for (auto& tag : Split(row->monstertag(), ','))
      if (!tag.empty()) AddTag(Ex::ParseInt(tag), entity);
}

void BattleSceneManager::SetPlayerRankRandimEntry(Handle<EntityBase> entity) {
  if (DataManager::Instance()->GetCurrentInstType() != IT_MultiplayerNest) return;
  if (!AppGlobal::isInPvp) return Console::Error("a nest outside of a room: no tags for heroes");
  if (!entity.As<EntityPlayerMain>()) return;
  // Heroes and bosses take their tags from the same set, each from its own field.
  if (auto set = NestSet(); set && set->playerTag != 0)
    AddTag(set->playerTag, entity);
  else
    Console::Error("no tag for the heroes of this nest");
}

void BattleSceneManager::RandomTTOBBoss(int32 seed) {
  // Cleared before the early return, so foes of a former layer don't stay when no trial layer
  // follows.
  foeDic.clear();
  auto tables = DataManager::Instance();
  auto store = Store();
  const int32 count = store->NextLevelBossCount;
  if (tables->GetCurrentInstType() != IT_Active || count == 0) return;
  // The number of bosses picks the area, and with it the scene and the spawn groups.
  auto area = tables->GetWarriorTrialBattlearea(count);
  const std::vector<int32>& groups = Groupids(*area);
  AppGlobal::nLevelID = area->scene_cfg_id();
  ttobBossRandom = tables->GetWarriorTrialBossRandom(store->ttobRandomBoss, store->ttobRandomBossIndex, count, seed,
                                                     store->TTOBDiff);
  // The boss at index i takes the group at index i: with groups 11 and 12 the second boss gets 12,
  // both as first and as next group. The length is compared before groups[i] is read.
  for (size_t i = 0; i < ttobBossRandom.size(); i++)
    Guard("a boss of the trial", [&] {
      auto foe = tables->GetFoeItem(ttobBossRandom[i]->id());
      if (i >= groups.size()) Give("too few spawn groups for the bosses of a layer");
      foe->set_nextrefreshgroupid(groups[i]);
      foe->set_firstrefreshgoupid(groups[i]);
      // Made after both groups are set, so that it is built from a row that has them.
      foeDic[foe->id()] = FoeData::Of(foe);
    });
}
