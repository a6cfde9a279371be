/*
 * Keeps the rules of levels that bring something only so many times a day, and the season rankings
 * of two towers. A floor goes through EnterFloor, RewardOfFloor and PassFloor in that order,
 * because the reward depends on progress that PassFloor changes. The client then reports its time,
 * which Report stores in role.climbs; Climbs turns these times into the ranking used for lists,
 * ranks and prizes. Levels of the day have their own pair, EnterDaily and PassDaily, which count
 * by chapter type.
 */
#include "localserver/replies/Endless.h"

#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/TableEnums.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_instance.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Rankings.h"
#include "localserver/rules/Seasons.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::EndlessCloister> kSkillFloors("endless_cloister"), kTalentFloors("endless_cloister_talent");
enum Tower { kSkills = 1, kTalents };

const Data::EndlessCloister* FindFloor(int32 tower, int32 floor) {
  return (tower == kTalents ? kTalentFloors : kSkillFloors).Find(floor);
}
// The highest floor passed in whatever season: EndClimbs empties the times but leaves this alone.
int32 Reached(const Role& role, int32 tower) {
  return tower == kTalents ? role.info->endless_talent_level() : role.info->endless_cloister_level();
}
// atoi gives 0 for text that doesn't begin with a number, and with 0 EnterFloor lets nobody in.
int32 MostADay() { return std::atoi(GlobalValue(GlobalType::EndLessMaxTimes).c_str()); }

}  // namespace

// ---- Floors

int32 FloorsToday(const Role& role, int32 tower) {
  return tower == kTalents ? role.info->endless_cloister_talent_receive_reward_cnt()
                           : role.info->endless_cloister_receive_reward_cnt();
}

// Whoever has passed floor 12 may enter up to 13. The day's limit counts floors passed, not
// entered, so a lost fight uses up none of it. Tower and floor are written to the run before the
// checks, so they hold good only if the answer is 0.
int32 EnterFloor(Role& role, const InstanceEnterReq& request, Run& run) {
  run.tower = request.endlesstype();
  run.floor = request.enter_level_id();
  if (!FindFloor(run.tower, run.floor) || run.floor > Reached(role, run.tower) + 1) return EC_INSTANCE_INFO_INVALID;
  return FloorsToday(role, run.tower) < MostADay() ? 0 : EC_EndlessEnterCntLimited;
}

std::vector<Goods> RewardOfFloor(const Role& role, const Run& run) {
  // The run must have come through EnterFloor, which refuses floors that the table lacks: the row
  // is used here without a check.
  auto* floor = FindFloor(run.tower, run.floor);
  auto goods = ReadGoods(floor->pass_award_icon(), ';', '$');
  // Goods for the first time come on top of the usual ones. PassFloor raises what Reached returns,
  // so after it this test would fail and they would be lost.
  if (run.floor > Reached(role, run.tower))
    for (auto& one : ReadGoods(floor->first_drop_icon(), ';', '$')) goods.push_back(one);
  return goods;
}

// Passing a lower floor again counts towards the day but leaves the highest floor as it is.
bool PassFloor(Role& role, const Run& run) {
  auto& info = *role.info;
  const bool isFirst = run.floor > Reached(role, run.tower);
  if (run.tower == kTalents) {
    info.set_endless_cloister_talent_receive_reward_cnt(FloorsToday(role, run.tower) + 1);
    if (isFirst) info.set_endless_talent_level(run.floor);
  } else {
    info.set_endless_cloister_receive_reward_cnt(FloorsToday(role, run.tower) + 1);
    if (isFirst) info.set_endless_cloister_level(run.floor);
  }
  return isFirst;
}

// ---- Levels of the day: so many victories of each kind

bool IsDaily(const Data::Instance& level) {
  return level.chapter_type() == IT_LandOfLust || level.chapter_type() == IT_TreasureOfSecrtArea ||
         level.chapter_type() == IT_SoulOfSecrtArea;
}

// Adds an entry for a kind that isn't there yet; its value reads as 0, so callers can compare and
// raise it without asking first.
template <class Entries>
static auto& Entry(Entries& entries, int32 kind) {
  for (auto& entry : entries)
    if (entry.key() == kind) return entry;
  auto& entry = *entries.Add();
  entry.set_key(kind);
  return entry;
}

int32 EnterDaily(const Role& role, const Data::Instance& level) {
  auto& daily = *role.info->mutable_daily_level_info();
  if (Entry(*daily.mutable_pass_cnt(), level.chapter_type()).value() >= daily.pass_limit())
    return EC_InstanceEnterCount;
  // One step beyond the hardest difficulty won is open: after 3 that is 4, but not 5.
  const bool isOpen =
      Entry(*daily.mutable_daily_level_max_diff(), level.chapter_type()).value() + 1 >= level.diffcult();
  return isOpen && role.info->level() >= level.enter_level() ? 0 : EC_INSTANCE_INFO_INVALID;
}

bool PassDaily(Role& role, const Data::Instance& level) {
  auto& daily = *role.info->mutable_daily_level_info();
  auto& count = Entry(*daily.mutable_pass_cnt(), level.chapter_type());
  auto& hardest = Entry(*daily.mutable_daily_level_max_diff(), level.chapter_type());
  count.set_value(count.value() + 1);
  // Compared before hardest is raised, or no victory would count as the first. Winning difficulty
  // 2 after 3 leaves hardest at 3.
  const bool isFirst = hardest.value() < level.diffcult();
  if (isFirst) hardest.set_value(level.diffcult());
  return isFirst;
}

// ---- The season of a tower: who has come highest, and in the shortest time

namespace {

// Towers are numbered from 1 and the array from 0, so skills are at 0 and talents at 1, as
// EndClimbs also expects.
template <int32 tower>
Map<int32, int32>& TimesOf(Role& role) {  // ms, by floor
  return role.climbs[tower - 1];
}

struct Climb {
  Role* role;
  int32 floor = 0, time = 0;  // the highest, and its ms: lower ones are won for their prizes, too
};

template <int32 tower>
std::vector<Climb> Climbs(House& house) {
  std::vector<Climb> climbs;
  for (uint64 id : house.roles.All()) {
    Climb climb{house.roles.Find(id)};
    for (auto& [floor, time] : TimesOf<tower>(*climb.role))
      if (floor > climb.floor) climb.floor = floor, climb.time = time;
    if (climb.floor > 0) climbs.push_back(climb);
  }
  // The higher floor comes first, then the shorter time: floor 12 in 95000 ms stands before floor
  // 11 in 20000. Equal climbs keep the order in which the house lists its roles.
  std::ranges::stable_sort(climbs, {}, [](auto& climb) { return std::pair(-climb.floor, climb.time); });
  return climbs;
}

template <int32 tower>
void RewardClimbs(House& house) {
  std::vector<Role*> ranking;
  for (auto& climb : Climbs<tower>(house)) ranking.push_back(climb.role);
  MailPrizes(
      ranking, tower == kTalents ? "EndlessChangeTypeTalent" : "EndlessChangeTypeSkill",
      [](auto& role) { return HasEnded(role.climbSeason); }, RankPrize);
}

template <int32 tower>
int32 Season(Session& session, EndlessSeasonInfoRes& reply) {
  const Role& role = *session.Role();
  TellSeason(reply);
  ListPrizes(*reply.mutable_reward_list());
  reply.set_max_level(Reached(role, tower));
  reply.set_everydaypasstimes(FloorsToday(role, tower));
  return 0;
}

template <int32 tower>
int32 Ranking(Session& session, EndlessRankListRes& reply) {
  constexpr int32 kShown = 100;
  for (int32 rank = 0; auto& [role, floor, time] : Climbs<tower>(session.house)) {
    rank++;
    if (role == session.Role()) {
      reply.set_user_rank(rank);
      reply.set_cur_step(floor);
      reply.set_total_time(time);
    }
    // Goes on past the last row shown, because the role that asks may stand lower and still gets
    // its rank.
    if (rank > kShown) continue;
    auto& row = *reply.add_ranklist();
    Describe(*role, rank, row);
    row.set_curlevel(floor);
    row.set_totaltime(time);
  }
  return 0;
}

// The client reports how long the floor has taken that has just been won.
template <int32 tower>
int32 Report(Session& session, const EndlessUpDateReq& request, EndlessUpDateRes& reply) {
  const Run& run = session.Role()->run;
  // A time is taken only for the floor of the present run, once it is won. It must be above 0,
  // since 0 means below that there is no time yet.
  if (!run.isPassed || run.tower != tower || run.floor != request.steplevel() || request.pass_time() <= 0)
    return EC_InvalidParameter;
  const int32 time = std::max(request.pass_time(), 1000 * shortestFight);  // less isn't told apart
  int32& best = TimesOf<tower>(*session.Role())[run.floor];
  if (best == 0 || time < best) best = time;
  // Ranked after the new time is stored, so the answer already reflects it.
  for (int32 rank = 0; auto& climb : Climbs<tower>(session.house)) {
    rank++;
    if (climb.role == session.Role()) reply.set_rank(rank);
  }
  return 0;
}

template <int32 tower>
int32 Fastest(Session& session, const EndlessLevelFastReq& request, EndlessLevelFastRes& reply) {
  const int32 floor = request.instanceid();
  reply.set_instanceid(floor);
  reply.set_user_pass_time(TimesOf<tower>(*session.Role()).Or(floor));
  for (uint64 id : session.house.roles.All()) {
    Role& role = *session.house.roles.Find(id);
    const int32 time = TimesOf<tower>(role).Or(floor);
    // The reply itself holds the fastest time so far. An equal one doesn't replace it, so the role
    // found first keeps the place.
    if (time == 0 || (reply.pass_time() && reply.pass_time() <= time)) continue;
    reply.set_pass_time(time);
    reply.set_name(role.info->name());
    reply.set_roleid(role.info->role_job());
    reply.set_headinfo(role.heads->headshot_id());
    reply.set_level(role.info->level());
    reply.set_toplevel(role.info->top_level());
  }
  return 0;
}

}  // namespace

// Prizes must come before the new season: the rankings are built from role.climbs, which the
// callback given to BeginSeason empties.
void EndClimbs(House& house) {
  RewardClimbs<kSkills>(house);
  RewardClimbs<kTalents>(house);
  BeginSeason(
      house, [](Role& role) { return &role.climbSeason; },
      [](Role& role, int32) {
        // Takes the times of both towers from the role and tells whether there were any in either.
        const auto climbs = std::exchange(role.climbs, {});
        return !climbs[0].empty() || !climbs[1].empty();
      });
}

std::vector<Replies> EndlessReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_EndlessCloister, CC_EndlessSeasonInfoReq, Season<kSkills>},
               {CT_EndlessCloister, CC_EndlessRankListReq, Ranking<kSkills>},
               {CT_EndlessCloister, CC_EndlessUpDateReq, Report<kSkills>},
               {CT_EndlessCloister, CC_EndlessLevelFastReq, Fastest<kSkills>},
               {CT_EndlessCloister, CC_EndlessTalentSeasonInfoReq, Season<kTalents>},
               {CT_EndlessCloister, CC_EndlessTalentRankListReq, Ranking<kTalents>},
               {CT_EndlessCloister, CC_EndlessTalentUpDateReq, Report<kTalents>},
               {CT_EndlessCloister, CC_EndlessTalentLevelFastReq, Fastest<kTalents>},
           }}};
}

}  // namespace local
