/*
 * Answers requests about login rewards, the quests and chests of the first days, visits to outside
 * pages, the world tree and the first purchase. The state lives in the role's events, and most
 * handlers reach it through EventsOf, which first counts today's login, so even a plain question
 * can change the counters. Deeds arrive through CountEventDeed, which raises quest counts;
 * ClaimQuest turns finished quests into goods and stars, and the stars open chests. Claims are
 * checked before they are marked and granted. LeaveEvents later hands over what was earned but not
 * fetched before an event ended.
 */
#include "localserver/replies/Events.h"

#include <ctime>

#include "com/com_instance.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/TableEnums.h"
#include "data/data_seven_daylist.pb.h"
#include "data/data_worldtree_progress.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Activities.h"
#include "localserver/replies/Quests.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Events.h"
#include "localserver/rules/Leftovers.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::SevenDaylist> kQuests("seven_daylist");
const ServerTable<Data::WorldtreeProgress> kSteps("worldtree_progress");

// Counts a login once a day: the exchange stores today and compares what stood there before, so
// later calls on the same day return at once. logins therefore counts days with a visit, not
// connections. A firstDay of 0 means the role has not been here yet; it is set once and the
// festival and the first days are measured from it.
void CountLogin(Session& session, Events& events) {
  if (std::exchange(events.lastDay, Today()) == Today()) return;
  if (!events.firstDay) events.firstDay = Today();
  events.logins++;
  // lastDay is already stored here, so a call of EventsOf further down would not count the day
  // twice.
  CountEventDeed(session, QuestCompleteType::DailyLogin, 1, 0, 0);
}
// The way into the events for the handlers below. It has to come before firstDay or logins are
// read, since on a role's first visit both are still 0.
Events& EventsOf(Session& session) {
  auto& events = session.Role()->events;
  CountLogin(session, events);
  return events;
}

// Claims each day once, as far as the role has come.
template <class Request, class Reply, class RewardOf>
int32 ClaimDays(Session& session, std::vector<int32>& claimed, int32 days, const Request& request, Reply& reply,
                RewardOf rewardOf) {
  // All days of the request are checked before the first is granted, so one bad day leaves
  // everything as it was. With days = 3, a request for 1 and 4 fails and day 1 stays open.
  if (request.day_id_list().empty()) return EC_InvalidParameter;
  std::vector<int32> wanted;
  for (int32 day : request.day_id_list()) {
    if (day < 1 || day > days) return EC_InvalidParameter;
    // wanted is searched too, because a day named twice in one request is not yet in claimed.
    if (Has(claimed, day) || Has(wanted, day)) return EC_RoleAlreadyReceivedReward;
    wanted.push_back(day);
  }
  for (int32 day : wanted) {
    claimed.push_back(day);
    reply.add_day_id_list(day);
    // The reply lists what Grant returns, not what rewardOf asked for.
    for (auto& [id, count] : Grant(session, rewardOf(day))) {
      auto& reward = *reply.add_reward_list();
      reward.set_item_id(id);
      reward.set_item_num(count);
    }
  }
  return 0;
}

// ---- A new player's first logins

std::vector<std::string> WelcomeGroups() { return Split(GlobalValue(GlobalType::NewPlayerLoginReward), ';'); }
// Sends the count of login days and the days already claimed; the client gets no list of what is
// still open.
int32 TellWelcome(Session& session, ResActivityLoginNewPlayerInfo& reply) {
  auto& events = EventsOf(session);
  reply.set_daily_login_count(events.logins);
  reply.mutable_get_reward_id_list()->Assign(events.welcome.begin(), events.welcome.end());
  return 0;
}
// The global value holds one drop group for each day, separated by semicolons. The smaller of
// logins and the number of groups is the last day that may be claimed, which also keeps groups[day
// - 1] inside the list: with 5 logins and 7 groups, days 1 to 5 are open.
int32 ClaimWelcome(Session& session, const ReqActivityLogInNewPlayerReward& request,
                   ResActivityLogInNewPlayerReward& reply) {
  auto& events = EventsOf(session);
  const auto groups = WelcomeGroups();
  return ClaimDays(session, events.welcome, std::min(events.logins, static_cast<int32>(groups.size())), request, reply,
                   [&](int32 day) {
                     return DrawDrops(Ex::ParseInt(groups[static_cast<size_t>(day - 1)]),
                                      session.Role()->info->role_job());
                   });
}

// ---- A festival of two weeks, from the role's first day on

constexpr int32 kFestival = 7, kFestivalDays = 14;
// The place in the array is the login day less one. There are seven rewards for fourteen days, so
// a role can miss seven days and still earn them all.
constexpr Goods kFestivalRewards[] = {{kGold, 3000},   {kSpiritIron, 20}, {kDiamonds, 50}, {kWhetstone, 5},
                                      {kLowTicket, 2}, {kGold, 8000},     {kHighTicket, 2}};

// The end is the first moment after the festival. With a firstDay of 100 that is the beginning of
// day 114, the same day from which ClaimFestival refuses.
int32 TellFestival(Session& session, ResActivityLoginTimeLimitInfo& reply) {
  auto& events = EventsOf(session);
  const int64 start = BeginOfDay(events.firstDay);
  reply.set_activity_id(kFestival);
  reply.set_daily_login_count(events.logins);
  reply.set_start_date(static_cast<uint64>(start));
  reply.set_end_date(static_cast<uint64>(start + kFestivalDays * kDay));
  reply.set_title("EventLoginTimeLimit");
  reply.set_rule_des("EventFestivalRule");
  for (int32 day = 1; auto& [id, count] : kFestivalRewards) {
    auto& entry = *reply.add_reward_list();
    entry.set_day(day);
    // day is raised here, after set_day has used it; the two lines can't change places.
    entry.set_is_get(Has(events.festival, day++));
    auto& reward = *entry.add_rewards();
    reward.set_key(id);
    reward.set_value(count);
  }
  return 0;
}
// Besides the end of the festival, the login count limits what can be claimed: on the tenth day a
// role with 4 logins gets no further than reward 4. EventsOf must run first, as a firstDay of 0
// would make the festival look long over.
int32 ClaimFestival(Session& session, const ReqActivityLoginTimeLimitReward& request,
                    ResActivityLoginTimeLimitReward& reply) {
  auto& events = EventsOf(session);
  if (request.activity_id() != kFestival || Today() >= events.firstDay + kFestivalDays) return EC_ActiveRewardExpired;
  reply.set_activity_id(kFestival);
  return ClaimDays(session, events.festival, std::min(events.logins, static_cast<int32>(std::size(kFestivalRewards))),
                   request, reply,
                   [](int32 day) { return std::vector<Goods>{kFestivalRewards[static_cast<size_t>(day - 1)]}; });
}

// ---- The first days, with quests whose stars open chests

constexpr int32 kChests = 7, kLastDay = 10;
// Written as item and count. The same text goes to the client in TellFirstDays and through
// ReadGoods in OpenChest, so what is shown and what is given stay alike.
constexpr const char* kChestRewards[kChests] = {"1001,5000", "2001,20", "1133,3",  "1000,100",
                                                "2003,10",   "1134,3",  "140010,1"};

// The first day itself is day 1: with a firstDay of 100, day 102 gives 3.
int32 EventDay(const Events& events) { return Today() - events.firstDay + 1; }
// Adds an entry with no progress when the quest has none yet, so looking up a state can lengthen
// the list. Callers here are done with one reference before they ask for the next quest.
Events::Quest& StateOf(Events& events, int32 quest) {
  auto state = std::ranges::find(events.quests, quest, &Events::Quest::id);
  return state == events.quests.end() ? events.quests.emplace_back(Events::Quest{quest}) : *state;
}

// Chests are sent in order from 0, with a reward text for each. Quests appear once they have an
// entry, that is, after a fitting deed or an attempt to claim them.
int32 TellFirstDays(Session& session, SevenDaysStateRes& reply) {
  auto& events = EventsOf(session);
  reply.set_days(EventDay(events));
  reply.set_stars(events.stars);
  for (int32 i = 0; i < kChests; i++) {
    reply.add_chests(Has(events.chests, i));
    reply.add_chestreward(kChestRewards[i]);
  }
  for (auto& [id, count, isReceived] : events.quests) {
    auto& quest = *reply.add_dailydata();
    quest.set_questid(id);
    quest.set_completecount(count);
    quest.set_isreceive(isReceived);
  }
  return 0;
}

// A template because the quest reply and the chest reply are different types with the same reward
// list.
template <class Reply>
void Give(Session& session, const std::vector<Goods>& goods, Reply& reply) {
  for (auto& [id, count] : Grant(session, goods)) {
    auto& item = *reply.add_rewardlist();
    item.set_id(id);
    item.set_count(count);
    item.set_isequip(IsEquipment(id));
  }
}

// A quest opens on its day_num and can be claimed until day 10 is over. On day 3, a quest of day 4
// is refused even when its count is full, since CountEventDeed counts without looking at the day.
int32 ClaimQuest(Session& session, const SevenDayRewardGetReq& request, SevenDayRewardGetRes& reply) {
  auto& events = EventsOf(session);
  auto* row = kQuests.Find(request.questid());
  if (!row || row->day_num() > EventDay(events) || EventDay(events) > kLastDay) return EC_InvalidParameter;
  auto& state = StateOf(events, row->id());
  if (state.count < row->quest_param1()) return EC_ActiveNotEnough;
  // Marked before anything is given. This must stay behind the check of the count, or an
  // unfinished quest would be marked as received.
  if (std::exchange(state.isReceived, true)) return EC_RoleAlreadyReceivedReward;
  events.stars += row->activity_reward();
  reply.set_questid(row->id());
  reply.set_hasstar(row->activity_reward());
  Give(session, DrawDrops(row->quest_reward(), session.Role()->info->role_job()), reply);
  return 0;
}

// Chests are numbered from 0. The stars needed stand in consecutive global values, one for each
// chest, beginning at kStarsForFirstChest. Opening a chest takes no stars away, so one total
// counts towards every chest.
int32 OpenChest(Session& session, const SevenDayChestRewardGetReq& request, SevenDayChestRewardGetRes& reply) {
  auto& events = EventsOf(session);
  const int32 chest = request.id();
  if (chest < 0 || chest >= kChests || EventDay(events) > kLastDay) return EC_InvalidParameter;
  if (events.stars < Ex::ParseInt(GlobalValue(kStarsForFirstChest + chest))) return EC_ActiveNotEnough;
  if (Has(events.chests, chest)) return EC_RoleAlreadyReceivedReward;
  events.chests.push_back(chest);
  reply.set_id(chest);
  Give(session, ReadGoods(kChestRewards[chest]), reply);
  return 0;
}

// ---- Places of players outside of the game

constexpr const char *kJoinReward = "1000,30;1001,2000", *kFollowReward = "1000,30";
// These ids are sent by TellPlaces and come back in the reward requests, where each handler
// accepts its own id alone.
enum : int32 { kAccount = 1, kCommunity };

// The pages are served by this machine itself, on the web port of the session's house.
int32 TellPlaces(Session& session, OfficialAccountCommunityRes& reply) {
  auto& events = EventsOf(session);
  auto fill = [&](auto& place, int32 id, const char* items, const char* page, bool isFinished) {
    place.set_id(id);
    place.set_items(items);
    place.set_jump_url("http://127.0.0.1:" + std::to_string(session.house.webPort) + "/" + page);
    place.set_finished(isFinished);
  };
  fill(*reply.mutable_official_account(), kAccount, kFollowReward, "news", events.hasFollowed);
  fill(*reply.mutable_community(), kCommunity, kJoinReward, "community", events.hasJoined);
  return 0;
}
// isDone refers to the flag in the role's events, so the exchange both tests and sets it. A second
// request finds it set and gets an error instead of goods.
int32 RewardVisit(Session& session, bool& isDone, const char* reward) {
  if (std::exchange(isDone, true)) return EC_RoleAlreadyReceivedReward;
  Grant(session, ReadGoods(reward));
  return 0;
}
int32 RewardFollowing(Session& session, const OfficialAccountRewardsReq& request, OfficialAccountRewardsRes&) {
  return request.id() == kAccount ? RewardVisit(session, EventsOf(session).hasFollowed, kFollowReward)
                                  : EC_InvalidParameter;
}
int32 RewardJoining(Session& session, const CommunityRewardsReq& request, CommunityRewardsRes&) {
  return request.id() == kCommunity ? RewardVisit(session, EventsOf(session).hasJoined, kJoinReward)
                                    : EC_InvalidParameter;
}

// ---- The world tree: a step for the last level of each part of the story

bool HasReached(const Role& role, const Data::WorldtreeProgress& step) {
  // Difficulties count from 1 in the table and from 0 in chapters. A 0 in the table becomes -1
  // and, as size_t, a huge number, which the next line refuses.
  const auto difficulty = static_cast<size_t>(step.chapter_last_difficult() - 1);
  if (difficulty >= role.chapters.size()) return false;
  for (auto& chapter : role.chapters[difficulty]->info())
    for (auto& level : chapter.instance_list())
      if (level.instance_id() == step.chapter_last_level() && level.pass_star() > 0) return true;
  return false;
}

// Steps not reached are left out. A value of 1 means reached but not unlocked, 2 means unlocked.
// The login isn't counted here, as the role's events are read directly.
int32 TellTree(Session& session, GetTreeProgressInfoRes& reply) {
  for (auto& row : kSteps.Rows()) {
    if (!HasReached(*session.Role(), row)) continue;
    auto& step = *reply.add_tree_progress_info();
    step.set_key(row.id());
    step.set_value(Has(session.Role()->events.treeSteps, row.id()) ? 2 : 1);
  }
  return 0;
}
// The step is noted before the goods are granted, so a repeated request is refused.
int32 UnlockStep(Session& session, const UnlockTreeProgressReq& request, UnlockTreeProgressRes& reply) {
  auto& steps = session.Role()->events.treeSteps;
  auto* row = kSteps.Find(request.progress_id());
  if (!row || !HasReached(*session.Role(), *row)) return EC_InvalidParameter;
  if (Has(steps, row->id())) return EC_RoleAlreadyReceivedReward;
  steps.push_back(row->id());
  const auto parts = Split(row->reward_item(), ',');
  // Step 203 is the third place of world 2: 10161 + 6 + 3 - 2 = 10168. Step 201 is the first of
  // its world and gives 0, which makes the second goods below 0 of item 0.
  const int32 gem = GemOf(row->id());
  const auto got = Grant(session, {{Ex::ParseInt(parts.front()), Ex::ParseInt(parts.back())}, {gem, gem ? 1 : 0}});
  reply.set_state(1);
  auto& entry = *reply.add_gift();
  // The reply names the first goods alone; the gem, if there is one, isn't in it.
  entry.set_key(got[0].id);
  entry.set_value(got[0].count);
  return 0;
}

// ---- After the first purchase

constexpr const char* kChargeRewards[] = {"1000,100;1001,10000", "1133,5;2001,30", "1134,5"};

// chargeTime is empty until NoteCharge has seen a purchase. The three rewards are listed either
// way.
int32 TellCharge(Session& session, ChargeRewardCheckRes& reply) {
  auto& events = EventsOf(session);
  reply.set_chargetime(events.chargeTime);
  for (int32 day = 1; auto* reward : kChargeRewards) {
    reply.add_reward(reward);
    auto& info = *reply.add_dayinfos();
    info.set_dayid(day);
    info.set_claim(Has(events.chargeDays, day++));
  }
  return 0;
}
// Day 1 can be claimed on the day of the purchase, day 2 one day later and day 3 two days later.
// The days needn't be claimed in order or on time.
int32 ClaimCharge(Session& session, const ChargeRewardClaimReq& request, ChargeRewardClaimRes& reply) {
  auto& events = EventsOf(session);
  const int32 day = request.dayid();
  auto charged = DateTime::Parse(events.chargeTime);
  if (!charged || day < 1 || day > static_cast<int32>(std::size(kChargeRewards))) return EC_InvalidParameter;
  // Ticks since 1970 are cut down to seconds and then to whole days, to be compared with Today().
  const auto chargeDay = static_cast<int32>((*charged - DateTime(1970, 1, 1)) / DateTime::kTicksPerSecond / kDay);
  if (Today() - chargeDay < day - 1) return EC_ActiveNotEnough;
  if (Has(events.chargeDays, day)) return EC_RoleAlreadyReceivedReward;
  events.chargeDays.push_back(day);
  reply.set_dayid(day);
  for (auto& [id, count] : Grant(session, ReadGoods(kChargeRewards[day - 1]))) {
    auto& reward = *reply.add_reward();
    reward.set_key(id);
    reward.set_value(count);
  }
  return 0;
}

// Codes come from a service that this machine doesn't have.
int32 RefuseCode(Session&, const ReqActivityAccountCheckCode&) { return EC_InvalidParameter; }

}  // namespace

// Keeps the time of the first purchase; later ones return early, so the days of ClaimCharge don't
// start again. The client is told at once, without having asked.
void NoteCharge(Session& session) {
  auto& time = session.Role()->events.chargeTime;
  if (!time.empty()) return;
  time = DateHere();
  ChargeRewardCheckRes news;
  TellCharge(session, news);
  session.Send(CT_Shop, CC_ShopChargeRewardCheckRes, news);
}

// Adds count to each quest whose row fits the deed, so callers pass what was added and not a
// total. Counts go on past the goal and after the reward. The changes go out in one message, or
// none when no quest fits, and the deed is passed on to CountVersionDeed in either case.
void CountEventDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third) {
  constexpr int32 kOfSevenDays = 2;
  TrapQuestProgressChange news;
  news.set_type(kOfSevenDays);
  for (auto& row : kQuests.Rows()) {
    if (!Fits(row, type, second, third)) continue;
    auto& state = StateOf(session.Role()->events, row.id());
    state.count += count;
    auto& quest = *news.add_infolist();
    quest.set_questid(row.id());
    quest.set_progress(state.count);
  }
  if (news.infolist_size()) session.Send(CT_SevenDays, CC_QuestProgressTrap, news);
  CountVersionDeed(session, type, count, second, third);
}

// Rewards of events that have ended since the role was here.
void LeaveEvents(Role& role, Leftovers& left) {
  auto& events = role.events;
  // True when the event ended between left.lastDay and today. With a firstDay of 100 and 14 days
  // the end is 114: last here on 112 and back on 115 is true, last here on 115 is false. The
  // festival depends on this for being paid out once, since its days aren't marked below.
  auto isOver = [&](int32 days) {
    const int32 end = events.firstDay + days;
    return events.firstDay && left.lastDay < end && Today() >= end;
  };
  if (isOver(kFestivalDays))
    for (int32 day = 1; day <= std::min(events.logins, static_cast<int32>(std::size(kFestivalRewards))); day++)
      if (!Has(events.festival, day)) left.Add({kFestivalRewards[day - 1]});
  if (!isOver(kLastDay)) return;
  // Quests come before chests, because their stars may be what a chest still needs.
  for (auto& [id, count, isReceived] : events.quests) {
    auto* row = kQuests.Find(id);
    // The exchange stands last so that it runs for finished quests alone; further left it would
    // mark unfinished ones too.
    if (!row || count < row->quest_param1() || std::exchange(isReceived, true)) continue;
    events.stars += row->activity_reward();
    left.Add(DrawDrops(row->quest_reward(), role.info->role_job()));
  }
  for (int32 chest = 0; chest < kChests; chest++) {
    if (events.stars < Ex::ParseInt(GlobalValue(kStarsForFirstChest + chest)) || Has(events.chests, chest)) continue;
    events.chests.push_back(chest);
    left.Add(ReadGoods(kChestRewards[chest]));
  }
}

// Ties each request to its handler. The handlers use session.Role() without testing it, so they
// belong under Stage::Role.
std::vector<Replies> EventReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Activity, CC_ActivityLoginNewPlayerInfoReq, TellWelcome},
               {CT_Activity, CC_ActivityLogInNewPlayerRewardReq, ClaimWelcome},
               {CT_Activity, CC_ActivityLoginTimeLimitInfoReq, TellFestival},
               {CT_Activity, CC_ActivityLoginTimeLimitRewardReq, ClaimFestival},
               {CT_Activity, CC_ActivityAccountBindInfoReq, kDone},
               {CT_Activity, CC_ActivityAccountCheckCodeReq, RefuseCode},
               {CT_Activity, CC_OfficialAccountCommunityReq, TellPlaces},
               {CT_Activity, CC_OfficialAccountRewardsReq, RewardFollowing},
               {CT_Activity, CC_CommunityRewardsReq, RewardJoining},
               {CT_SevenDays, CC_QuestSevenStateReq, TellFirstDays},
               {CT_SevenDays, CC_QuestSevenRewardGetReq, ClaimQuest},
               {CT_SevenDays, CC_QuestSevenChestRewardGetReq, OpenChest},
               {CT_AreaUnlock, C_WorldTreeProgressInfoReq, TellTree},
               {CT_AreaUnlock, C_UnlockWorldTreeProgressReq, UnlockStep},
               {CT_Shop, CC_ShopChargeRewardCheckReq, TellCharge},
               {CT_Shop, CC_ShopChargeRewardClaimReq, ClaimCharge},
           }}};
}

}  // namespace local
