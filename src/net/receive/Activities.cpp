#include "core/UIMsg.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_operation_activity.pb.h"
#include "cs/cs_pop_event_window.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "features/activities/VersionActivityManager.h"
#include "features/city/MainCityScreen.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"
#include "ui/RedPointManager.h"

using namespace Proto::CS;

namespace CHandleRecveMsg {
namespace {

void HandleSurveyQuestionRes(Shared<SurveyQuestionRes> reply) {
  Store()->HandleSurveyGet(reply);
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->ShowSurveyQuest();
}

void HandleActivityCalendarInfoRes(Shared<ResActivityCalendarInfo> reply) {
  Store()->activityCalendarInfo = reply;
  RedPointManager::Instance()->HaveActivityCalendarReward = !reply->is_get();
}

void HandleActivityCalendarRewardRes(Shared<ResActivityCalendarReward>) {
  RedPointManager::Instance()->HaveActivityCalendarReward = false;
}

// Quests of the first days: their page has a mark in the menu.
template <auto Take, class Reply>
void IntoSevenDays(Shared<Reply> reply) {
  (Store().Get()->*Take)(reply);
  Tell<UIMsg::RedPoint_Refresh>(RedPointType::EVENTSCREEN);
}
void Silently(const CNetRecvMsg&) {}

void HandleQuestProgressChangeTrap(Shared<TrapQuestProgressChange> trap) {
  constexpr int32 kSevenDays = 2;
  if (trap->type() != kSevenDays) return;
  std::vector<Shared<QuestProgress>> quests;
  for (auto& quest : *trap->mutable_infolist()) quests.push_back({trap, &quest});
  Store()->UpdateSevenDayQuestProgress(quests);
  Store()->CheckSevenDaysReward();
  Tell<UIMsg::RedPoint_Refresh>(RedPointType::EVENTSCREEN);
}

void HandleSevenDayReceiveRewardRes(Shared<OperationActivitySevenDayReceiveRewardRes> reply) {
  Store()->HandleOperationActivitySevenDayReceiveRewardRes(true, reply);
}
void HandleSevenDayBuyRes(Shared<OperationActivitySevenDayBuyRes>) {
  Store()->HandleOperationActivitySevenDayBuyRes(true);
}

void HandleGetPopEventWindowInfoRes(Shared<GetPopEventWindowInfoRes> reply) { Store()->popEventInfo = reply; }

}  // namespace

std::span<const Handler> ActivityHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Activity, CC_SurveyQuestionRes, Into<HandleSurveyQuestionRes>},
      {CT_Activity, CC_OfficialAccountCommunityRes, Into<&NetDataMgr::HandleOfficialAccountsGet>},
      {CT_Activity, CC_ActivityPageWeightRes, Into<&NetDataMgr::HandleActivityPageWeightRes>},
      {CT_Activity, CC_ActivityScrollListRes, Told<ResActivityScrollList, UIMsg::Activity_ScrollList>},
      {CT_Activity, CC_ActivityCalendarInfoRes, Into<HandleActivityCalendarInfoRes, UIMsg::Activity_CalendarInfo>},
      {CT_Activity, CC_ActivityCalendarRewardRes,
       Into<HandleActivityCalendarRewardRes, UIMsg::Activity_CalendarReward>},
      {CT_Activity, CC_VersionActivityQuestInfoRes,
       Into<&VersionActivityManager::HandleVersionActivityQuestInfoRes, UIMsg::VersionActivityQuestInfo>},
      {CT_Activity, CC_VersionActivityQuestClaimRes,
       Into<&VersionActivityManager::HandleVersionActivityQuestClaimRes, UIMsg::VersionActivityQuestClaim,
            UIMsg::Refresh_Currency>},
      {CT_Activity, CC_CampConfrontInfoRes, Into<&VersionActivityManager::HandleCampConfrontInfo>},
      {CT_Invade, CC_InvadeScoreRes, Into<&NetDataMgr::HandleVersionAcitvityInvadeActivityRes>},
      {CT_Activity, CC_VersionActivityRes, Into<&NetDataMgr::HandleVersionAcitvityInfoRes>},
      {CT_Activity, CC_GetPopEventWindowInfoRes, Into<HandleGetPopEventWindowInfoRes, UIMsg::EventPopWindow>},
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
