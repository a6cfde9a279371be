#include "core/UIMsg.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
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

}  // namespace

std::span<const Handler> ActivityHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Activity, CC_SurveyQuestionRes, Into<HandleSurveyQuestionRes>},
      {CT_Activity, CC_OfficialAccountCommunityRes, Into<&NetDataMgr::HandleOfficialAccountsGet>},
      {CT_Activity, CC_ActivityPageWeightRes, Into<&NetDataMgr::HandleActivityPageWeightRes>},
      {CT_Activity, CC_ActivityScrollListRes, Told<ResActivityScrollList, UIMsg::Activity_ScrollList>},
      {CT_Activity, CC_ActivityCalendarInfoRes, Into<HandleActivityCalendarInfoRes, UIMsg::Activity_CalendarInfo>},
      {CT_Activity, CC_VersionActivityRes, Into<&NetDataMgr::HandleVersionAcitvityInfoRes>},
      {CT_Activity, CC_GuildGraceInfoRes, Into<&NetDataMgr::HandleGuildGraceInfoRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
