/*
 * Answers for ranked levels: the best times on their floors, the rewards for helping or disturbing
 * in levels of others, the sale of seals, and the rankings of the season. Times and scores are
 * separate. TimeOf gives the times for TellBest and TellLevel, while RankingOf reads the scores,
 * which End raises for help and disturbance, for TellRanking and EndFloors. Robots without a
 * record get values worked out from their level, so they appear in both. EndFloors mails the
 * prizes first and then clears the scores.
 */
#include "localserver/replies/InstanceRanks.h"

#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "data/TableEnums.h"
#include "data/data_rank_global.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Levels.h"
#include "localserver/rules/Purchases.h"
#include "localserver/rules/Rankings.h"
#include "localserver/rules/Seasons.h"

using namespace Proto::Com;
using Proto::CS::CT_InstanceRank;

namespace local {

namespace {

const ServerTable<Data::RankGlobal> kRules("rank_global");
// A missing row gives an empty list: End then grants nothing, and BuySeals refuses the sale.
std::vector<Goods> RuledGoods(InstanceRankGlobalType type) {
  auto* row = kRules.Find(static_cast<int32>(type));
  return row ? ReadGoods(row->value()) : std::vector<Goods>();
}

// ---- Who is the fastest on a floor. Robots have been on the lower ones, and each of them has his favourite levels.

int64 TimeOf(const Role& role, int32 level, int32 difficulty, int32 floor) {
  const int64 own = role.floors.times.Or(FloorKey(level, difficulty, floor));
  // A recorded time always wins, even for a robot. 0 means that the role has no time on this
  // floor, and AllOn leaves it out. Robots pretend only on difficulty 1.
  if (own || !IsRobot(role.info->id()) || difficulty != 1) return own;
  // A robot of level 30 has strength 10 and so has been on floors 1 to 10.
  const int32 strength = role.info->level() / 3;
  if (floor > strength) return 0;
  constexpr int64 kSecond = 1000, kTastes = 97;
  // The remainder depends only on the robot and the level, so a robot keeps its favourites from
  // one request to the next. For an id with remainder 5 and level 2 it is (155 + 34) % 97 = 92.
  // With strength 10, floor 4 then takes (95 + 48 - 20) * 1000 + 92 * 410 = 160720 milliseconds.
  const int64 dislike = (static_cast<int64>(role.info->id() % kTastes) * 31 + int64{level} * 17) % kTastes;
  return (95 + 12 * floor - strength * 2) * kSecond + dislike * 410;
}

struct Fastest {
  Role* role;
  int64 time;
};
// Fastest first; equal times keep the order of house.roles.All(). The roles still belong to the
// house, the list only points to them.
std::vector<Fastest> AllOn(House& house, int32 level, int32 difficulty, int32 floor) {
  std::vector<Fastest> all;
  for (uint64 id : house.roles.All()) {
    Role* role = house.roles.Find(id);
    if (const int64 time = TimeOf(*role, level, difficulty, floor)) all.push_back({role, time});
  }
  std::ranges::stable_sort(all, {}, &Fastest::time);
  return all;
}

int32 TellBest(Session& session, const GetInstanceRankBestInfoReq& request, GetInstanceRankkBestInfoRes& reply) {
  // The field rank of the request holds a floor here; 0 or less is taken as the first floor.
  const int32 floor = std::max(request.rank(), 1);
  auto all = AllOn(session.house, request.instance_id(), request.diff(), floor);
  if (!all.empty()) {
    auto& info = *all[0].role->info;
    auto& best = *reply.add_ranklist();
    best.set_rankid(floor);
    best.set_name(info.name());
    best.set_rolelv(info.level());
    best.set_totaltime(all[0].time);
    best.set_camp(info.camp());
    // In this message roleid is the number of the role and jobid its job, unlike in the rows for
    // combat power, where roleid takes the job.
    best.set_roleid(static_cast<int32>(info.id()));
    best.set_jobid(info.role_job());
    best.set_skilltype(info.skill_type());
    *best.mutable_head_icon_info() = *all[0].role->heads;
  }
  // The role's own time is told apart from the best one, also when both are the same. Without a
  // time the list stays empty.
  if (const int64 time = TimeOf(*session.Role(), request.instance_id(), request.diff(), floor)) {
    auto& own = *reply.add_selfranklist();
    own.set_rankid(floor);
    own.set_totaltime(time);
  }
  return 0;
}

// The ranking of a level: by the highest floor, and on the same floor by time.
int32 TellLevel(Session& session, const GetInstanceRankInfoReq& request, GetInstanceRankInfoRes& reply) {
  constexpr int32 kFloors = 100;
  std::vector<uint64> listed;
  // Going down from the top, a role is met first on its highest floor, and listed keeps it from
  // appearing again for the lower ones. Someone with 300 seconds on floor 12 thus stands before
  // someone with 100 seconds on floor 11. Floors above 100 aren't looked at.
  for (int32 floor = kFloors; floor > 0; floor--) {
    for (auto& [role, time] : AllOn(session.house, request.instance_id(), request.diff(), floor)) {
      auto& info = *role->info;
      if (std::ranges::count(listed, info.id())) continue;
      listed.push_back(info.id());
      auto& row = *reply.add_ranklist();
      Describe(*role, static_cast<int32>(listed.size()), row);
      row.set_curlevel(floor);
      row.set_totaltime(time);
      if (info.id() != session.roleId) continue;
      reply.set_user_rank(row.rank());
      reply.set_cur_step(floor);
      reply.set_total_time(static_cast<int32>(time));
    }
  }
  return 0;
}

// Notes the time of a floor. It counts once the level is left as won.
int32 KeepTime(Session& session, const PassLevelRefreshTime& request, PassLevelRefreshTimeRes& reply) {
  session.Role()->run.time = std::max<int64>(request.pass_time(), 1000 * shortestFight);  // less isn't told apart
  // This is the rank from the request sent back, not a place worked out from the time.
  reply.set_rank(request.rank());
  return 0;
}

// ---- In levels of others

// Score 0: none counts it.
template <class Reply>
int32 End(Session& session, int32 score, InstanceRankGlobalType type, Reply& reply) {
  auto& run = session.Role()->run;
  if (run.rank > 0) WaitForEndOf(run.since);
  // The exchange marks the run as paid in the same step that checks it, so a second request for it
  // is refused. With rank 0 the flag isn't touched, because the first condition already decides.
  if (run.rank == 0 || std::exchange(run.isHelpPaid, true)) return Proto::CS::EC_INSTANCE_INFO_INVALID;
  Role& role = *session.Role();
  // Each kind of score has its own count for the day, "floors/2" and "floors/3", but both are held
  // to the same limit.
  const std::string key = "floors/" + std::to_string(score);
  const auto* most = kRules.Find(static_cast<int32>(InstanceRankGlobalType::HelpLimit));
  // With a limit of 5, the fifth time finds 4 and still counts, the sixth finds 5 and doesn't.
  // Without a row for the limit there is none. Only the score is limited: the goods below are
  // granted in any case.
  if (const int64 today = Bought(role, key, Today()); score && (!most || today < Ex::ParseInt(most->value()))) {
    Note(role, key, today + 1, Today());
    role.floors.scores[score]++;
  }
  for (auto& one : Grant(session, RuledGoods(type))) {
    auto& item = *reply.add_rewards();
    item.set_key(one.id);
    item.set_value(one.count);
  }
  return 0;
}
// The 3 is the stage of helpers in kStages, under which RankingOf finds the score.
int32 EndHelp(Session& session, const PassLevelHelp&, PassLevelHelpReward& reply) {
  return End(session, 3, InstanceRankGlobalType::HelpReward, reply);
}
int32 EndDisturbance(Session& session, const PassLevelContaminate& request, PassLevelContaminateReward& reply) {
  // Only an intruder scores, for stage 2, and does so whether the disturbance succeeded or not.
  // Success only decides which goods are given.
  return End(session, request.isintruder() ? 2 : 0,
             request.issuccess() ? InstanceRankGlobalType::ContaminateWin : InstanceRankGlobalType::ContaminateLose,
             reply);
}

// Sells seals, which open ranked levels, for energy.
int32 BuySeals(Session& session, const PowereChangeItemReq& request, PowereChangeItemRes& reply) {
  auto& info = *session.Role()->info;
  const auto ticket = RuledGoods(InstanceRankGlobalType::CostItem);
  // The setting holds two numbers, the energy for one purchase and the seals it brings: with
  // "20,1" a count of 3 costs 60 energy and gives 3 seals.
  const auto offer = Split(GlobalValue(GlobalType::InstanceRankItem), ',');
  const int32 count = request.targetnum();
  // The bounds on the count keep a negative one from adding energy and a huge one from inflating
  // the products below. All refusals come before the energy is taken.
  if (ticket.empty() || offer.size() != 2 || count < 1 || count > 999) return Proto::CS::EC_InvalidParameter;
  const int32 price = Ex::ParseInt(offer[0]) * count;
  if (info.power() < price) return Proto::CS::EC_RolePowerNoEnough;
  info.set_power(info.power() - price);
  const int32 seals = Ex::ParseInt(offer[1]) * count;
  // Only the id of the first goods in the rule is used; how many there are comes from the offer.
  Grant(session, {{ticket[0].id, seals}});
  reply.set_itemid(ticket[0].id);
  reply.set_itemnum(seals);
  reply.set_power(info.power());
  return 0;
}

// ---- The season: who has climbed highest, disturbed most and helped most

constexpr std::pair<int32, const char*> kStages[] = {
    {1, "uiRank_instanceRankRushBtn"}, {2, "uiRank_instanceRankLuanruBtn"}, {3, "uiRank_instanceRankHelpBtn"}};

struct Ranked {
  int64 score = 0;
  Role* role = nullptr;
};
std::vector<Ranked> RankingOf(House& house, int32 stage) {
  std::vector<Ranked> all;
  for (uint64 id : house.roles.All()) {
    Role* role = house.roles.Find(id);
    // A robot without a score of its own pretends a quarter of its level at each stage, so level
    // 40 gives 10. Below level 4 that is 0, and the robot is left out like anyone else without a
    // score.
    const int64 score = role->floors.scores.Or(stage, IsRobot(id) ? role->info->level() / 4 : 0);
    if (score > 0) all.push_back({score, role});
  }
  std::ranges::stable_sort(all, std::greater(), &Ranked::score);
  return all;
}

int32 Season(Session&, InstanceRankSeasonInfoRes& reply) {
  TellSeason(reply);
  for (auto& [stage, name] : kStages) {
    auto& bands = *reply.add_reward_list();
    bands.set_key(stage);
    ListPrizes(*bands.mutable_value()->mutable_reward_list());
  }
  return 0;
}

int32 TellRanking(Session& session, const InstanceRankSynthRankListReq& request, InstanceRankSynthRankListRes& reply) {
  const auto ranking = RankingOf(session.house, request.stage());
  for (auto& [score, role] : ranking) {
    auto& row = *reply.add_rank_list();
    // The place is worked out from the score and not from the row, so roles with the same score
    // share it.
    Describe(*role, PlaceOfScore(ranking, score), row);
    row.set_host_score(score);
    if (role != session.Role()) continue;
    reply.set_user_rank(row.rank());
    reply.set_host_score(score);
  }
  return 0;
}

}  // namespace

void EndFloors(House& house) {
  for (auto& [stage, name] : kStages) {
    const auto ranking = RankingOf(house, stage);
    // MailPrizes takes the roles alone, so they are split from their scores in the same order.
    std::vector<Role*> roles;
    for (auto& one : ranking) roles.push_back(one.role);
    MailPrizes(
        roles, name, [](auto& role) { return HasEnded(role.floors.season); },
        [&](int32 row) { return RankPrize(PlaceOfScore(ranking, ranking[static_cast<size_t>(row) - 1].score)); });
  }
  // This has to follow the mails, because it empties the scores that RankingOf reads. The callback
  // clears all stages at once and reports whether there were any; it leaves the times on the
  // floors alone.
  BeginSeason(
      house, [](Role& role) { return &role.floors.season; },
      [](Role& role, int32) { return !std::exchange(role.floors.scores, {}).empty(); });
}

std::vector<Replies> InstanceRankReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_InstanceRank, CC_GetInstanceRankBestInfoReq, TellBest},
               {CT_InstanceRank, CC_GetInstanceRankInfoReq, TellLevel},
               {CT_InstanceRank, CC_PassLevelRefreshTimeReq, KeepTime},
               {CT_InstanceRank, CC_PassLevelHelpReq, EndHelp},
               {CT_InstanceRank, CC_PassLevelContaminateReq, EndDisturbance},
               {CT_InstanceRank, CC_PowereChangeItemReq, BuySeals},
               {CT_InstanceRank, CC_InstanceRankSeasonInfoReq, Season},
               {CT_InstanceRank, CC_InstanceRankSynthRankListReq, TellRanking},
           }}};
}

}  // namespace local
