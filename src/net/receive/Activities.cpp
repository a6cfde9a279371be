/*
 * Takes in what the server sends about activities, from login rewards and account binding to
 * special modes, the calendar and the seven days' quests. ActivityHandlers gives the table that
 * ties a message's type and code to its handler, in some rows with a second one for refusals.
 * Replies with a whole state replace what is kept, in a static member of the event page or in the
 * store; replies to a claim or purchase change single fields of it. The latter therefore have to
 * cope with a state that was never loaded. Red points and screens are told last, since they read
 * the kept state.
 */
#include <algorithm>

#include "account/ProxyUser.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_operation_activity.pb.h"
#include "cs/cs_pop_event_window.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "features/activities/events/EventPageAccountBind.h"
#include "features/activities/events/EventPageLoginTimeLimit.h"
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/city/MainCityScreen.h"
#include "features/items/ItemShowVo.h"
#include "lang/Text.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/send/Roles.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleSurveyQuestionRes(Shared<SurveyQuestionRes> reply) {
  Store()->HandleSurveyGet(reply);
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowSurveyQuest();
}

// ---- Rewards for logging in

// The day on which the last one was claimed is kept: the page goes with it.
bool IsEveryDayClaimed() {
  // The configured value is a list with ';' between the days, so its length is the number of days:
  // seven entries ask for seven claimed ids. Only the counts are compared. The page's info is used
  // without a test, so a caller has to set or check it first.
  const auto days = Split(DataManager::Instance()->GetGlobalValue(GlobalType::NewPlayerLoginReward, ""), ';').size();
  return EventPageNewPlayerLogin::info->get_reward_id_list_size() >= static_cast<int32>(days);
}
void NoteLastReward() {
  // The server's time is saved as text under the role's sign value, which HandleNewPlayerInfo
  // reads to learn whether a day has been noted.
  const std::string now = std::to_string(ProxyUser::Instance()->ServerTime());
  CClientSendMessage::SaveRoleSignStrValue(SignValueConst::NewPlayerLoginFinish, now);
}

void HandleNewPlayerInfo(Shared<ResActivityLoginNewPlayerInfo> reply) {
  EventPageNewPlayerLogin::info = reply;
  // The info must be in place before this, as IsEveryDayClaimed reads it. The time is noted only
  // while none is saved; otherwise each arrival of the info would move the finishing day forward.
  if (IsEveryDayClaimed() && Store()->GetSignStrValue(SignValueConst::NewPlayerLoginFinish).empty()) NoteLastReward();
  RedPointManager::Instance()->CheckNewPlayerLogin();
}
void HandleNewPlayerReward(Shared<ResActivityLogInNewPlayerReward> reply) {
  if (auto info = EventPageNewPlayerLogin::info) {
    // The claimed days are appended to the kept list, not put in its place, so IsEveryDayClaimed
    // below already counts them.
    info->mutable_get_reward_id_list()->MergeFrom(reply->day_id_list());
    if (IsEveryDayClaimed()) NoteLastReward();
  }
  RedPointManager::Instance()->CheckNewPlayerLogin();
}

void HandleTimeLimitInfo(Shared<ResActivityLoginTimeLimitInfo> reply) {
  EventPageLoginTimeLimit::info = reply;
  RedPointManager::Instance()->CheckLoginTimeLimit();
}
void HandleTimeLimitReward(Shared<ResActivityLoginTimeLimitReward> reply) {
  // Days count from 1 and the list from 0: day 3 is looked for at index 2 and marked only if the
  // entry there says 3 too. Days out of range or at another place are skipped.
  if (auto info = EventPageLoginTimeLimit::info)
    for (int32 day : reply->day_id_list())
      if (day > 0 && day <= info->reward_list_size() && info->reward_list(day - 1).day() == day)
        info->mutable_reward_list(day - 1)->set_is_get(true);
  RedPointManager::Instance()->CheckLoginTimeLimit();
}

// ---- Accounts outside of the game

void HandleBindInfo(Shared<ResActivityAccountBindInfo> reply) {
  // Has to be read before the assignment below. The red point is checked for the first info only;
  // later ones just refresh the page.
  const bool isFirst = !EventPageAccountBind::info;
  EventPageAccountBind::info = reply;
  if (isFirst) RedPointManager::Instance()->CheckAccountBind();
  Tell<UIMsg::Activity_AccountBindInfo>();
}

// Uses a repeated field of key and value entries as a map: an entry with this key is overwritten,
// and one is added when there is none, so repeated calls leave no duplicates.
template <class Entries, class Value>
void Put(Entries& entries, int32 key, const Value& value) {
  auto entry = std::ranges::find_if(entries, [&](auto& one) { return one.key() == key; });
  auto& kept = entry == entries.end() ? *entries.Add() : *entry;
  kept.set_key(key);
  kept.set_value(value);
}
// The account and the time of binding are filed under the same type, so that the page finds both
// by one key. The time is the server's clock on arrival, not a field of the reply.
void HandleBound(Shared<ResActivityAccountCheckCode> reply) {
  auto info = EventPageAccountBind::info;
  if (!info) return;
  Put(*info->mutable_bind_info(), reply->bind_type(), reply->bind_info());
  Put(*info->mutable_bind_date(), reply->bind_type(), ProxyUser::Instance()->ServerTime());
}
void TellNotBound(const CNetRecvMsg& msg) {  // the page says why
  // Success and refusal reach the page by the same message, so a refusal is dressed up as a reply:
  // "fail" stands for the account and the return code takes the place of the bind type. A listener
  // must look at bind_info before it takes bind_type for a type.
  auto refusal = MakeShared<ResActivityAccountCheckCode>();
  refusal->set_bind_info("fail");
  refusal->set_bind_type(msg.nRetCode);
  Tell<UIMsg::Activity_AccountBindResult>(refusal);
}

// Works for any reply with a result field; listeners get just true for 0 and false for other
// results.
template <class Reply>
void TellRewardGot(Shared<Reply> reply) {
  Tell<UIMsg::Event_RewardGot>(reply->result() == 0);
}

// ---- Modes that run as activities

void HandleTreasureInfo(Shared<TOSAGetInfoRes> reply) {
  Store()->HandleTOSAGetInfoRes(reply);
  // The text tells listeners how the request went: "0" here, MinusOne from TellNoTreasure.
  Tell<MsgConst::Msg_TOSAInfo>(std::string("0"));
}
// The message is sent after a refusal as well, so a screen that waits for Msg_TOSAInfo hears of
// both outcomes.
void TellNoTreasure(const CNetRecvMsg& msg) {
  CommonNetErrorTips(msg);
  Tell<MsgConst::Msg_TOSAInfo>(std::string(MinusOne));
}
void HandleTreasureKnockOut(Shared<TOSAKnockOutRes> reply) {
  Store()->HandleTOSAKnockOutRes(reply);
  // Acknowledged by its order id, and only after the store has taken the result.
  CClientSendMessage::SendOfflineImportantMsgACK(reply->order_id());
}
void HandleGreedBorder(Shared<LOLGetInfoRes> reply) {
  Store()->GreedBorderInfo = reply;
  Tell<MsgConst::Msg_GreedBorderGetInfo>();
}
void HandleGreedBorderTimes(Shared<LOLBuyEnterTimeRes> reply) {
  // The reply carries the new count itself, so it is set and not added. Without loaded info the
  // count is dropped, yet the screens are told and the message is acknowledged all the same.
  if (auto info = Store()->GreedBorderInfo) info->set_buy_enter_count(reply->buy_enter_count());
  Tell<MsgConst::Msg_GreedBorderGetInfo>();
  CClientSendMessage::SendOfflineImportantMsgACK(reply->order_id());
}

// ---- The calendar

void HandleActivityCalendarInfoRes(Shared<ResActivityCalendarInfo> reply) {
  Store()->activityCalendarInfo = reply;
  // The mark is on as long as the reward is unclaimed; HandleActivityCalendarRewardRes has to
  // change the kept info and this flag together.
  RedPointManager::Instance()->HaveActivityCalendarReward = !reply->is_get();
}

// The reply's content isn't needed: its arrival means that the reward is claimed.
void HandleActivityCalendarRewardRes(Shared<ResActivityCalendarReward>) {
  if (auto info = Store()->activityCalendarInfo) info->set_is_get(true);
  RedPointManager::Instance()->HaveActivityCalendarReward = false;
}

// Quests of the first days: their page has a mark in the menu.
template <auto Take, class Reply>
void IntoSevenDays(Shared<Reply> reply) {
  (Store().Get()->*Take)(reply);
  // Sent after the store's method has run, so the mark is worked out from the new state.
  Tell<UIMsg::RedPoint_Refresh>(RedPointType::EVENTSCREEN);
}
// For a refusal that shall show no tip; the table uses it for the seven days' state.
void Silently(const CNetRecvMsg&) {}

void HandleQuestProgressChangeTrap(Shared<TrapQuestProgressChange> trap) {
  constexpr int32 kSevenDays = 2;
  // The trap carries a type, and progress of another type must not get into the seven days'
  // quests.
  if (trap->type() != kSevenDays) return;
  // Progress goes in first, because the check for rewards and then the menu's mark depend on it.
  Store()->UpdateSevenDayQuestProgress(PartsOf(trap, trap->mutable_infolist()));
  Store()->CheckSevenDaysReward();
  Tell<UIMsg::RedPoint_Refresh>(RedPointType::EVENTSCREEN);
}

void HandleSevenDayReceiveRewardRes(Shared<OperationActivitySevenDayReceiveRewardRes> reply) {
  Store()->HandleOperationActivitySevenDayReceiveRewardRes(true, reply);
}
void HandleSevenDayBuyRes(Shared<OperationActivitySevenDayBuyRes> reply) {
  // The reply brings the total bought for that day, so it replaces the old number; a day the store
  // doesn't know is passed over.
  if (auto day = Store()->GetSevenDayInfo(reply->day_index())) day->set_buy_num(reply->buy_times());
  Store()->HandleOperationActivitySevenDayBuyRes(true);
}

// Works out what has just been claimed by comparing the new rewards with the kept ones, place by
// place. An entry counts if it is claimed now and wasn't before, which is why the kept list is
// replaced only after the loop. Amounts of the same item add up: 100 and 50 of one id are shown as
// 150.
void HandleCampRewards(Shared<ResCampConfrontGetReward> reply) {
  auto camps = Store()->VersionActivityInfoNew()->ConfrontInfo;
  if (!camps) return;
  Map<int32, int32> got;
  // The shorter list sets the limit, so neither is read past its end when their lengths differ.
  for (int32 i = 0; i < std::min(reply->rewards_size(), camps->rewards_size()); i++)
    if (reply->rewards(i).is_get() && !camps->rewards(i).is_get())
      for (auto& item : CommonUtil::GetItemShowVoListByRewardData(reply->rewards(i).rewards()))
        got[item.itemId] += item.itemNum;
  *camps->mutable_rewards() = reply->rewards();
  Tell<UIMsg::CampConfront>();
  Store()->GetRewardShow(got);
}

void HandleGetPopEventWindowInfoRes(Shared<GetPopEventWindowInfoRes> reply) { Store()->popEventInfo = reply; }

}  // namespace

std::span<const Handler> ActivityHandlers() {
  // Static, because the returned span only points to the rows and they must outlive the call.
  static constexpr Handler handlers[] = {
      {CT_Activity, CC_SurveyQuestionRes, Into<HandleSurveyQuestionRes>},
      {CT_Activity, CC_OfficialAccountCommunityRes, Into<&NetDataMgr::HandleOfficialAccountsGet>},
      {CT_Activity, CC_OfficialAccountRewardsRes, Into<TellRewardGot<OfficialAccountRewardsRes>>},
      {CT_Activity, CC_CommunityRewardsRes, Into<TellRewardGot<CommunityRewardsRes>>},
      {CT_Activity, CC_ActivityLoginNewPlayerInfoRes, Into<HandleNewPlayerInfo, UIMsg::Activity_NewPlayerLoginInfo>},
      {CT_Activity, CC_ActivityLogInNewPlayerRewardRes,
       Into<HandleNewPlayerReward, UIMsg::Activity_NewPlayerLoginReward>},
      {CT_Activity, CC_ActivityLoginTimeLimitInfoRes, Into<HandleTimeLimitInfo, UIMsg::Activity_LoginTimeLimitInfo>},
      {CT_Activity, CC_ActivityLoginTimeLimitRewardRes,
       Into<HandleTimeLimitReward, UIMsg::Activity_LoginTimeLimitReward>},
      {CT_Activity, CC_ActivityAccountBindInfoRes, Into<HandleBindInfo>},
      {CT_Activity, CC_ActivityAccountCheckCodeRes, Into<HandleBound, UIMsg::Activity_AccountBindResult>, TellNotBound},
      {CT_Activity, Cc_GetPvpPopWindowsRewardRes, Told<GetPvpPopWindowsRewardRes, UIMsg::PVP_PopRewardWindow>},
      {CT_Activity, CC_AcitvityInfoGetRes, Into<&NetDataMgr::HandleAcitvityInfoRes>},
      {CT_Activity, CC_TOSA_GetInfoRes, Into<HandleTreasureInfo>, TellNoTreasure},
      {CT_Activity, CC_TOSA_KnockOutRes, Into<HandleTreasureKnockOut>},
      {CT_Activity, CC_LOL_GetInfoRes, Into<HandleGreedBorder>},
      {CT_Activity, CC_LOL_BuyEnterTimeRes, Into<HandleGreedBorderTimes>},
      {CT_Activity, CC_ActivityOpenInfoGetRes, Into<&NetDataMgr::HandleActivityOpenInfoGetRes>},
      {CT_Activity, CC_ActivityPageWeightRes, Into<&NetDataMgr::HandleActivityPageWeightRes>},
      {CT_Activity, CC_ActivityScrollListRes, Told<ResActivityScrollList, UIMsg::Activity_ScrollList>},
      {CT_Activity, CC_ActivityCalendarInfoRes, Into<HandleActivityCalendarInfoRes, UIMsg::Activity_CalendarInfo>},
      {CT_Activity, CC_ActivityCalendarRewardRes,
       Into<HandleActivityCalendarRewardRes, UIMsg::Activity_CalendarReward>},
      {CT_Activity, CC_VersionActivityQuestInfoRes,
       Into<&VersionActivityManager::HandleVersionActivityQuestInfoRes, UIMsg::VersionActivityQuestInfo>},
      {CT_Activity, CC_VersionActivityQuestClaimRes,
       Into<&VersionActivityManager::HandleVersionActivityQuestClaimRes, UIMsg::VersionActivityQuestClaim>},
      {CT_Activity, CC_CampConfrontInfoRes, Into<&VersionActivityManager::HandleCampConfrontInfo>},
      {CT_Activity, CC_CampConfrontGetRewardRes, Into<HandleCampRewards>},
      {CT_Activity, CC_CampConfrontAttackCampRes, Into<&VersionActivityManager::HandleAttackCampInfo>},
      {CT_Invade, CC_InvadeScoreRes, Into<&NetDataMgr::HandleVersionAcitvityInvadeActivityRes>},
      {CT_Activity, CC_VersionActivityRes, Into<&NetDataMgr::HandleVersionAcitvityInfoRes>},
      {CT_Activity, CC_GetPopEventWindowInfoRes, Into<HandleGetPopEventWindowInfoRes>},
      {CT_Activity, CC_GuildGraceInfoRes, Into<&NetDataMgr::HandleGuildGraceInfoRes>},
      {CT_SevenDays, CC_QuestSevenStateRes, Into<IntoSevenDays<&NetDataMgr::HandleSevenDaysState, SevenDaysStateRes>>,
       Silently},
      {CT_SevenDays, CC_QuestSevenRewardGetRes,
       Into<IntoSevenDays<&NetDataMgr::HandleSevenDayRewardGet, SevenDayRewardGetRes>>},
      {CT_SevenDays, CC_QuestSevenChestRewardGetRes,
       Into<IntoSevenDays<&NetDataMgr::HandleSevenDayChestRewardGet, SevenDayChestRewardGetRes>>},
      {CT_SevenDays, CC_QuestProgressTrap, Into<HandleQuestProgressChangeTrap>},
      {CT_OperationActivity, CC_OperationActivitySevenDayDailyRes,
       Into<&NetDataMgr::HandleOperationActivitySevenDayDailyRes>},
      {CT_OperationActivity, CC_OperationActivitySevenDayReceiveRewardRes, Into<HandleSevenDayReceiveRewardRes>,
       CommonNetErrorTipsEx},
      {CT_OperationActivity, CC_OperationActivitySevenDayBuyRes, Into<HandleSevenDayBuyRes>, CommonNetErrorTipsEx},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
