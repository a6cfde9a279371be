/*
 * Runs the season pass of a role, whose state is role.passport, the message that the client also
 * gets, and role.passportDay. Requests and counted deeds go through SeasonOf first, which starts a
 * new season, week or day when one is due. Claims mark what is taken, gather the goods in a list
 * and then hand it to Grant; claimed quests add experience on the way, which may raise the level.
 * LeavePassport collects what was left unclaimed, so it has to run before SeasonOf clears the old
 * day.
 */
#include "localserver/replies/Passport.h"

#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/TableEnums.h"
#include "data/data_battlepass_level.pb.h"
#include "data/data_level_ratio.pb.h"
#include "data/data_quest_passport.pb.h"
#include "data/data_quest_season.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Events.h"
#include "localserver/replies/Quests.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Leftovers.h"
#include "localserver/rules/Seasons.h"

using namespace Proto::CS;
using Proto::Com::QT_PassportChallenge;
using Proto::Com::QT_PassportDaily;

namespace local {

namespace {

const ServerTable<Data::BattlepassLevel> kLevels("battlepass_level");
const ServerTable<Data::LevelRatio> kRatios("level_ratio");
const ServerTable<Data::QuestPassport> kDailyQuests("quest_passport");
const ServerTable<Data::QuestSeason> kChallenges("quest_season");

// kRepeat is the key for levels past kHighestLevel, in the level table as in level_reward: levels
// 31 and 45 both read the row of -1.
constexpr int32 kHighestLevel = 30, kRepeat = -1, kPaidGroup = 1;
constexpr int32 kPriceOfLevel = 200;          // diamonds
constexpr int32 kWeekMost = 3000;             // experience
constexpr int32 kChests[] = {100, 200, 300};  // experience of a day that opens them

// At least 1, because BeginOfWeek divides by it.
int32 RefreshDays() {
  return std::max(Ex::ParseInt(GlobalValue(GlobalType::PASSPORT_SEASONQUEST_REFRESH_INTERVAL)), 1);
}

// Looking for a missing key adds it, so even a caller that only reads can change the message.
template <class Entries>
auto& ValueOf(Entries& entries, int32 key) {  // made when there is none
  for (auto& entry : entries)
    if (entry.key() == key) return *entry.mutable_value();
  auto& entry = *entries.Add();
  entry.set_key(key);
  return *entry.mutable_value();
}
// Goods of one id are summed within a call: 500 and 300 gold become one entry of 800. Entries
// already there are not looked at, so a second call with the same id leaves two.
template <class Entries>
void AddPairs(Entries& entries, const std::vector<Goods>& goods) {
  std::map<int32, int32> sums;
  for (auto& [id, count] : goods) sums[id] += count;
  for (auto& [id, count] : sums) {
    auto& entry = *entries.Add();
    entry.set_key(id);
    entry.set_value(count);
  }
}

// ---- A season

void Put(PassportLevelReward& level, bool isHigh, int32 item, int32 count) {
  auto& reward = isHigh ? *level.add_high_reward() : *level.add_normal_reward();
  reward.set_item_id(item);
  reward.set_item_count(count);
}

// Level 7 brings 3500 gold, and 3 spirit iron (2 + 7 / 5) on the high side. Level 10 brings 50
// diamonds, and on the high side 4 spirit iron, 20 diamonds and the first core.
void PutRewards(ResPassportInfo& season) {
  constexpr int32 kClothes[] = {35002, 35001}, kLevelOfClothes = 15;  // they take turns
  for (int32 level = 1; level <= kHighestLevel; level++) {
    auto& rewards = ValueOf(*season.mutable_level_reward(), level);
    level % 5 ? Put(rewards, false, kGold, 500 * level) : Put(rewards, false, kDiamonds, 50);
    Put(rewards, true, kSpiritIron, 2 + level / 5);
    if (level % 2 == 0) Put(rewards, true, kDiamonds, 20);
    if (level % 10 == 0) Put(rewards, true, kCoresOfSeason[level / 10 - 1], 1);
    if (level == kLevelOfClothes) Put(rewards, true, kClothes[season.activity_id() % 2], 1);
  }
  // There is no high reward here, so past level 30 an edition brings nothing extra.
  Put(ValueOf(*season.mutable_level_reward(), kRepeat), false, kGold, 5000);
}

void PutOffers(ResPassportInfo& season) {
  for (int32 edition : {PBT_Normal, PBT_High, PBT_Upgrade}) {
    auto& offer = ValueOf(*season.mutable_buy_info(), edition);
    offer.set_transactions_id(8700 + edition);
    offer.set_original_price(edition == PBT_Normal ? 68 : 128);
    AddPairs(*offer.mutable_reward(), edition == PBT_Normal ? std::vector<Goods>{{kGold, 10000}}
                                                            : std::vector<Goods>{{kDiamonds, 500}, {kGold, 20000}});
  }
}

// Drops the old challenges together with their progress. Each group becomes a queue in the order
// of the table, and ClaimChallenge looks at its first quest only. The paid group stays out while
// no edition is bought; BuyEdition adds it then.
void PutChallenges(ResPassportInfo& season) {
  season.clear_challenge_quest();
  for (auto& row : kChallenges.Rows()) {
    if (row.quest_group() == kPaidGroup && season.buy_type() == PBT_None) continue;
    ValueOf(*season.mutable_challenge_quest(), row.quest_group()).add_season_quest()->set_task_id(row.id());
  }
}

void PutDay(ResPassportInfo& season, int32 today) {
  season.set_daily_exp(0);
  season.clear_daily_quest();
  std::vector<int32> toDo;
  for (auto& row : kDailyQuests.Rows()) {
    auto& quest = ValueOf(*season.mutable_daily_quest(), row.id());
    quest.set_task_id(row.id());
    quest.set_receive_count_limit(row.limit());
    // The login quest gets its count as the day begins, and is kept out of the quests that can be
    // recommended.
    if (row.quest_type() == static_cast<int32>(QuestCompleteType::DailyLogin))
      quest.set_complete_count(1);
    else
      toDo.push_back(row.id());
  }
  // The choice moves on by one each day: with 4 quests, day 10 takes index 2 and day 11 index 3.
  if (!toDo.empty()) season.set_recommend_daily_quest(toDo[static_cast<size_t>(today) % toDo.size()]);
  season.clear_daily_receive_chest_rewards();
  for (int32 needed : kChests) {
    auto& chest = *season.add_daily_receive_chest_rewards();
    // The size after adding, so ids start at 1: the chest for 200 experience has id 2 and holds
    // 2000 gold and 20 diamonds.
    chest.set_receive_chest_id(season.daily_receive_chest_rewards_size());
    chest.set_receive_progress(needed);
    AddPairs(*chest.mutable_reward(), {{kGold, needed * 10}, {kDiamonds, needed / 10}});
  }
}

// Rounds the day down to the start of its refresh period. With an interval of 7 and a shifted day
// of 23, 23 / 7 * 7 gives 21, and taking kThursday off again leads back to a real day number. The
// shift sets where in the week a period begins.
int64 BeginOfWeek() {
  const int32 days = RefreshDays();
  return BeginOfDay((Today() + kThursday) / days * days - kThursday);
}

// The role's season, after a new season, week or day has begun in it if it is time.
ResPassportInfo& SeasonOf(Role& role) {
  auto& season = *role.passport;
  const int32 today = Today(), number = PassSeason();
  if (season.activity_id() < number) {
    // This also empties buy_type and last_refresh_time: the edition ends with its season, and the
    // test for a new week below holds at once. Setting passportDay to 0 does the same for the day.
    season.Clear();
    season.set_activity_id(number);
    season.set_level(1);
    season.set_upgrade_level(1);
    season.set_exp_buy_item(kDiamonds);
    season.set_exp_buy_price(kPriceOfLevel);
    season.set_activity_des("UIPassportScreen_Help");
    season.set_daily_max_exp(kChests[2]);
    season.set_week_max_exp(kWeekMost);
    PutRewards(season);
    PutOffers(season);
    role.passportDay = 0;
  }
  season.set_end_date(BeginOf(SeasonId() + 1));
  if (season.last_refresh_time() < BeginOfWeek()) {
    // Stores the start of the period, not the time of the visit, so the test stays false until the
    // next period begins.
    season.set_last_refresh_time(BeginOfWeek());
    season.set_week_receive_exp(0);
    PutChallenges(season);
  }
  // Notes today and compares the old day in one step. Any difference counts, so the day is also
  // laid out anew if the day number has gone back.
  if (std::exchange(role.passportDay, today) != today) PutDay(season, today);
  return season;
}

const Data::BattlepassLevel* RowOf(int32 level) {
  auto& rows = kLevels.Rows();
  auto row =
      std::ranges::find(rows, level <= kHighestLevel ? level : kRepeat, &Data::BattlepassLevel::battlepass_level);
  return row == rows.end() ? nullptr : &*row;
}

void AddExperience(ResPassportInfo& season, int32 amount) {
  season.set_daily_exp(season.daily_exp() + amount);  // its chests open though the week's is full
  // With 2900 gained this week, 250 more adds only 100 towards levels, while the day got all 250.
  // The week's sum thus stays within kWeekMost, which clamp needs for a valid upper bound.
  amount = std::clamp(amount, 0, kWeekMost - season.week_receive_exp());
  season.set_week_receive_exp(season.week_receive_exp() + amount);
  season.set_exp(season.exp() + amount);
  auto needed = [&] {
    auto* row = RowOf(season.upgrade_level());
    return row ? row->memories_numb() : 0;
  };
  // The cost goes by upgrade_level, which bought levels don't raise. Where a level costs 100, an
  // exp of 250 brings two levels and keeps 50. A missing row or a cost of 0 ends the loop, which
  // could otherwise run forever.
  for (int32 step = needed(); step > 0 && season.exp() >= step; step = needed()) {
    season.set_exp(season.exp() - step);
    season.set_level(season.level() + 1);
    season.set_upgrade_level(season.upgrade_level() + 1);
  }
}

// The experience of the hero that levels of the season bring, from one to another. Bought ones bring none.
int32 RoleExperience(const Proto::Com::RoleInfo& role, int32 from, int32 to) {
  const int32 ratioLevel = role.top_level() > 0 ? -1 : role.level();
  auto ratio = std::ranges::find(kRatios.Rows(), ratioLevel, &Data::LevelRatio::level);
  if (ratio == kRatios.Rows().end()) return 0;
  float sum = 0;
  // Takes the rows of the levels left behind: from 3 to 5 adds rows 3 and 4, and no gain in level
  // gives 0. The hero's own level isn't moved on in between, so each step uses the same
  // ExperienceToNext.
  for (int32 level = from; level < to; level++)
    if (auto* row = RowOf(level))
      sum += row->exp_ratio() * static_cast<float>(ExperienceToNext(role)) * ratio->level_ratio();
  return static_cast<int32>(sum);
}

// ---- Requests

int32 TellPassport(Session& session, ResPassportInfo& reply) {
  reply = SeasonOf(*session.Role());
  return 0;
}

int32 BuyEdition(Session& session, const ReqPassportHighBuy& request, ResPassportHighBuy& reply) {
  auto& season = SeasonOf(*session.Role());
  if (request.buy_type() != PBT_Normal && request.buy_type() != PBT_High) return EC_InvalidParameter;
  if (request.buy_type() <= season.buy_type()) return EC_RewardsCannotBeRepeated;
  // Has to be read before buy_type is overwritten. The first purchase adds the paid challenges
  // that PutChallenges skipped; on a step from normal to high they were added before, and adding
  // them again would double them.
  const bool isFirst = season.buy_type() == PBT_None;
  season.set_buy_type(request.buy_type());
  if (isFirst)
    for (auto& row : kChallenges.Rows())
      if (row.quest_group() == kPaidGroup)
        ValueOf(*season.mutable_challenge_quest(), kPaidGroup).add_season_quest()->set_task_id(row.id());
  std::vector<Goods> gifts;
  for (auto& item : ValueOf(*season.mutable_buy_info(), request.buy_type()).reward())
    gifts.push_back({item.key(), item.value()});
  if (request.buy_type() == PBT_High) gifts.push_back({kMarkOfPatrons, 1});
  NoteCharge(session);
  AddPairs(*reply.mutable_reward(), Grant(session, gifts));
  reply.set_buy_type(season.buy_type());
  for (auto& group : season.challenge_quest()) ValueOf(*reply.mutable_challenge_quest(), group.key()) = group.value();
  reply.set_level(season.level());
  reply.set_exp(season.exp());
  return 0;
}

int32 BuyLevels(Session& session, const ReqPassportBuyExp& request, ResPassportBuyExp& reply) {
  auto& season = SeasonOf(*session.Role());
  // The upper bound also keeps the price far from overflow: 999 levels at 200 diamonds make
  // 199800.
  if (request.buy_count() < 1 || request.buy_count() > 999) return EC_InvalidParameter;
  if (!Pay(session, {{kDiamonds, request.buy_count() * season.exp_buy_price()}})) return EC_PassportExpBuyNotEnough;
  // Rewards of the new levels wait for ClaimLevels. The week's experience isn't touched.
  season.set_level(season.level() + request.buy_count());  // what the next one takes stays
  reply.set_buy_count(request.buy_count());
  reply.set_level(season.level());
  reply.set_exp(season.exp());
  return 0;
}

void TakeLevels(ResPassportInfo& season, std::vector<Goods>& gains) {
  auto take = [&](auto& rewards) {
    for (auto& reward : rewards) gains.push_back({reward.item_id(), reward.item_count()});
  };
  // At level 32 this takes levels 1 to 30 and then the repeating reward twice, since each level
  // past 30 has a mark of its own in level_info.
  for (int32 level = 1; level <= season.level(); level++) {
    auto& rewards = ValueOf(*season.mutable_level_reward(), level <= kHighestLevel ? level : kRepeat);
    auto& claimed = ValueOf(*season.mutable_level_info(), level);
    if (!claimed.normal_recive()) take(rewards.normal_reward());
    // The two sides are marked apart, so a role that claimed up to level 12 without an edition and
    // then buys one still gets the high rewards of levels 1 to 12.
    if (!claimed.high_recive() && season.buy_type() != PBT_None) take(rewards.high_reward());
    claimed.set_normal_recive(true);
    claimed.set_high_recive(season.buy_type() != PBT_None);
  }
}
int32 ClaimLevels(Session& session, ResPassportAllRewardGet& reply) {
  auto& season = SeasonOf(*session.Role());
  std::vector<Goods> gains;
  TakeLevels(season, gains);
  if (gains.empty()) return EC_RewardsCannotBeRepeated;
  AddPairs(*reply.mutable_reward(), Grant(session, gains));
  for (auto& level : season.level_info()) ValueOf(*reply.mutable_level_info(), level.key()) = level.value();
  return 0;
}

template <class Row>
void Reward(const Role& role, const Row& row, std::vector<Goods>& gains) {
  for (auto& goods : DrawDrops(row.quest_reward(), role.info->role_job())) gains.push_back(goods);
  AddExperience(*role.passport, row.passport_exp());
}
// These claim a quest once. False when it isn't done, or claimed already.
bool ClaimDaily(const Role& role, Proto::DB::ActivityQuest& quest, std::vector<Goods>& gains) {
  auto* row = kDailyQuests.Find(quest.task_id());
  // A limit below 0 means no limit. Each claim asks for another quest_param1 of progress: with 3
  // as the step and 7 deeds done, two claims pass and the third would need 9.
  const bool isLeft = quest.receive_count_limit() < 0 || quest.receive_count() < quest.receive_count_limit();
  if (!row || !isLeft || quest.complete_count() < (quest.receive_count() + 1) * row->quest_param1()) return false;
  quest.set_receive_count(quest.receive_count() + 1);
  Reward(role, *row, gains);
  // The recommended quest pays a second time, with a new draw of drops and its experience again,
  // but uses up one claim.
  if (row->id() == role.passport->recommend_daily_quest()) Reward(role, *row, gains);  // "+"
  return true;
}
bool ClaimChallenge(const Role& role, Proto::DB::SeasonGroupQuest& group, std::vector<Goods>& gains) {
  auto* row = group.season_quest_size() > 0 ? kChallenges.Find(group.season_quest(0).task_id()) : nullptr;
  if (!row || group.season_quest(0).complete_count() < row->quest_param1()) return false;
  // The next quest moves to the front, so the loop in ClaimChallenges can claim it right away. The
  // row belongs to the table and stays valid after the quest is deleted.
  group.mutable_season_quest()->DeleteSubrange(0, 1);
  Reward(role, *row, gains);
  return true;
}
bool ClaimDailies(const Role& role, std::vector<Goods>& gains) {
  bool isClaimed = false;
  for (auto& quest : *role.passport->mutable_daily_quest())
    while (ClaimDaily(role, *quest.mutable_value(), gains)) isClaimed = true;
  return isClaimed;
}
bool ClaimChallenges(const Role& role, std::vector<Goods>& gains) {
  bool isClaimed = false;
  for (auto& group : *role.passport->mutable_challenge_quest())
    while (ClaimChallenge(role, *group.mutable_value(), gains)) isClaimed = true;
  return isClaimed;
}

// Needs a copy of the season taken before the claim, as the differences in experience and level
// are what the claim brought. AddExperience has booked the season's experience already, so here it
// is only reported, and left out when the week was full.
template <class Answer>
void Finish(Session& session, const ResPassportInfo& before, const std::vector<Goods>& gains, Answer& reply) {
  auto& season = *session.Role()->passport;
  AddPairs(*reply.mutable_reward(), Grant(session, gains));
  if (const int32 gained = season.week_receive_exp() - before.week_receive_exp(); gained > 0)
    AddPairs(*reply.mutable_reward(), {{kSeasonExperience, gained}});
  // Behind the reply: the client reckons it by the level that the hero had.
  const int32 experience = RoleExperience(*session.Role()->info, before.level(), season.level());
  // Captures the house and the role's id instead of the session, and looks the player up when it
  // runs, as the role may have stopped playing by then. The role is saved either way.
  session.house.Later(0, [house = &session.house, id = session.roleId, experience] {
    if (auto* player = house->Playing(id)) GrantExperience(*player, experience);
    house->roles.Save(id);
  });
  reply.set_level(season.level());
  reply.set_exp(season.exp());
  reply.set_week_receive_exp(season.week_receive_exp());
  reply.set_daily_receive_exp(season.daily_exp());
}

int32 ClaimQuest(Session& session, const ReqPassportOneTaskRewardGet& request, ResPassportOneTaskRewardGet& reply) {
  auto& season = SeasonOf(*session.Role());
  const ResPassportInfo before = season;
  std::vector<Goods> gains;
  bool isClaimed = false;
  if (request.quest_type() == QT_PassportDaily) {
    for (auto& quest : *season.mutable_daily_quest())
      if (quest.key() == request.quest_id()) {
        isClaimed = ClaimDaily(*session.Role(), *quest.mutable_value(), gains);
        *reply.mutable_daily_quest_info() = quest.value();
      }
  } else if (request.quest_type() == QT_PassportChallenge) {
    // Only the first quest of the named group can be claimed. The same request sent again doesn't
    // claim the one that moved up, because the id no longer matches.
    for (auto& group : *season.mutable_challenge_quest())
      if (group.key() == request.list_id() && group.value().season_quest_size() > 0 &&
          group.value().season_quest(0).task_id() == request.quest_id())
        isClaimed = ClaimChallenge(*session.Role(), *group.mutable_value(), gains);
  }
  if (!isClaimed) return EC_CHAPTERDAILYNotCompletingTheTask;
  reply.set_quest_type(request.quest_type());
  reply.set_quest_id(request.quest_id());
  reply.set_list_id(request.list_id());
  Finish(session, before, gains, reply);
  return 0;
}

int32 ClaimQuests(Session& session, ResPassportAllTaskRewardGet& reply) {
  auto& season = SeasonOf(*session.Role());
  const ResPassportInfo before = season;
  std::vector<Goods> gains;
  // Both run before the test. Joined by || in one condition, a claimed daily quest would keep the
  // challenges from being claimed.
  const bool dailies = ClaimDailies(*session.Role(), gains), challenges = ClaimChallenges(*session.Role(), gains);
  if (!dailies && !challenges) return EC_CHAPTERDAILYNotCompletingTheTask;
  for (auto& quest : season.daily_quest()) ValueOf(*reply.mutable_daily_quest(), quest.key()) = quest.value();
  for (auto& group : season.challenge_quest()) ValueOf(*reply.mutable_challenge_quest(), group.key()) = group.value();
  Finish(session, before, gains, reply);
  return 0;
}

bool OpenChest(const ResPassportInfo& season, PassportChestReward& chest, std::vector<Goods>& gains) {
  // The day's experience is compared, not spent: 250 opens the chests for 100 and 200.
  if (chest.is_receive() || season.daily_exp() < chest.receive_progress()) return false;
  chest.set_is_receive(true);
  for (auto& item : chest.reward()) gains.push_back({item.key(), item.value()});
  return true;
}
int32 ClaimChest(Session& session, const ReqPassportDailyChestRewardGet& request) {
  auto& season = SeasonOf(*session.Role());
  for (auto& chest : *season.mutable_daily_receive_chest_rewards()) {
    if (chest.receive_chest_id() != request.chest_id()) continue;
    if (chest.is_receive()) return EC_RewardsCannotBeRepeated;
    std::vector<Goods> gains;
    if (!OpenChest(season, chest, gains)) return EC_CHAPTERDAILYNotCompletingTheTask;
    Grant(session, gains);
    return 0;
  }
  return EC_InvalidParameter;
}

}  // namespace

void CountPassportDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third) {
  auto& season = SeasonOf(*session.Role());
  TrapPassportQuestInfo news;
  auto tell = [&](Proto::Com::QuestType kind, const std::vector<int32>& quests) {
    if (quests.empty()) return;
    auto& progress = *news.add_progress_info();
    progress.set_quest_type(kind);
    for (int32 quest : quests) {
      auto& entry = *progress.add_progress();
      entry.set_key(quest);
      entry.set_value(count);
    }
  };
  std::vector<int32> daily, challenges;
  for (auto& quest : *season.mutable_daily_quest())
    if (auto* row = kDailyQuests.Find(quest.key()); row && Fits(*row, type, second, third)) {
      // Not capped at quest_param1, since ClaimDaily can pay several times out of the surplus.
      quest.mutable_value()->set_complete_count(quest.value().complete_count() + count);
      daily.push_back(quest.key());
    }
  // Quests further back in a group count too, so one may be done before it reaches the front.
  for (auto& group : *season.mutable_challenge_quest())
    for (auto& quest : *group.mutable_value()->mutable_season_quest())
      if (auto* row = kChallenges.Find(quest.task_id()); row && Fits(*row, type, second, third)) {
        quest.set_complete_count(quest.complete_count() + count);
        challenges.push_back(quest.task_id());
      }
  tell(QT_PassportDaily, daily);
  tell(QT_PassportChallenge, challenges);
  if (news.progress_info_size() > 0) session.Send(CT_PassportActivity, CC_PassportQuestInfoTrap, news);
}

// What a season promises stays until its end. A challenge that is gone bars none behind it, and waits there.
void SettlePassport(Role& role) {
  for (auto& group : *role.passport->mutable_challenge_quest()) {
    auto& quests = *group.mutable_value()->mutable_season_quest();
    // With quests a, x, b and no row for x, the order becomes a, b, x. ClaimChallenge gives up on
    // a first quest without a row, so x must not stay ahead of b.
    std::stable_partition(quests.begin(), quests.end(), [](auto& quest) { return kChallenges.Find(quest.task_id()); });
  }
}

void LeavePassport(Role& role, Leftovers& left) {
  auto& season = *role.passport;
  if (role.passportDay == Today()) return;
  const int32 levelBefore = season.level();
  // The order matters: claimed quests add the experience that opens chests and raises levels, so
  // the chests come after them and TakeLevels last. Challenges and level rewards are taken only
  // when their week or season is over. The level was read first so that the hero's experience
  // covers each level gained here.
  ClaimDailies(role, left.goods);
  if (season.last_refresh_time() < BeginOfWeek()) ClaimChallenges(role, left.goods);
  for (auto& chest : *season.mutable_daily_receive_chest_rewards()) OpenChest(season, chest, left.goods);
  if (season.activity_id() < PassSeason()) TakeLevels(season, left.goods);
  left.experience += RoleExperience(*role.info, levelBefore, season.level());
}

std::vector<Replies> PassportReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_PassportActivity, CC_PassportInfoGetReq, TellPassport},
               {CT_PassportActivity, CC_PassportHighBuyReq, BuyEdition},
               {CT_PassportActivity, CC_PassportBuyExpReq, BuyLevels},
               {CT_PassportActivity, CC_PassportAllRewardsGetReq, ClaimLevels},
               {CT_PassportActivity, CC_PassportOneTaskRewardGetReq, ClaimQuest},
               {CT_PassportActivity, CC_PassportAllTaskRewardsGetReq, ClaimQuests},
               {CT_PassportActivity, CC_PassportGetDailyChestReq, ClaimChest},
           }}};
}

}  // namespace local
