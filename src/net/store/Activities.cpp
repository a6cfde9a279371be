/*
 * Keeps the store's state of activities: quests and chests of a role's first days, the calendar of
 * the day, redeem codes, activities with rewards and the seven-day party. Handlers mostly keep the
 * server's reply itself and hand out pointers into it that share its ownership, so a change
 * through such a pointer changes the stored state. They update the state first where a screen is
 * then refreshed from it. The flag for waiting seven-day rewards is derived, and follows a change
 * only when CheckSevenDaysReward runs.
 */
#include "com/com_activity.pb.h"
#include "com/com_business_activity.pb.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_business_activity.pb.h"
#include "cs/cs_operation_activity.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_seven_daylist.pb.h"
#include "engine/ui/Widgets.h"
#include "features/activities/ActivityCalendarScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/sevendays/SevenDayPartyScreen.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;

// ---- The first days of a role: quests give stars, stars open chests

static constexpr int32 kSevenDaysChests = 7;
// Both ends count: 0 and 10 are running, -1 and 11 are not. Day 0 is running but has nothing to
// claim yet, as CheckSevenDaysReward also asks for a day above 0.
static bool IsRunning(int32 days) { return days >= 0 && days <= 10; }

void NetDataMgr::HandleSevenDaysState(Shared<SevenDaysStateRes> reply) {
  // Has to equal the bit of the same name in Announcements.cpp, or the event screen would wait for
  // a page that has already been answered.
  constexpr uint8 kSevenDays = 2;
  LoadEventSet_Roll_Finish(kSevenDays);
  // LoadEventPage_Roll reads this point and, once it is set, counts the page as done without
  // asking the server again.
  if (!IsRunning(reply->days())) RedPointManager::Instance()->OtherRedPointState().AddPoint(0, OtherRedPoint::B02);
  SevenDaysState = reply;
  CheckSevenDaysReward();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_SevenDay, 0);
}

// Progress alone is not enough: with quest_param1 5 and day_num 3, a quest at 5 of 5 still can't
// be claimed on day 2. A quest without a table row can't be claimed either.
static bool CanClaim(const Proto::CS::QuestInfo& quest, int32 days) {
  auto row = DataManager::Instance()->GetSevenDaylistQuest(quest.questid());
  return row && !quest.isreceive() && quest.completecount() >= row->quest_param1() && row->day_num() <= days;
}
// Looks only at the first chest still closed. With chests {true, true, false} next is 2, and the
// stars needed come from the global value two after kStarsForFirstChest. If all are open, or the
// list is empty, next equals the size and the answer is false.
static bool CanOpenChest(const SevenDaysStateRes& state) {
  const auto next = std::ranges::find(state.chests(), false) - state.chests().begin();
  if (next >= std::min(state.chests_size(), kSevenDaysChests)) return false;
  return state.stars() >= Ex::ParseInt(DataManager::Instance()->GetGlobalValue(
                              GlobalType{kStarsForFirstChest + static_cast<int32>(next)}, ""));
}
// Run this after changing days, quests, stars or chests. Without a stored state the flag becomes
// false.
void NetDataMgr::CheckSevenDaysReward() {
  const auto state = SevenDaysState;
  haveSevenDaysRewardWaitRecive =
      state && state->days() > 0 && IsRunning(state->days()) &&
      (std::ranges::any_of(state->dailydata(), [&](auto& quest) { return CanClaim(quest, state->days()); }) ||
       CanOpenChest(*state));
}

// The result shares ownership with SevenDaysState and points into it, so writing through it edits
// the stored quest. It is null when there is no state yet or the quest isn't listed.
Shared<Proto::CS::QuestInfo> NetDataMgr::GetSevenDayQuestInfo(int32 quest) {
  if (SevenDaysState)
    for (auto& info : *SevenDaysState->mutable_dailydata())
      if (info.questid() == quest) return {SevenDaysState, &info};
  return nullptr;
}
// Writes progress only; haveSevenDaysRewardWaitRecive keeps its value until CheckSevenDaysReward
// runs next. Without a stored state the progress is dropped.
void NetDataMgr::UpdateSevenDayQuestProgress(const std::vector<Shared<QuestProgress>>& quests) {
  if (!SevenDaysState) return;
  for (auto& quest : quests) {
    auto info = GetSevenDayQuestInfo(quest->questid());
    // A quest that the state doesn't list yet is appended, so the first progress of a new quest
    // isn't lost.
    if (!info) info = {SevenDaysState, SevenDaysState->add_dailydata()};
    info->set_questid(quest->questid());
    // The progress is a total, not a step: 3 followed by 5 leaves 5.
    info->set_completecount(quest->progress());
  }
}

void NetDataMgr::HandleSevenDayRewardGet(Shared<SevenDayRewardGetRes> reply) {
  if (auto quest = GetSevenDayQuestInfo(reply->questid())) quest->set_isreceive(true);
  // hasstar is added to the stars held, so 4 stars and a hasstar of 1 make 5. This comes before
  // the check below because the new stars may be enough for the next chest.
  if (SevenDaysState) SevenDaysState->set_stars(SevenDaysState->stars() + reply->hasstar());
  CheckSevenDaysReward();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Quest_SevenQuest_Reward, 0, reply);
  SevenDayGetShow(PartsOf(reply, reply->mutable_rewardlist()));
}
void NetDataMgr::HandleSevenDayChestRewardGet(Shared<SevenDayChestRewardGetRes> reply) {
  // An id outside 0 to 6 leaves the state alone, though the reward is still shown. A list that is
  // too short is filled up with closed chests first: with 2 entries and chest 3, two are added so
  // that index 3 exists.
  if (const int32 chest = reply->id(); SevenDaysState && chest >= 0 && chest < kSevenDaysChests) {
    while (SevenDaysState->chests_size() <= chest) SevenDaysState->add_chests(false);
    SevenDaysState->set_chests(chest, true);
  }
  CheckSevenDaysReward();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Quest_SevenChest_Reward, 0, reply);
  SevenDayGetShow(PartsOf(reply, reply->mutable_rewardlist()));
}
void NetDataMgr::SevenDayGetShow(const std::vector<Shared<ItemInfoTemp>>& items) {
  Map<int32, int32> counts;
  // The same item may come in several entries; they are added up, so 5 and 3 of one id are shown
  // as 8.
  for (auto& item : items) counts[item->id()] += item->count();
  GetRewardShow(counts);
}
void NetDataMgr::GetRewardShow(const Map<int32, int32>& items) {
  // An empty reward opens no screen.
  if (!items.empty()) GetItemScreen::ShowGetItems(items);
}
void NetDataMgr::HandleItemChoiceGift(const std::string& reward) {
  Map<int32, int32> items;
  for (auto& [item, count] : Ex::PairsOf(reward)) items[item] += count;
  GetRewardShow(items);
}

// ---- Activities of the day

static const DailyActivity& TodayOf(const Shared<ResActivityCalendarInfo>& calendar) {
  // Without a calendar, or without an entry for today, the caller gets the default message with
  // empty lists and needs no null check. Otherwise the reference points into the calendar and is
  // good only while that is held.
  if (calendar)
    for (auto& day : calendar->info())
      if (day.key() == ActivityCalendarScreen::Today()) return day.value();
  return DailyActivity::default_instance();
}
template <class List, class Type>
static auto Find(const List& list, Type type) {  // null when the day has none
  auto found = std::ranges::find(list, type, [](auto& activity) { return activity.activity_type(); });
  return found == list.end() ? nullptr : &*found;
}
// Returns isOn unchanged, so that the callers can set the label and answer in one step. A ratio of
// 20 enters the text as "+20"; when off, the text isn't rewritten.
static bool ShowRatio(bool isOn, int32 ratio, Handle<Label> text) {
  Show(text, isOn);
  if (isOn) SetTxt(text, GetUIText("AddBuffFormat", {"+" + std::to_string(ratio)}));
  return isOn;
}

// Start and end both belong to the activity. The ratio is looked up even outside these hours, but
// ShowRatio then doesn't use it.
bool NetDataMgr::IsInActivityTime(Proto::Com::ActivityType type, Handle<Label> text) {
  const int32 now = ActivityCalendarScreen::Now();
  auto* activity = Find(TodayOf(activityCalendarInfo).activity_list(), type);
  return ShowRatio(activity && now >= activity->start_time() && now <= activity->end_time(), GetActiveRatio(type),
                   text);
}
// Activities of this kind have no hours: being listed for today is enough.
bool NetDataMgr::IsInActivityTime(Proto::Com::DailyActivityType type, Handle<Label> text) {
  auto* activity = Find(TodayOf(activityCalendarInfo).daily_activity_list(), type);
  return ShowRatio(activity, activity ? activity->buff_value() : 0, text);
}
// Ignores the hours, so it gives the ratio of an activity of today that hasn't begun or is already
// over. Ask IsInActivityTime whether it applies now.
int32 NetDataMgr::GetActiveRatio(Proto::Com::ActivityType type) {
  auto* activity = Find(TodayOf(activityCalendarInfo).activity_list(), type);
  return activity ? activity->buff_value() : 0;
}

void NetDataMgr::RegistRedeemCodeCallBack(Action<int32, std::string> callback) { redeemCallBack = std::move(callback); }
void NetDataMgr::HandleRedeemCodeRes(int32 code, const std::string& content) {
  // The callback is taken out before it is called, so it answers for one code only and may itself
  // register the next one.
  std::exchange(redeemCallBack, nullptr)(code, content);
}

// ---- Activities with a reward of their own

Shared<Proto::Com::BusinessActivityInfo> NetDataMgr::FindActivity(int32 activityId) {
  auto found = std::ranges::find_if(ActivityList, [&](auto& activity) { return activity->data_id() == activityId; });
  return found == ActivityList.end() ? nullptr : *found;
}
// Being listed is what counts; an activity already completed or rewarded is still found.
bool NetDataMgr::IsActivityInPending(int32 activityId) { return FindActivity(activityId) != nullptr; }
void NetDataMgr::UpdateActivityCompState(int32 activityId, bool complete) {
  if (auto activity = FindActivity(activityId)) activity->set_is_completed(complete);
}
void NetDataMgr::UpdateActivityGetState(int32 activityId, bool reward) {
  if (auto activity = FindActivity(activityId)) activity->set_is_reward(reward);
}
void NetDataMgr::HandleActivityGetRes(Shared<GetBusinessActivityRes> reply) {
  // Each entry shares ownership of the whole reply, which therefore lives as long as one of its
  // activities is held.
  for (auto& activity : *reply->mutable_business_activity_info()) ActivityList.push_back({reply, &activity});
}
void NetDataMgr::HandleActivityCommitResOK(Shared<BusinessActivityCommitRes> reply) {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_LoginRewardEcho, -1, reply->data_id());
  UpdateActivityCompState(reply->data_id(), true);
  UpdateActivityGetState(reply->data_id(), true);
}
void NetDataMgr::HandleActivityCommitResFail() {
  // The -1 at the end stands where a success sends the data_id; listeners tell the two cases apart
  // by it.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_LoginRewardEcho, -1, -1);
}

void NetDataMgr::HandleActivityOpenInfoGetRes(Shared<ResActivityOpenInfoGet> reply) {
  activityOpenInfoDic = MapOf(reply->open_info());
}
void NetDataMgr::HandleActivityPageWeightRes(Shared<Proto::CS::ResActivityPageWeight> reply) {
  activityPageWeightDic = MapOf(reply->weight_info());
}

// ---- The party of the first seven days

Shared<Proto::Com::SevenDayInfo> NetDataMgr::GetSevenDayInfo(int32 dayIndex) {
  // Points into ActivitySevenDay, as GetSevenDayQuestInfo does into its state. A newer reply
  // replaces the whole message, and pointers kept from before then edit the old one.
  if (ActivitySevenDay)
    for (auto& day : *ActivitySevenDay->mutable_day_info())
      if (day.day_index() == dayIndex) return {ActivitySevenDay, &day};
  return nullptr;
}
void NetDataMgr::HandleOperationActivitySevenDayDailyRes(Shared<OperationActivitySevenDayDailyRes> reply) {
  ActivitySevenDay = reply;
  if (auto party = GameUIRoots::Get<SevenDayPartyScreen>()) party->RefreshContent();
}
static void ShowParty(const char* tip) {
  Tip(tip);
  if (auto party = GameUIRoots::Get<SevenDayPartyScreen>()) party->RefreshContent();
}
void NetDataMgr::HandleOperationActivitySevenDayReceiveRewardRes(
    bool isSuccess, Shared<OperationActivitySevenDayReceiveRewardRes> reply) {
  // Leave before touching the reply, which is used only after a success.
  if (!isSuccess) return;
  // Marked here, without waiting for a new state from the server, so that the refresh in ShowParty
  // already finds the day as received.
  if (auto day = GetSevenDayInfo(reply->day_index())) day->set_is_received(true);
  ShowParty("PushTipReceiveSucc");
}
void NetDataMgr::HandleOperationActivitySevenDayBuyRes(bool isSuccess) {
  if (isSuccess) ShowParty("PushTipPurchaseSucc");
}
