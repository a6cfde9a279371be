/*
 * Carries a role through a level, from entering it to the rewards of a victory. Enter checks the
 * request, draws the goods and keeps them in role.run without granting them; battles then add
 * drops and handbook pages to the same run. Leave, or CollectVictory when no such report came,
 * hands everything out through Pass, which works once for each run. Victories are recorded by
 * difficulty in role.chapters, and those records decide about first rewards, the next ranked floor
 * and whether a level can be swept.
 */
#include "localserver/replies/Levels.h"

#include "com/com_drop_item.pb.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/TableEnums.h"
#include "data/data_collection.pb.h"
#include "data/data_def_boss.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_rank_global.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_tombbell_controller.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Endless.h"
#include "localserver/replies/GhostGods.h"
#include "localserver/replies/LevelEvents.h"
#include "localserver/replies/Quests.h"
#include "localserver/replies/Roles.h"
#include "localserver/replies/SoulCores.h"
#include "localserver/replies/TaskBook.h"
#include "localserver/replies/Treasures.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/GuildNews.h"
#include "localserver/rules/Pieces.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::Instance> kLevels("instance");
const ServerTable<Data::InstanceRank> kFloors("instance_rank");
const ServerTable<Data::RankGlobal> kFloorRules("rank_global");
const ServerTable<Data::SceneCfg> kScenes("scene_cfg");
const ServerTable<Data::Collection> kChests("collection");
const ServerTable<Data::HardmodeExlevel> kWorlds("hardmode_exlevel");
const ServerTable<Data::DefBoss> kTreasureBosses("def_boss");
const ServerTable<Data::TombbellController> kPoints("tombbell_controller");

constexpr int32 kChaosDrops = 9405;  // what strays into a level leaves something there
// The number of treasures comes with the client's request, so Pass cuts it to this limit.
constexpr int32 kTreasureDrops = 9401, kMostTreasures = 10;

// Looks for the exact difficulty first and otherwise takes the row that the table finds for the id
// alone. The row's own difficulty may thus differ from the one asked for; null means that neither
// search found the level.
const Data::Instance* FindLevel(int32 id, int32 difficulty) {
  for (auto& row : kLevels.Rows())
    if (row.id() == id && row.diffcult() == difficulty) return &row;
  return kLevels.Find(id);
}

// Difficulties 1 to 3 lie at the indexes 0 to 2, and others have no record. The record can be
// changed through the result although the role is const; Sweep and ResetEntries do so.
Proto::Com::InstanceInfo* FindRecord(const Role& role, int32 id, int32 difficulty) {
  if (difficulty < 1 || difficulty > 3) return nullptr;
  for (auto& chapter : *role.chapters[static_cast<size_t>(difficulty) - 1]->mutable_info())
    for (auto& level : *chapter.mutable_instance_list())
      if (level.instance_id() == id) return &level;
  return nullptr;
}

// Level, difficulty and rank of the run must be set before this is called.
const Data::InstanceRank* FindFloor(const Run& run) {  // null: it is an ordinary level
  auto& rows = kFloors.Rows();
  auto row = std::ranges::find_if(rows, [&](auto& row) {
    return row.level_id() == run.level && row.diffcult() == run.difficulty && row.rank_id() == run.rank;
  });
  return row == rows.end() ? nullptr : &*row;
}

// What a level is known for comes by turns: one with each victory there.
std::string TurnKey(const Data::Instance& level) { return "turn/" + std::to_string(level.id()); }
// The key holds only the level's id, so its difficulties share one count.
void TakeTurn(Role& role, const Data::Instance& level) { Note(role, TurnKey(level), Bought(role, TurnKey(level)) + 1); }

// Gold, the coins that the map shows, one of the things that the level is known for (all of them where one comes but
// once) and, the first time, what it promises. Harder worlds bring more.
std::vector<Goods> DrawReward(Session& session, const Data::Instance& level, bool isFirst) {
  Role& role = *session.Role();
  auto world = std::ranges::find(kWorlds.Rows(), role.info->difficulty_mode(), &Data::HardmodeExlevel::hardmode_id);
  // A world that isn't in the table adds nothing. A coefficient of 0.5 makes the share 1.5.
  const float share = 1 + (world == kWorlds.Rows().end() ? 0 : world->addition_coefficient());
  // Rounds up, so that small counts gain as well: with a share of 1.25, 3 pieces become 4 and a
  // single one becomes 2.
  auto more = [&](Goods one) { return Goods{one.id, ToInt(std::ceil(share * static_cast<float>(one.count)))}; };
  std::vector<Goods> goods;
  if (level.drop_gold() > 0) goods.push_back(more({kGold, level.drop_gold()}));
  if (level.chapter_type() != IT_GuildPlunder) goods.push_back({kRescueCoin, 10});
  // At this point the list holds gold and coins at most. What the level is known for and the first
  // reward are added afterwards, outside the reach of this call.
  AddBonus(session, goods);
  const auto known = ReadGoods(level.item_list(), ';', '$');
  // Starting from the id lets levels with equal lists begin at different entries. Level 10011 with
  // two victories gives 10013, and with four known things 10013 % 4 = 1 picks the second.
  const auto turn = static_cast<size_t>(level.id() + Bought(role, TurnKey(level)));
  // With an empty list the body never runs, so there is no division by zero.
  for (size_t i = 0; i < known.size(); i++)
    if (IsActivity(level) || i == turn % known.size()) goods.push_back(more(known[i]));
  if (isFirst)
    for (auto& promised : ReadGoods(level.first_drop(), ';', '$')) {
      // A promised thing that is already in the list raises that entry's count instead of making a
      // second one. Its own count isn't multiplied by the world's share.
      auto same = std::ranges::find(goods, promised.id, &Goods::id);
      if (same == goods.end())
        goods.push_back(promised);
      else
        same->count += promised.count;
    }
  return goods;
}

void List(const std::vector<Goods>& goods, InstanceDropList& drops) {
  for (auto& one : goods) Write(one, *drops.add_drop_list());
}

// The first battle whose boss leaves a soul: its place in the level, from 1, and the soul; zeros when there is none.
std::pair<int32, int32> SoulOf(const Data::Instance& level) {
  auto* scene = kScenes.Find(Ex::ParseInt(level.level_cfg_id()));
  // Each battle has its entry, with 0 where there is no soul. For "0,0,7" the result is battle 3
  // and soul 7; later souls are ignored.
  const auto souls = scene ? Split(scene->doa_idid(), ',') : std::vector<std::string>();
  for (size_t i = 0; i < souls.size(); i++)
    if (const int32 soul = Ex::ParseInt(souls[i])) return {static_cast<int32>(i) + 1, soul};
  return {0, 0};
}

bool HasTreasureBoss(int32 level) {
  // Goes by the level's id alone, so the answer is the same for each difficulty.
  return std::ranges::find(kTreasureBosses.Rows(), level, &Data::DefBoss::level_id) != kTreasureBosses.Rows().end();
}

int32 GravesOf(const Run& run) {
  constexpr int32 kGrave = 2;
  // Fixed graves are counted too, unlike in CanHappen, which looks for one that isn't fixed.
  return static_cast<int32>(std::ranges::count_if(kPoints.Rows(), [&](auto& point) {
    return point.instance_id() == run.level && point.diffcult() == run.difficulty && point.camp() == kGrave;
  }));
}

// Helpers come to floors that they haven't reached themselves, also of levels that they don't know yet.
bool IsNextFloor(const Role& role, const Run& run) {
  // When floor 4 is the highest, only floor 5 is the next one. A level that has been passed
  // without any floor has 0 as its highest, so floor 1 follows. With rank 0 the answer is false.
  return HasPassed(role, run.level, run.difficulty) && run.rank == HighestFloor(role, run.level, run.difficulty) + 1;
}

// Builds the new run in a local variable and puts it into the role after the last refusal, so a
// refused request leaves the former run as it was. The goods are drawn now, because the client has
// to show them during the level, but they are granted in Pass.
int32 Enter(Session& session, const InstanceEnterReq& request, InstanceEnterRes& reply) {
  Role& role = *session.Role();
  Run run;
  // The counter also moves on when the request is refused below, so an id isn't given out twice.
  run.id = std::to_string(++role.runs);
  run.since = UnixTime();
  run.level = request.enter_instance_id();
  run.difficulty = std::clamp(request.instance_difficult(), 1, 3);
  auto* level = FindLevel(run.level, run.difficulty);
  if (!level) return EC_INSTANCE_INFO_INVALID;
  std::vector<Goods> goods;
  // The kinds of level exclude each other, and the requested rank counts only for a level that is
  // none of the first three.
  if (level->chapter_type() == IT_EndlessCloister) {
    if (const int32 refusal = EnterFloor(role, request, run)) return refusal;
    goods = RewardOfFloor(role, run);
  } else if (IsActivity(*level)) {
    // This call uses up the opening, even if the player gives up the level afterwards.
    if (!EnterActivity(role, *level)) return EC_INSTANCE_INFO_INVALID;
  } else if (IsDaily(*level)) {
    if (const int32 refusal = EnterDaily(role, *level)) return refusal;
  } else if (request.enter_rank() > 0) {
    // FindFloor compares the rank of the run, so it has to be set before the call. A refusal is
    // harmless, as the run is still local.
    run.rank = request.enter_rank();
    auto* floor = FindFloor(run);
    if (!floor) return EC_INSTANCE_INFO_INVALID;
    goods = ReadGoods(floor->item_list(), ';', '$');
    // The first reward belongs to the floor right above the highest one. Somebody who helps on a
    // higher floor, or repeats a lower one, gets the ordinary list.
    if (IsNextFloor(role, run))
      for (auto& promised : ReadGoods(floor->firstitem_list(), ';', '$')) goods.push_back(promised);
  }
  // Whether it is the first victory is asked before the run, while the record is still untouched;
  // RecordPass writes it only at the end.
  if (run.rank == 0)
    for (auto& drawn : DrawReward(session, *level, !HasPassed(role, run.level, run.difficulty))) goods.push_back(drawn);
  auto hasEvent = [&](RandomEventType type) {  // the level's floors have none
    return run.rank == 0 && HasEvent(role, type, run.level, run.difficulty);
  };
  if (hasEvent(RET_HighLevelChaos))
    for (auto& left : DrawDrops(kChaosDrops, role.info->role_job())) goods.push_back(left);
  run.goods = std::move(goods);
  run.chests = ChestsOf(*level);
  // The scene names its golden chest on all days, so it is taken out when the event isn't there.
  if (!hasEvent(RET_GoldChest)) std::erase_if(run.chests, IsGoldenChest);
  for (int32 chest : run.chests) reply.add_collection_drop()->set_id(chest);
  // Only the ids of the groups matter here. DropOfBattle takes them off this list one by one.
  if (auto* scene = kScenes.Find(Ex::ParseInt(level->level_cfg_id())))
    for (auto& group : ReadGoods(scene->battle_drop(), ',')) run.drops.push_back(group.id);
  run.graves = GravesOf(run);
  run.hasAbyss = hasEvent(RET_AbyssGrave);
  run.hasBoss = HasTreasureBoss(run.level);
  const auto [battle, soul] = SoulOf(*level);
  run.soul = soul;
  if (soul) reply.add_doa_drop()->set_index(battle);
  // The local run has been moved away here, so everything below reads the role's run.
  role.run = std::move(run);
  reply.set_enter_instance_id(role.run.level);
  reply.set_enter_level_id(request.enter_level_id());
  reply.set_uniqid(role.run.id);
  List(role.run.goods, *reply.mutable_weak_monster_drop());  // without it the client prepares no drops of any kind
  return 0;
}

// Notes that the level is passed, and says whether this is the first time.
bool RecordPass(Session& session, const Run& run) {
  // Enter has already found this level before it made the run, so the row is there.
  const auto& row = *FindLevel(run.level, run.difficulty);
  // Activities leave no record in the chapters, and none of their victories is a first one.
  if (IsActivity(row)) return false;
  const bool isDaily = IsDaily(row);
  if (isDaily || row.chapter_type() == IT_EndlessCloister) {
    // These two kinds keep their progress elsewhere, so the chapters stay unchanged and the client
    // is told about the role instead.
    const bool isNew = isDaily ? PassDaily(*session.Role(), row) : PassFloor(*session.Role(), run);
    TellRole(session);
    return isNew;
  }
  // A floor of a level that the role hasn't won itself is only help, and mustn't create a record
  // that would make the level look passed.
  if (run.rank > 0 && !HasPassed(*session.Role(), run.level, run.difficulty)) return false;
  // Asked before the record changes. It is false for rank 0, so an ordinary victory leaves the
  // highest floor alone.
  const bool isNextFloor = IsNextFloor(*session.Role(), run);
  auto& chapters = *session.Role()->chapters[static_cast<size_t>(run.difficulty) - 1]->mutable_info();
  const int32 id = row.chapter_id();
  auto chapter = std::ranges::find(chapters, id, &InstanceChapterInfo::chapter_id);
  if (chapter == chapters.end()) {
    chapters.Add()->set_chapter_id(id);
    // Add may move the list's storage, which makes the old iterator useless, so it is taken anew
    // from the end. The same goes for the level below.
    chapter = chapters.end() - 1;
  }
  chapter->mutable_chest_info();  // without it the client knows of no chests
  auto& levels = *chapter->mutable_instance_list();
  auto level = std::ranges::find(levels, run.level, &Proto::Com::InstanceInfo::instance_id);
  const bool isFirst = level == levels.end();
  if (isFirst) {
    levels.Add()->set_instance_id(run.level);
    level = levels.end() - 1;
  }
  // Raises the highest floor one step at a time: after floor 4 only floor 5 changes it, while
  // repeating floor 3 doesn't lower it.
  if (isNextFloor) level->set_max_passrank(run.rank);
  level->set_pass_star(Proto::Com::StarThree);
  level->set_enter_count(level->enter_count() + 1);
  InstanceGetByChapterTrap changed;
  *changed.mutable_info() = *chapter;
  // The client gets the whole chapter, so this comes after the last change to it.
  session.Send(CT_Instance, CC_InstanceGetByChapterTrap, changed);
  return isFirst;
}

// What people of the city write when a level has been won for the first time.
void SendLetters(Role& role, const Run& run) {
  if (run.difficulty != 1) return;
  if (run.level == kKeeperLevel) Mail(role, "npc_110", "mail_ship", {});
  if (run.level == kSluicemasterLevel) Mail(role, "npc_103", "mail_window", {});
}

// Notes the result of a ranked floor. The player who has led the way pays for it with a seal.
void EndFloor(Session& session, const Run& run, bool isPaying) {
  Role& role = *session.Role();
  auto* ticket = kFloorRules.Find(static_cast<int32>(InstanceRankGlobalType::CostItem));
  if (isPaying && ticket) Pay(session, ReadGoods(ticket->value()));
  // RecordPass has run before this. When the highest floor was 4, a victory on 5 has already
  // raised it to 5 and goes on here, while one on 7 stops.
  if (run.rank > HighestFloor(role, run.level, run.difficulty)) return;  // he has only helped
  if (isPaying || run.time > 0) {
    auto& score = role.floors.scores[1];
    score = std::max<int64>(score, run.rank);
  }
  if (run.time <= 0) return;  // with friends
  auto& best = role.floors.times[FloorKey(run.level, run.difficulty, run.rank)];
  // Zero stands for no time yet and would otherwise win each comparison. A best time of 90 and a
  // new one of 80 leave 80.
  best = best == 0 ? run.time : std::min(best, run.time);
}

// Gives the role all that the victory brings, and counts it. A second call does nothing.
void Pass(Session& session, Run& run, int32 treasures, bool isPaying) {
  // The flag is set before anything is granted. A repeated Leave, or CollectVictory after it, thus
  // finds the run settled, and its goods remain there for the answer.
  if (std::exchange(run.isPassed, true)) return;
  const auto& level = *FindLevel(run.level, run.difficulty);
  // The turn moves on at the victory and not in Enter, so a level that was given up offers the
  // same thing again. Ranked floors have lists of their own and take no turn.
  if (run.rank == 0) TakeTurn(*session.Role(), level);
  SettleDice(run);
  Proto::Com::RoleInfo& info = *session.Role()->info;
  // The price of the level is taken at its end and stops at zero: with 5 left and a price of 8, 0
  // remains.
  info.set_power(std::max(0, info.power() - level.power()));
  GrantExperience(session, level.has_exp());
  TrainSoulCores(session, level.soulcore_exp());
  // The comparison serves as the index: rescue coins are counted in place 1, the other coins in
  // place 0. It has to come before the next step, which replaces the list.
  for (auto& one : run.goods)
    if (IsCoin(one.id)) session.Role()->coins[one.id == kRescueCoin] += one.count;
  // The run keeps what Grant returns, and Leave shows that list to the client each time it asks.
  run.goods = Grant(session, run.goods);
  // Treasures count in ordinary levels only. A report of 14 is cut to 10, and each one is a draw
  // of its own.
  for (int32 i = level.chapter_type() == IT_General ? std::min(treasures, kMostTreasures) : 0; i > 0; i--)
    for (auto& one : DrawDrops(kTreasureDrops, info.role_job())) run.spoils.push_back(one);
  run.spoils = Grant(session, run.spoils);
  // Has to come before EndFloor, which compares the run with the highest floor, and before the
  // steps that depend on a first victory.
  run.isFirst = RecordPass(session, run);
  if (run.rank == 0) EndEvents(session, run, run.isFirst);
  if (run.isFirst) {
    LetSableLand(session);
    BringGhostGod(session, run);
    SendLetters(*session.Role(), run);
  }
  if (run.rank > 0) EndFloor(session, run, isPaying);
  CountForGuild(session);
  // RecordPass writes nothing for a helper, so the level still counts as not passed here. The deed
  // is then counted with level 0 instead of this one.
  const bool hasHelped = run.rank > 0 && !HasPassed(*session.Role(), run.level, run.difficulty);  // it isn't open yet
  CountDeed(session, QuestCompleteType::InstanceLeaveById, 1, hasHelped ? 0 : run.level, run.difficulty);
}

// From the last wave on a level is won, though its end is still to come.
bool IsLastWave(const Run& run, int32 wave) {
  const auto& level = *FindLevel(run.level, run.difficulty);
  auto* scene = kScenes.Find(Ex::ParseInt(level.level_cfg_id()));
  const int32 kind = level.chapter_type();
  const bool endsByWaves = kind == IT_General || kind == IT_LandOfLust || kind == IT_TreasureOfSecrtArea;
  if (!endsByWaves || !scene) return false;
  // The treasure boss takes one off the number of battles needed. With the battles "11,12,13" wave
  // 3 is required, or wave 2 when such a boss is in the level.
  return wave >= std::ssize(Split(scene->battle_id(), ',')) - HasTreasureBoss(run.level);  // nobody has to fight him
}

// The level is over. A client asks until it hears the answer, so that the same one is given as often as needed.
int32 Leave(Session& session, const InstanceLeaveReq& request, InstanceLeaveRes& reply) {
  Run& run = session.Role()->run;
  auto* level = FindLevel(run.level, run.difficulty);
  const bool isLate = level && level->chapter_type() == IT_LandOfLust && request.lolbossblood() == 0;  // some are left
  if (request.is_dead() || isLate) {
    // Takes back a victory that EndGroup may have noted, or CollectVictory would later pay for a
    // lost level.
    run.isWon = false;
    return EC_INSTANCE_TIMEOUT;
  }
  // A run has an id only if Enter found its level, so past this check the level isn't null.
  if (run.id.empty() || request.uniqid() != run.id || run.nest) return EC_INSTANCE_INFO_INVALID;
  WaitForEndOf(run.since);
  // When the client asks again this does nothing, and the reply is filled from the run with the
  // same goods as before.
  Pass(session, run, request.treasurenum(), request.is_costrankitem());
  reply.set_leave_instance_id(run.level);
  reply.set_leave_level_id(request.leave_level_id());
  reply.set_pass_star(Proto::Com::StarThree);
  reply.set_is_first(run.isFirst);
  reply.set_exp(level->has_exp());
  if (run.floor) reply.set_everydaypasstimes(FloorsToday(*session.Role(), run.tower));
  List(run.goods, *reply.mutable_drop_list());
  List(run.spoils, *reply.mutable_drop_list_treasure());
  return 0;
}

// Some battles leave goods, each once.
int32 DropOfBattle(Session& session, const BattleDropReq& request, BattleDropRes& reply) {
  Run& run = session.Role()->run;
  auto group = std::ranges::find(run.drops, request.dropgroupid());
  // An unknown or used group isn't an error: the reply just stays empty.
  if (run.id != request.uniqid() || run.isPassed || group == run.drops.end()) return 0;
  // Taken off the list before the draw, so a repeated request brings nothing more.
  run.drops.erase(group);
  for (auto& one : DrawDrops(request.dropgroupid(), session.Role()->info->role_job())) {
    // Only noted in the run. The role receives it in Pass, and a lost level brings nothing.
    run.goods.push_back(one);
    Write(one, *reply.add_rewards());
  }
  return 0;
}

// Now and then a beaten group leaves a page for the handbook: at most one in each level.
int32 EndGroup(Session& session, const BattleFoeFinishReq& request, BattleFoeFinishRes& reply) {
  constexpr int32 kOneIn = 6;
  Run& run = session.Role()->run;
  const bool isOfRun =
      run.id == request.uniqid() && run.level == request.instance_id();  // a trial still names the last one
  if (run.id.empty() || !isOfRun || run.isPassed || run.nest) return 0;
  // Once noted, the victory stays through later reports, and CollectVictory relies on it when the
  // game ends without Leave.
  run.isWon = run.isWon || (IsLastWave(run, request.index()) && !IsTooEarly(run.since));
  // Looks through all goods of the run, so a page that came with the level's own reward also
  // counts as the one page.
  bool hasPage = std::ranges::count(run.goods, kHandbookPage, &Goods::id) > 0;
  if (!hasPage && Roll(1, kOneIn) == 1) {
    hasPage = true;
    run.goods.push_back({kHandbookPage, 1});
    Write(run.goods.back(), *reply.add_drop_reward());
  }
  // The page alone isn't enough for the limit, since reports of later groups are still needed to
  // notice the last wave.
  reply.set_is_drop_limit(hasPage && run.isWon);  // the client reports no more groups then
  return 0;
}

}  // namespace

void CollectVictory(Session& session) {
  Run& run = session.Role()->run;
  if (!run.isWon || run.isPassed) return;
  BeginNewDay(session);  // the victory counts for today, and yesterday's prizes aren't lost by that
  const Role& role = *session.Role();
  // Worked out before Pass, which changes the records. With floor 4 as the highest, floors up to 5
  // count as led by the player.
  const bool mayLead = HasPassed(role, run.level, run.difficulty) &&  // or he only helped
                       run.rank <= HighestFloor(role, run.level, run.difficulty) + 1;
  // Treasures are reported only with Leave, so there are none here.
  Pass(session, run, 0, run.rank > 0 && mayLead);
  if (FindLevel(run.level, run.difficulty)->chapter_type() == IT_General) CountLevelOfTheDay(*session.Role());
  Mail(*session.Role(), "mail_council", "mail_won", {});
}

std::vector<int32> ChestsOf(const Data::Instance& level) {
  std::vector<int32> chests;
  // A level without a scene has no chests, and empty pieces of the list are left out.
  if (auto* scene = kScenes.Find(Ex::ParseInt(level.level_cfg_id())))
    for (auto& id : Split(scene->collectionid(), ','))
      if (!id.empty()) chests.push_back(Ex::ParseInt(id));
  return chests;
}

bool IsGoldenChest(int32 id) {
  auto chest = std::ranges::find(kChests.Rows(), id, &Data::Collection::collectionid);
  return chest != kChests.Rows().end() && chest->superchest_ornot() == 1;
}

bool HasPassed(const Role& role, int32 level, int32 difficulty) {
  auto* record = FindRecord(role, level, difficulty);
  return record && record->pass_star() > 0;
}

int32 HighestFloor(const Role& role, int32 level, int32 difficulty) {
  auto* record = FindRecord(role, level, difficulty);
  // Zero means both no record and no floor passed yet, so callers who need the difference ask
  // HasPassed.
  return record ? record->max_passrank() : 0;
}

// Plays a level of difficulty 1 several times at once. All refusals come before the first change,
// with the payment last, so a refused request costs nothing. The rewards are drawn as for a
// repeated victory, so what is promised for the first time never comes.
int32 Sweep(Session& session, const InstanceSweepReq& request, InstanceSweepRes& reply) {
  constexpr uint32 kMost = 10;
  Role& role = *session.Role();
  auto* record = FindRecord(role, request.instance_id(), 1);
  auto* row = FindLevel(request.instance_id(), 1);
  // The count is unsigned in the request and is held to 1 to 10 before it is converted.
  if (!record || !row || record->pass_star() == 0 || request.count() < 1 || request.count() > kMost)
    return EC_INSTANCE_INFO_INVALID;
  const auto& level = *row;
  const int32 count = static_cast<int32>(request.count());
  if (role.info->power() < level.power() * count) return EC_RolePowerNoEnough;
  if (level.sweep_cost_itemid() && !Pay(session, {{level.sweep_cost_itemid(), count}}))
    return EC_ItemOverlapCountNoEnough;
  role.info->set_power(role.info->power() - level.power() * count);
  for (int32 i = 0; i < count; i++) {
    const auto goods = DrawReward(session, level, false);
    // The turn moves on after each draw, so the next round brings the next thing that the level is
    // known for.
    TakeTurn(role, level);
    std::vector<Goods> drops;
    // Gold is summed up over all rounds in a field of its own, while the other goods stay listed
    // round by round.
    for (auto& one : Grant(session, goods))
      if (one.id == kGold)
        reply.set_gold(reply.gold() + one.count);
      else
        drops.push_back(one);
    List(drops, *reply.add_drop_list());
  }
  GrantExperience(session, level.has_exp() * count);
  record->set_enter_count(record->enter_count() + count);
  reply.set_instance_id(level.id());
  reply.set_count(count);
  reply.set_exp(level.has_exp() * count);
  return 0;
}

int32 ResetEntries(Session& session, const InstanceResetCountReq& request, InstanceResetCountRes& reply) {
  auto* record = FindRecord(*session.Role(), request.instance_id(), 1);
  if (!record) return EC_INSTANCE_INFO_INVALID;
  // Only the number of visits goes back. The stars remain, so the level still counts as passed.
  record->set_enter_count(0);
  reply.set_instance_id(request.instance_id());
  return 0;
}

std::vector<Replies> LevelReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Instance, CC_InstanceEnterReq, Enter},
               {CT_Instance, CC_InstanceLeaveReq, Leave},
               {CT_Instance, CC_BattleFoeFinishReq, EndGroup},
               {CT_Instance, CC_BattleDropReq, DropOfBattle},
           }}};
}

}  // namespace local
