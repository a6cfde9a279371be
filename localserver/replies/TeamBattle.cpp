/*
 * Runs the team battles: which nests are open, a fight from its start to its reward, and the
 * ranking of a season. Enter begins a new role.run, and Finish accepts only the id of that run and
 * has Reward give goods and points. The points add up in the role's teamBattles, where NestRanking
 * reads them for the lists and for the prizes. EndNests closes a season by mailing prizes and
 * moving the score to lastScore, which LastSeason shows. Counts of the day must be reached through
 * BattlesOf, which clears those of an earlier day first.
 */
#include "localserver/replies/TeamBattle.h"

#include <algorithm>
#include <ctime>

#include "com/com_drop_item.pb.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/TableEnums.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_score.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Roles.h"
#include "localserver/rules/GuildNews.h"
#include "localserver/rules/Rankings.h"
#include "localserver/rules/Seasons.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::MultiplayerNest> kNests("multiplayer_nest");

// The role's team battles. Its counts of the day begin anew with each day.
TeamBattles& BattlesOf(Session& session) {
  auto& battles = session.Role()->teamBattles;
  // Stores today and compares the day before it in one step, so the counts are cleared once a day.
  // The season's score and lastScore aren't touched.
  if (std::exchange(battles.day, Today()) != Today()) {
    battles.activityRewards = battles.storyRewards = 0;
    battles.rewards.clear();
    battles.scores.clear();
  }
  return battles;
}

// ---- Where to fight

struct Nest {
  TeamBattleInstanceType type;
  int32 level;  // of the nest's boss
  bool isEveryDay;
};
// Reward tells the two groups apart by type alone: from PlotInstance1Type on, a nest belongs to
// the story.
constexpr Nest kActivity[] = {
    {GuildInstanceType, 17003, true}, {MoreInstance3Type, 17001, true}, {MoreInstance5Type, 17002, false}};
constexpr Nest kStory[] = {{PlotInstance1Type, 17004, true}, {PlotInstance2Type, 17005, true}};

// A nest that isn't for every day opens on even day numbers: on day 20000, but not on 20001.
bool IsOpen(const Nest& nest, int32 day = Today()) { return nest.isEveryDay || day % 2 == 0; }
// Those who have met for it before midnight, or fight once more, aren't turned away.
bool MayEnter(const Nest& nest) {
  // At 01:30 on day 20001, two hours earlier was still day 20000, so its nest lets players in.
  // From 02:00 on it doesn't.
  constexpr int64 kLate = 2 * 3600;  // s
  return IsOpen(nest) || IsOpen(nest, DayOf(UnixTime() - kLate));
}

void Describe(const Nest& nest, const TeamBattles& battles, TeamBattleInstanceInfo& info) {
  info.set_instance_type(nest.type);
  info.set_boss_level_id(nest.level);
  // Shows the plain day: in the late hours a nest is listed as closed though Enter still takes
  // those who come.
  info.set_is_open(IsOpen(nest));
  info.set_today_score(battles.scores.Or(nest.type));
  auto& taken = *info.add_reward_count();
  taken.set_key(nest.type);
  taken.set_value(battles.rewards.Or(nest.type));
}

int32 List(Session& session, TeamBattleInstanceListRes& reply) {
  auto& battles = BattlesOf(session);
  // The end of today, when what is open changes. It is widened before the multiplication, and
  // written in UTC.
  const std::time_t midnight = std::time_t{Today() + 1} * kDay;
  char text[32];
  std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", std::gmtime(&midnight));
  for (auto& nest : kActivity) {
    auto& info = *reply.add_instance_list();
    Describe(nest, battles, info);
    info.set_instance_time(text);
  }
  // Nests of the story are listed without a time.
  for (auto& nest : kStory) Describe(nest, battles, *reply.add_level_list());
  reply.set_score(battles.score);
  reply.set_instance_receive_count(battles.activityRewards);
  reply.set_level_receive_count(battles.storyRewards);
  return 0;
}

// ---- A fight

const Nest* Find(int32 type, int32 level) {
  // Type and level must both fit one nest, so a boss can't be entered under the type of another.
  for (std::span<const Nest> nests : {std::span<const Nest>(kActivity), std::span<const Nest>(kStory)})
    for (auto& nest : nests)
      if (nest.type == type && nest.level == level) return &nest;
  return nullptr;
}

int32 Enter(Session& session, const TeamBattleInstanceEnterReq& request, TeamBattleInstanceEnterRes& reply) {
  Role& role = *session.Role();
  auto* row = kNests.Find(request.leave_nestdiff_id());
  // The row gives the type by its mode, and the request the boss's level.
  auto* nest = row ? Find(row->mode(), request.enter_instance_id()) : nullptr;
  if (!nest || !MayEnter(*nest)) return EC_INSTANCE_INFO_INVALID;
  // Clears all that the last fight left, above all its goods and isPassed, which would otherwise
  // keep this one from being rewarded.
  role.run = {};
  // The counter gives each fight an id of its own, so a late report of an earlier fight is refused
  // by Finish.
  role.run.id = std::to_string(++role.runs);
  role.run.since = UnixTime();
  role.run.level = nest->level;
  role.run.nest = row->id();
  reply.set_enter_instance_id(nest->level);
  reply.set_uniqid(role.run.id);
  return 0;
}

// The most that a client can reckon for a victory: for the nest, its time and the first place among the members.
int32 MostPoints(const Data::MultiplayerNest& nest) {
  static const ServerTable<Data::Score> scores("score");
  for (auto& row : scores.Rows())
    if (row.type() == nest.mode() && row.monster_level() == nest.difficulty())
      return row.score_base() + row.score_time_ratio() + Ex::ParseInt(GlobalValue(GlobalType::TeamBattleHurtScore));
  // With no row for the nest, the clamp in Reward leaves no points, though the goods are still
  // given.
  return 0;
}

// Gives the full reward a few times a day, and after that a small one.
void Reward(Session& session, Run& run, int32 score) {
  // Finish has checked that this row exists.
  const auto& row = *kNests.Find(run.nest);
  const bool isStory = row.mode() >= PlotInstance1Type;
  auto& battles = BattlesOf(session);
  // A reference into the counts of the day, so that raising it below is kept. Story and activity
  // nests have separate limits.
  int32& taken = isStory ? battles.storyRewards : battles.activityRewards;
  const int32 most = Ex::ParseInt(GlobalValue(isStory ? GlobalType::TeamBattlePlotGetRewardMaxCount
                                                      : GlobalType::TeamBattleActivityGetRewardMaxCount)) +
                     (IsWeekend() ? Ex::ParseInt(GlobalValue(GlobalType::TeamBattleExGetRewardCount)) : 0);
  // Must be chosen before the count goes up, or the last full reward would be a small one. With a
  // limit of 2, the first and second victory bring boss_drop and the third repeat_drop.
  const auto goods = ReadGoods(taken < most ? row.boss_drop() : row.repeat_drop(), ';', '$');
  if (taken < most) {
    taken++;
    battles.rewards[row.mode()]++;
  }
  // What Grant returns is kept in the run, for Finish to tell it again without giving it again.
  for (auto& one : Grant(session, goods)) run.goods.push_back(one);
  // The score comes from the client, so it is held between 0 and the most that can be reckoned. It
  // counts for day and season even when the goods were the small ones.
  score = std::clamp(score, 0, MostPoints(row));
  battles.score += score;
  battles.scores[row.mode()] += score;
  CountForGuild(session);
}

// The fight is over. A client asks until it hears the answer: the reward is given once, and told each time.
int32 Finish(Session& session, const TeamBattleInstanceFinishReq& request, TeamBattleInstanceFinishRes& reply) {
  Run& run = session.Role()->run;
  // A role that hasn't begun a fight has an empty id, which an empty one in the request would
  // otherwise match.
  if (run.id.empty() || request.uniqid() != run.id || !kNests.Find(run.nest)) return EC_INSTANCE_INFO_INVALID;
  if (request.is_success()) WaitForEndOf(run.since);
  // The exchange stands first, so a defeat ends the run as well: a victory reported after it for
  // the same id brings nothing.
  if (!std::exchange(run.isPassed, true) && request.is_success()) Reward(session, run, request.battle_source());
  reply.set_leave_instance_id(run.level);
  reply.set_pass_time(request.battle_time());
  reply.set_is_success(request.is_success());
  reply.set_score(request.battle_source());
  // Read from the run, so a repeated question hears the same goods.
  for (auto [id, count] : run.goods) {
    auto& drop = *reply.add_drop_list();
    drop.set_data_id(id);
    drop.set_item_id(id);
    drop.set_item_count(count);
    drop.set_is_equip(IsEquipment(id));
  }
  return 0;
}

// Likenesses of other players for free seats, those first who are about as strong as wanted. Players who are in the
// game are left out: they may come themselves.
int32 FindRobots(Session& session, const TeamBattleMatchAIReq& request, TeamBattleMatchAIRes& reply) {
  constexpr int32 kMost = 9;
  std::vector<Role*> others;
  for (uint64 id : session.house.roles.All())
    if (auto* role = session.house.roles.Find(id); !session.house.IsHere(role->account)) others.push_back(role);
  const int32 middle = (request.min_power() + request.max_power()) / 2;
  // Sorted by the distance to the middle of the wanted range: for 8000 to 12000 that is 10000, and
  // 9500 comes before 11000.
  std::ranges::sort(others, {}, [&](Role* role) { return std::abs(role->info->combat_power() - middle); });
  // Never more than 9 nor more than there are, and none for a negative count.
  others.resize(std::min(others.size(), static_cast<size_t>(std::clamp(request.count(), 0, kMost))));
  reply.set_type(request.type());
  for (Role* role : others) *reply.add_info() = ProfileOf(session.house, *role);
  return 0;
}

// ---- Seasons

enum Ranked : int32 { kAll = 1, kOwnGuild };

// Prizes go by places in the ranking of all, not in that of the guild.
int32 Season(Session&, TeamBattleSeasonInfoRes& reply) {
  TellSeason(reply);
  auto& bands = *reply.add_reward_list();
  bands.set_key(kAll);
  ListPrizes(*bands.mutable_value()->mutable_reward_list());
  return 0;
}

template <class List>
void Rank(Session& session, List& list, int32 TeamBattles::*which, int32 among) {
  // Walks the whole ranking, best first. For the guild, others are skipped before a row is added,
  // so places count among its members, and a role without a guild gets an empty list.
  Guild* guild = session.house.guilds.Of(session.roleId);
  for (auto& [score, role] : NestRanking(session.house, which)) {
    if (among == kOwnGuild && (!guild || !guild->Find(role->info->id()))) continue;
    auto& row = *list.add_rank_list();
    // The new row is already in the list, so the size is its place, beginning with 1.
    Describe(*role, list.rank_list_size(), row);
    row.set_host_score(score);
    if (role != session.Role()) continue;
    // Set only if the role is in the list. Without points it isn't, and its rank stays 0.
    list.set_user_rank(row.rank());
    list.set_host_score(score);
  }
}

int32 Ranking(Session& session, const TeamBattleRankListReq& request, TeamBattleRankListRes& reply) {
  // Any stage but kOwnGuild gives the ranking of all.
  Rank(session, reply, &TeamBattles::score, request.stage());
  return 0;
}
int32 LastSeason(Session& session, TeamBattleLastSeasonInfoRes& reply) {
  TellSeason(reply, SeasonId() - 1);
  int32 place = 0;  // among all: it decides about the prize
  // The ranking of all must come first: its place is needed for the prize in both entries.
  for (int32 stage : {kAll, kOwnGuild}) {
    auto& entry = *reply.add_rank_info();
    entry.set_key(stage);
    auto& ranking = *entry.mutable_value();
    Rank(session, ranking, &TeamBattles::lastScore, stage);
    if (stage == kAll) place = ranking.user_rank();
    ranking.set_reward_list(TextOf(RankPrize(place), ','));
  }
  return 0;
}

}  // namespace

// Robots have as many points as their level says.
std::vector<std::pair<int32, Role*>> NestRanking(House& house, int32 TeamBattles::*score) {
  std::vector<std::pair<int32, Role*>> all;
  for (uint64 id : house.roles.All()) {
    Role* role = house.roles.Find(id);
    // A robot of level 40 has 1800 points, whichever score is asked for, so it has them in the
    // last season too.
    const int32 points = IsRobot(id) ? 45 * role->info->level() : role->teamBattles.*score;
    // Those without points have no place at all.
    if (points > 0) all.emplace_back(points, role);
  }
  // Equal points keep the order of roles.All().
  std::ranges::stable_sort(all, std::greater(), [](auto& entry) { return entry.first; });
  return all;
}

void EndNests(House& house) {
  std::vector<Role*> ranking;
  // The ranking is taken and the prizes are mailed before BeginSeason, whose step below sets the
  // scores to 0.
  for (auto& [score, role] : NestRanking(house)) ranking.push_back(role);
  MailPrizes(
      ranking, "mail_nests", [](auto& role) { return HasEnded(role.teamBattles.season); }, RankPrize);
  BeginSeason(
      house, [](Role& role) { return &role.teamBattles.season; },
      [](Role& role, int32 ended) {
        auto& battles = role.teamBattles;
        const int32 score = std::exchange(battles.score, 0);
        // Only the season just before this one counts as the last. In season 12, a score of 300
        // from season 11 is kept, while one from season 9 becomes 0. The result is true if there
        // was a score of either kind before.
        const int32 before = std::exchange(battles.lastScore, ended == SeasonId() - 1 ? score : 0);
        return score > 0 || before > 0;
      });
}

// The request about the start time needs no more than kDone, as Enter has noted the start in the
// run.
std::vector<Replies> TeamBattleReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_TeamBattle, CC_TeamBattleInstanceListReq, List},
               {CT_TeamBattle, CC_TeamBattleInstanceEnterReq, Enter},
               {CT_TeamBattle, CC_TeamBattleInstanceFinishReq, Finish},
               {CT_TeamBattle, CC_TeamBattleMatchAiReq, FindRobots},
               {CT_TeamBattle, CC_TeamBattleInstanceStartTimeReq, kDone},
               {CT_TeamBattle, CC_TeamBattleSeasonInfoReq, Season},
               {CT_TeamBattle, CC_TeamBattleRankListReq, Ranking},
               {CT_TeamBattle, CC_TeamBattleLastSeasonInfoReq, LastSeason},
           }}};
}

}  // namespace local
