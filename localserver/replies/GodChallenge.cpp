/*
 * Runs the battles against gods that a player fights alone, and the weekly rankings of the quick
 * ones. Match notes the level and, after a short search, Begin sends the player into battle;
 * Finish then gives the reward and keeps the result, from which KeepRecord takes the time. All of
 * this state lies in the role's gods. Rankings aren't stored but built on request from the best
 * times of all roles. EndGods mails the prizes once the season's number has moved on, and then
 * clears times and counts.
 */
#include "localserver/replies/GodChallenge.h"

#include <algorithm>

#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/RecordParts.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Roles.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Pieces.h"
#include "localserver/rules/Purchases.h"
#include "localserver/rules/Rankings.h"
#include "localserver/rules/Seasons.h"
#include "net/records/RankSeason.h"
#include "quenra/base/dispatch/msg.pb.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::Instance> kLevels("instance");
constexpr int32 kRewardedRuns = 3, kQuickRanking = 3;

// ---- Seasons: a week each

constexpr int64 kWeek = 7 * 86400, kFirstMonday = 4 * 86400 - 8 * 3600;  // in the server's zone
int32 Season() { return GodSeason(); }
// 1 January 1970 was a Thursday, so four days later is a Monday, and the eight hours taken off
// make it midnight at UTC+8. Season 1 starts at 316800 + 604800 = 921600. The start of the next
// season serves as the end of this one, which leaves no gap between them.
int64 StartOf(int32 season) { return kFirstMonday + season * kWeek; }
// The kind of ranking stands above the lowest 16 bits and the season within them: season 100 gives
// 3 * 65536 + 100 = 196708.
int32 RankId() { return kQuickRanking << 16 | Season(); }

template <class Visit>
void EachLevel(int32 type, Visit visit) {
  for (auto& level : kLevels.Rows())
    if (level.chapter_type() == type) visit(level);
}

int32 ShowTeamSeason(Session&, CC_COG_TEAM_SEASONInfoRes& season) {
  season.set_start_time(static_cast<int32>(StartOf(Season())));
  season.set_end_time(static_cast<int32>(StartOf(Season() + 1)));
  EachLevel(IT_COG_Offline, [&](auto& level) {
    auto& entry = *season.add_instanceinfos();
    entry.set_instanceid(level.id());
    entry.set_instance_diff(level.diffcult());
  });
  return 0;
}

int32 CountEntries(Session&, COGGetInfoRes& reply) {
  reply.set_max_free_enter_times_limit(3);
  return 0;
}

// ---- Rankings of quick runs

struct Ranked {
  // The name given in Fields is the one used in the message. ShowQuickSeason also builds this type
  // from a level's id, so LvId has to stay the first member.
  int32 LvId = 0;
  void Fields(FieldList& f) { f("LvId", LvId); }
};

// A robot's time is computed from its id and the level, so it is the same at each call without
// being stored, and lies between 48000 and 118999 ms. Robot 1 in level 10 has 48000 + (7919 +
// 6130) % 71000 = 62049.
int32 BestOf(uint64 id, const Role& role, int32 level) {  // 0: none
  if (IsRobot(id)) return 48000 + static_cast<int32>((id * 7919 + static_cast<uint64>(level) * 613) % 71000);
  return role.gods.best.Or(level);
}

// Fastest first; roles without a time are left out. The sort is stable, so equal times keep the
// order of All and places don't jump between two requests.
std::vector<Role*> RankingOf(House& house, int32 level) {
  std::vector<std::pair<int32, Role*>> all;
  for (uint64 id : house.roles.All()) {
    Role* role = house.roles.Find(id);
    if (const int32 time = BestOf(id, *role, level)) all.emplace_back(time, role);
  }
  std::ranges::stable_sort(all, {}, [](auto& entry) { return entry.first; });
  std::vector<Role*> ranking;
  for (auto& [time, role] : all) ranking.push_back(role);
  return ranking;
}

// Both ends of a band belong to it. Places after the last band get nothing.
const Band kPrizes[] = {{1, 1, {{kDiamonds, 100}, {kHighTicket, 3}, {kGoldMedal, 1}}},
                        {2, 2, {{kDiamonds, 60}, {kHighTicket, 2}, {kSilverMedal, 1}}},
                        {3, 10, {{kDiamonds, 30}, {kHighTicket, 1}, {kCopperMedal, 1}}},
                        {11, 50, {{kGold, 2000}}}};

RecordInfo Record(uint64 id, const Role& role, int32 level) {
  auto& info = *role.info;
  RecordInfo record;
  record.Uin = std::to_string(id);  // accounts are nobody's business
  record.Uid = id;
  record.ProfileName = info.name();
  record.PassTime = BestOf(id, role, level);
  record.CombatNum = info.combat_power();
  record.Level = PackedLevel(info);
  record.Camp = info.camp();
  record.RoleId = info.role_job();
  record.JobId = info.skill_type();
  record.HeadshotId = role.heads->headshot_id();
  record.HeadframeId = role.heads->headframes_id();
  record.TitleId = role.heads->title_id();
  return record;
}

// The player's own record is returned even if he has no time or a place beyond those shown.
int32 ShowRanking(Session& session, const Ranked& request, RecRankLst& reply) {
  constexpr size_t kMost = 50;
  reply.RankId = RankId();
  reply.LvId = request.LvId;
  // Stands in case he isn't in the ranking; it has no place then. The loop replaces it with the
  // ranked one if he is.
  reply.SelfRecord = MakeShared<RecordInfo>(Record(session.roleId, *session.Role(), request.LvId));
  for (int32 rank = 1; auto* role : RankingOf(session.house, request.LvId)) {
    auto record = Record(role->info->id(), *role, request.LvId);
    record.RankIndex = rank++;
    if (record.Uid == session.roleId) *reply.SelfRecord = record;
    reply.RecordData.push_back(record);
  }
  // Cut only after the loop, which has to reach the player's own place, however far down it is.
  if (reply.RecordData.size() > kMost) reply.RecordData.resize(kMost);
  return 0;
}

int32 ShowRankRewards(Session&, RecRankReward& reply) {
  reply.RankId = RankId();
  EachLevel(IT_COG_Quick, [&](auto& level) {
    // The key is the first place and the one after the last: the band from 3 to 10 becomes "3,11",
    // and the single place 1 just "1".
    for (auto& [first, last, goods] : kPrizes)  // up to the one before
      reply.RankRewardMap[level.id()][std::to_string(first) + (last > first ? "," + std::to_string(last + 1) : "")] =
          TextOf(goods);
  });
  return 0;
}

int32 ShowQuickSeason(Session& session, RecRankSeason& season) {
  season.RankId = RankId();
  // Counts from 1 to 52 and starts over: season 103 gives 52 and season 104 gives 1.
  season.DisplayRankIndex = Season() % 52 + 1;
  season.RankStart = StartOf(Season());
  season.RankEnd = StartOf(Season() + 1);
  season.MaxFreeTimes = kRewardedRuns;
  EachLevel(IT_COG_Quick, [&](auto& level) {
    season.ActiveLvIdArr.push_back(level.id());
    RecRankLst ranking;
    ShowRanking(session, {level.id()}, ranking);
    season.UpdateRecord(ranking);
  });
  return 0;
}

// The count goes on beyond kRewardedRuns, as RewardOf also counts quick wins that bring no goods.
int32 CountRewards(Session& session, CC_COG_OfflineRewardTimesRes& reply) {
  reply.set_times(session.Role()->gods.rewardedRuns);
  reply.set_seasonid(Season());
  return 0;
}

// Takes over the time of the last battle, if it was won in this level.
int32 KeepRecord(Session& session, const Ranked& request, RecUpdateRecord& reply) {
  auto& gods = session.Role()->gods;
  auto won = gods.lastReward;
  // The time comes from the result that Finish kept, not from the request. Without a won battle in
  // this very level nothing changes.
  if (!won || !won->is_win() || won->instance_id() != request.LvId) return EC_INSTANCE_INFO_INVALID;
  int32& best = gods.best[request.LvId];
  // The access above creates an entry of 0 if there was none, and 0 means no time yet. After
  // 90000, a run of 85000 replaces it and one of 95000 doesn't.
  if (best == 0 || won->pass_time() < best) best = won->pass_time();
  RecRankLst ranking;
  ShowRanking(session, request, ranking);
  reply.SelfRecord = ranking.SelfRecord;
  return 0;
}

// ---- The battle

// Names helpers for the next battle, who aren't much stronger than the role: first the nearest, then as many others as
// there are. The first list is free, each refresh costs something.
int32 ShowHelpers(Session& session, CC_COG_TEAMPlayerListRes& reply) {
  constexpr size_t kOffered = 5, kNearest = 8;
  auto& known = session.Role()->gods.offered;
  // An empty list of known helpers marks the free request. Begin empties it when a battle with
  // helpers starts, so the next list is free again.
  if (!known.empty() && !Pay(session, ReadGoods(GlobalValue(GlobalType::COGrefreshCost), '|', ';')))
    return EC_RoleGoldNoEnough;
  auto ids = session.Others();
  auto levelOf = [&](uint64 id) { return session.house.roles.Find(id)->info->level(); };
  std::ranges::stable_sort(ids, {}, [&](uint64 id) { return std::abs(levelOf(id) - levelOf(session.roleId)); });
  if (ids.size() > kNearest) ids.resize(kNearest);
  // Puts those not offered last time in front. If the nearest are A to H and A to E were offered,
  // the refresh gives F, G, H, A and B. The cut to kNearest must come before this, or strangers of
  // a far different level would move up.
  std::ranges::stable_partition(ids, [&](uint64 id) { return !Has(known, id); });
  if (ids.size() > kOffered) ids.resize(kOffered);
  for (uint64 id : ids) *reply.add_info() = ProfileOf(session.house, *session.house.roles.Find(id));
  known = std::move(ids);
  return 0;
}

// Runs when the search time is over. Taking the flag back makes it do nothing after StopMatch, and
// keeps several requests in a row from starting more than one battle.
void Begin(Session& session) {
  auto& role = *session.Role();
  if (!std::exchange(role.gods.isMatching, false)) return;
  // The level can be used unchecked, since Match sets the flag only after finding it.
  if (kLevels.Find(role.gods.level)->chapter_type() == IT_COG_Offline) role.gods.offered.clear();
  COGOfflineEnterBattleTrap battle;
  battle.set_instance_id(role.gods.level);
  battle.set_leader_id(session.roleId);
  battle.set_room_id(session.roleId);
  auto& member = *battle.add_members();
  member.set_role_id(session.roleId);
  member.set_role_name(role.info->name());
  member.set_job_id(role.info->role_job());
  member.set_level(role.info->level());
  session.Send(CT_COG_Offline, CC_COG_OfflineEnterBattleTrap, battle);
}

// Sends no answer of its own; the battle message from Begin is what the client gets. Unknown
// levels and those of other modes are ignored.
void Match(Session& session, const COGOfflineStartQuickMatchReq& request) {
  constexpr double kSearch = 1;  // s
  auto* level = kLevels.Find(request.instance_id());
  if (!level || (level->chapter_type() != IT_COG_Offline && level->chapter_type() != IT_COG_Quick)) return;
  auto& gods = session.Role()->gods;
  gods.level = level->id();
  gods.isMatching = true;
  gods.since = UnixTime();
  // Opens the way for one new reward in Finish.
  gods.isOver = false;
  // Takes the id and not the session, which may have ended by the time this runs. Then Playing
  // finds nobody and no battle starts.
  session.house.Later(kSearch, [house = &session.house, id = session.roleId] {
    if (auto* player = house->Playing(id)) Begin(*player);
  });
}

int32 StopMatch(Session& session, const COGOfflineCancelQuickMatchReq&) {
  session.Role()->gods.isMatching = false;
  return 0;
}

// Counts the run as it asks for the reward, so it must be called just once for each win. Quick
// runs share one count for the season, which EndGods resets, while the others go through Sell with
// a limit by the day. Beyond the limit there are no goods.
std::vector<Goods> RewardOf(Session& session, const Data::Instance& level) {
  if (level.chapter_type() == IT_COG_Quick && ++session.Role()->gods.rewardedRuns > kRewardedRuns) return {};
  if (level.chapter_type() == IT_COG_Offline && Sell(session, {"gods", {}, {}, kRewardedRuns, Span::Day})) return {};
  auto goods = ReadGoods(level.item_list(), ';', '$');
  if (level.drop_gold() > 0) goods.push_back({kGold, level.drop_gold()});
  return goods;
}

int32 Finish(Session& session, const COGOllineFinishBattleReq& request, COGOfflineRewardTrap& reply) {
  auto& role = *session.Role();
  auto& gods = role.gods;
  auto* level = kLevels.Find(request.instance_id());
  // The result has to belong to the level that Match noted.
  if (!level || level->id() != gods.level) return EC_INSTANCE_INFO_INVALID;
  const bool isQuick = level->chapter_type() == IT_COG_Quick;  // only such a run is timed in ms
  if (request.boss_die()) WaitForEndOf(gods.since);
  // Until the answer comes, heroes with the mode's equipment take over no level.
  session.house.Later(0, [house = &session.house, id = session.roleId] {
    if (auto* player = house->Playing(id)) TellRole(*player);
  });
  // If the client reports the same battle again, it gets the first answer once more and no second
  // reward. There is one to repeat, because every way on from here ends by storing lastReward.
  if (std::exchange(gods.isOver, true)) {
    reply = *gods.lastReward;
    return 0;
  }
  reply.set_instance_id(level->id());
  // A quick run can't be faster than the shortest fight allowed, given in seconds and turned into
  // ms here. The 1 keeps a time of 0 out, which BestOf takes for no time at all.
  reply.set_pass_time(isQuick ? std::max({request.pass_time(), 1000 * shortestFight, 1}) : request.pass_time());
  reply.set_is_win(request.boss_die());
  auto& result = *reply.add_cog_results();
  result.set_role_id(session.roleId);
  result.set_role_name(role.info->name());
  result.set_attack_damage(request.boss_damage());
  if (request.boss_die()) {
    // The client is shown what Grant returns, not what was asked for.
    for (auto& [id, count] : Grant(session, RewardOf(session, *level))) {
      auto& drop = *result.add_drop_list();
      drop.set_data_id(id);
      drop.set_item_id(id);
      drop.set_item_count(count);
      drop.set_is_equip(IsEquipment(id));
    }
    reply.set_exp(level->has_exp());
    // Experience comes with each win, even when the limit leaves no goods.
    GrantExperience(session, level->has_exp());
  }
  // Kept for a lost battle as well, so that a repeated report is answered alike; KeepRecord then
  // refuses it because it isn't a win.
  gods.lastReward = MakeShared<COGOfflineRewardTrap>(reply);
  return 0;
}

// There is no battle server: nobody can fight together over the network.
int32 RefuseTeam(Session&, const COGStartQuickMatchReq&) { return EC_INSTANCE_INFO_INVALID; }

}  // namespace

// Prizes have to be mailed first, as the loop below clears the times they depend on. Best times
// carry no season, so this must run before anybody plays in a new week, or his new time would
// count for the old one.
void EndGods(House& house) {
  EachLevel(IT_COG_Quick, [&](auto& level) {
    MailPrizes(
        RankingOf(house, level.id()), level.lv_name().c_str(), [](auto& role) { return role.gods.season < Season(); },
        [](int32 place) {
          // Place 7 falls into the band from 3 to 10; place 51 is in none and gets an empty list.
          for (auto& prize : kPrizes)
            if (prize.first <= place && place <= prize.last) return prize.prize;
          return std::vector<Goods>();
        });
  });
  for (uint64 id : house.roles.All()) {
    auto& gods = house.roles.Find(id)->gods;
    // A role already moved to this season is left alone, so further calls in the same week don't
    // clear new times. Robots have nothing stored to clear.
    if (IsRobot(id) || gods.season >= Season()) continue;
    gods.season = Season();
    if (gods.rewardedRuns == 0 && gods.best.empty()) continue;  // a role that has done nothing is saved when it comes
    gods.rewardedRuns = 0;
    gods.best.clear();
    house.roles.Save(id);
  }
}

// Team battles are refused, and some requests get a plain kDone, because here each battle is
// fought by one player. The rankings are under a type of their own, whose messages are made of
// named fields as in Ranked.
std::vector<Replies> GodChallengeReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_COG, CC_COG_GetInfoReq, CountEntries},
               {CT_COG, CC_COG_StartQuickMatchReq, RefuseTeam},
               {CT_COG, CC_COG_CancelQuickMatchReq, kDone},
               {CT_COG, CC_COG_GetEverInvitedListReq, kDone},
               {CT_COG_Offline, CC_COG_OfflineStartQuickMatchReq, Match},
               {CT_COG_Offline, CC_COG_OfflineCancelQuickMatchReq, StopMatch},
               {CT_COG_Offline, CC_COG_OfflineLeaveReq, kDone},
               {CT_COG_Offline, CC_COG_OfflineFinishBattleReq, Finish},
               {CT_COG_Offline, CC_COG_OfflineReceiveRewardTimesReq, CountRewards},
               {CT_COG_Offline, CC_COG_TEAM_SEASONReq, ShowTeamSeason},
               {CT_COG_Offline, CC_COG_TEAM_PlayerListReq, ShowHelpers},
               {CT_COG_Offline, CC_COG_TEAM_HELPREWARD_Req, kDone},
               {CT_COG_OfflineJson, CC_COG_OfflineRankListReq, ShowRanking},
               {CT_COG_OfflineJson, CC_COG_OfflineRankSeasonReq, ShowQuickSeason},
               {CT_COG_OfflineJson, CC_COG_OfflineRankRewardReq, ShowRankRewards},
               {CT_COG_OfflineJson, CC_COG_OfflineUpdateRecordReq, KeepRecord},
           }}};
}

}  // namespace local
