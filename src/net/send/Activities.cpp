/*
 * Builds the requests for activities, events and their rewards and hands each to Ask with a
 * category, a command code, a message and often a way of waiting. Most that fetch information
 * choose that way themselves, while most that claim or spend something leave it to Ask's default.
 * No function returns anything; a caller who wants to hear of the result passes a callback where
 * one is taken. Nothing is kept between calls, and ids, days and amounts go out as given, without
 * a check here.
 */
#include "net/send/Activities.h"

#include "account/ProxyUser.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_operation_activity.pb.h"
#include "cs/cs_pop_event_window.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"

namespace CClientSendMessage {

using namespace Proto::CS;

// Goes out under many different command codes. That works because a protobuf message with nothing
// set serializes to no bytes, so the code alone says what is asked. It is const and shared: a
// request that gains a field needs a message of its own.
static const VersionActivityReq kNothing;  // most of these ask without a word

// Request can't be deduced from the number, so each call names it. It fits only messages whose
// field is called id; those with day_index or questid are filled by hand.
template <class Request>
static Request WithId(int32 id) {
  Request request;
  request.set_id(id);
  return request;
}

void SendActivityPageWeightReq() { Ask(CT_Activity, CC_ActivityPageWeightReq, kNothing, Quietly()); }
void SendActivityLoginNewPlayerInfoReq() { Ask(CT_Activity, CC_ActivityLoginNewPlayerInfoReq, kNothing, Quietly()); }
void SendActivityOpenInfoGetReq() { Ask(CT_Activity, CC_ActivityOpenInfoGetReq, kNothing, Quietly()); }
void SendActivityLoginNewPlayerRewardReq(const std::vector<int32>& days) {
  ReqActivityLogInNewPlayerReward request;
  request.mutable_day_id_list()->Assign(days.begin(), days.end());
  Ask(CT_Activity, CC_ActivityLogInNewPlayerRewardReq, request);
}
void SendActivityLoginTimeLimitInfoReq() { Ask(CT_Activity, CC_ActivityLoginTimeLimitInfoReq, kNothing, Quietly()); }
// All days go in one request, in the caller's order and with any duplicates: activity 12 with days
// 1 and 3 is one message, not two. An empty vector still sends a request, with an empty list.
void SendActivityLoginTimeLimitRewardReq(int32 activityId, const std::vector<int32>& days) {
  ReqActivityLoginTimeLimitReward request;
  request.set_activity_id(activityId);
  request.mutable_day_id_list()->Assign(days.begin(), days.end());
  Ask(CT_Activity, CC_ActivityLoginTimeLimitRewardReq, request);
}
void SendActivityAccountBindInfoReq() { Ask(CT_Activity, CC_ActivityAccountBindInfoReq, kNothing, ReadingQuietly()); }
void SendActivityAccountCheckCodeReq(int32 bindType, const std::string& account, const std::string& code) {
  auto user = ProxyUser::Instance();
  ReqActivityAccountCheckCode request;
  request.set_bind_type(bindType);
  request.set_bind_info(account);
  request.set_bind_code(code);
  // True only if the login runs through the SDK and its type is "phone". The && also keeps user
  // from being looked into without an SDK login.
  request.set_is_qev(ProxyUser::UseSDKLogin() && user->ThirdLoginType == "phone");
  Ask(CT_Activity, CC_ActivityAccountCheckCodeReq, request);
}
// The callback decides how the request waits: Reading with one, Quietly without. Testing granted
// and moving it in one expression is fine, since the object before the dot is evaluated before the
// arguments of IfGranted.
void SendActivityCalendarInfoReq(Action<> granted) {
  Ask(CT_Activity, CC_ActivityCalendarInfoReq, kNothing,
      (granted ? Reading() : Quietly()).IfGranted(std::move(granted)));
}
void SendActivityScrollListReq() { Ask(CT_Activity, CC_ActivityScrollListReq, kNothing, ReadingQuietly()); }
void SendSurveyGetReq() { Ask(CT_Activity, CC_SurveyQuestionReq, SurveyQuestionReq(), Reading()); }
void SendOfficialAccountCommunityGetReq() {
  Ask(CT_Activity, CC_OfficialAccountCommunityReq, OfficialAccountCommunityReq(), Reading());
}
// Unlike the other reward requests here, this one is sent Quietly instead of with Ask's default.
void SendActivitySurveyQuestionaireRewardReq(int32 survey) {
  Ask(CT_Activity, CC_ActivitySurveyQuestionaireRewardReq, WithId<ReqActivitySurveyQuestionareReward>(survey),
      Quietly());
}
void SendOfficialAccountRewardsGetReq(int32 id) {
  Ask(CT_Activity, CC_OfficialAccountRewardsReq, WithId<OfficialAccountRewardsReq>(id));
}
void SendCommunityRewardsReqGetReq(int32 id) {
  Ask(CT_Activity, CC_CommunityRewardsReq, WithId<CommunityRewardsReq>(id));
}
// Waits as Reading whether or not there is a callback, and hands an empty one on as it is.
void SendGetSevenDayInfoReq(Action<> granted) {
  Ask(CT_OperationActivity, CC_OperationActivitySevenDayDailyReq, kNothing, Reading().IfGranted(std::move(granted)));
}
// The day isn't shifted here, so the caller has to count days as the server does.
void SendGetSevenDayReceiveRewardReq(int32 day) {
  OperationActivitySevenDayReceiveRewardReq request;
  request.set_day_index(day);
  Ask(CT_OperationActivity, CC_OperationActivitySevenDayReceiveRewardReq, request);
}
// Carries the same day_index as the request for the reward; message type and command code make the
// difference. The two are paired by hand, and as kNothing goes with many codes, the compiler can't
// be counted on to notice a wrong pair.
void SendGetSevenDayBuyRushPurcheReq(int32 day) {
  OperationActivitySevenDayBuyReq request;
  request.set_day_index(day);
  Ask(CT_OperationActivity, CC_OperationActivitySevenDayBuyReq, request);
}
// The quests of the seven days go under a category of their own, CT_SevenDays, while the daily
// rewards above use CT_OperationActivity. Category and code have to be changed together.
void SendSevenDaysStateReq() { Ask(CT_SevenDays, CC_QuestSevenStateReq, SevenDaysStateReq(), Reading()); }
void SendSevenDayRewardGetReq(int32 questID) {
  SevenDayRewardGetReq request;
  request.set_questid(questID);
  Ask(CT_SevenDays, CC_QuestSevenRewardGetReq, request);
}
void SendSevenDayChestRewardGetReq(int32 chest) {
  Ask(CT_SevenDays, CC_QuestSevenChestRewardGetReq, WithId<SevenDayChestRewardGetReq>(chest));
}
// Here isAwaited picks the way of waiting, not the callback as for the calendar: granted is
// attached in both cases.
void SendVersionActivityReq(Action<> granted, bool isAwaited) {
  Ask(CT_Activity, CC_VersionActivityReq, VersionActivityReq(),
      (isAwaited ? Reading() : ReadingQuietly()).IfGranted(std::move(granted)));
}
void SendActivityCalendarRewardReq() { Ask(CT_Activity, CC_ActivityCalendarRewardReq, kNothing); }
void SendInvadeTotalReq() { Ask(CT_Invade, CC_InvadeScoreReq, InvadeScoreReq(), ReadingQuietly()); }
void SendVersionActivityQuestInfoReq() {
  Ask(CT_Activity, CC_VersionActivityQuestInfoReq, ReqVersionActivityQuestInfo(), Reading());
}
void SendVersionActivityQuestClaimReq(int32 quest) {
  Ask(CT_Activity, CC_VersionActivityQuestClaimReq, WithId<ReqVersionActivityQuestClaim>(quest));
}
// The callback takes a bool, where the granted ones take nothing, so it goes in through Outcome
// and not through IfGranted.
void SendGetPopEventWindowInfoReq(Action<bool> told) {
  Ask(CT_Activity, CC_GetPopEventWindowInfoReq, GetPopEventWindowInfoReq(),
      OnlyWait().Hidden().Outcome(std::move(told)));
}
void SendGetPvpPopWindowsRewardReq() { Ask(CT_Activity, Cc_GetPvpPopWindowsRewardReq, kNothing); }
// Chooses its way of waiting by the callback, as SendActivityCalendarInfoReq does.
void SendCampConfrontInfoReq(Action<> granted) {
  Ask(CT_Activity, CC_CampConfrontInfoReq, ReqCampConfrontInfo(),
      (granted ? Reading() : Quietly()).IfGranted(std::move(granted)));
}
void SendCampConfrontGetRewardReq() { Ask(CT_Activity, CC_CampConfrontGetRewardReq, kNothing); }
// Three plain numbers in a row, so swapped ones compile. Camp 2, item 501 and count 3 become
// camp_id 2, attack_item_id 501 and cost_item_num 3.
void SendCampConfrontAttackCampReq(int32 camp, int32 costItem, int32 costCount) {
  ReqCampConfrontAttackCamp request;
  request.set_camp_id(camp);
  request.set_attack_item_id(costItem);
  request.set_cost_item_num(costCount);
  Ask(CT_Activity, CC_CampConfrontAttackCampReq, request);
}
void SendGuildGraceInfoReq() { Ask(CT_Activity, CC_GuildGraceInfoReq, GuildGraceInfoReq(), Quietly()); }

// ---- Not every server answers these

void SendAcitvityInfoGetReq() { Ask(CT_Activity, CC_AcitvityInfoGetReq, AcitvityInfoGetReq()); }
// The codes of these three are named differently from the functions: refresh sends Update, get
// sends Recover, and adding times sends BuyEnterTime. Search for the code when following one of
// them to its answer.
void SendGreedBorderRefreshReq() { Ask(CT_Activity, CC_LOL_UpdateReq, Quenra::NullReq()); }
void SendGreedBorderGetReq() { Ask(CT_Activity, CC_LOL_RecoverReq, Quenra::NullReq()); }
void SendGreedBorderAddTimes() { Ask(CT_Activity, CC_LOL_BuyEnterTimeReq, Quenra::NullReq()); }
// The empty message comes from the Quenra package here, not from Proto::CS. As in the rest of this
// group no way of waiting is passed, so Ask's default holds.
void SendTOSAGetInfoReq() { Ask(CT_Activity, CC_TOSA_GetInfoReq, Quenra::NullReq()); }
void SendTOSAKnockOutReq() { Ask(CT_Activity, CC_TOSA_KnockOutReq, Quenra::NullReq()); }
void SendTOSABuyEnterTimeReq() { Ask(CT_Activity, CC_TOSA_BuyEnterTimeReq, Quenra::NullReq()); }

}  // namespace CClientSendMessage
