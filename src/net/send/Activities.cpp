#include "net/send/Activities.h"

#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_pop_event_window.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace CClientSendMessage {

static const VersionActivityReq kNothing;  // most of these ask without a word

void SendActivityPageWeightReq() { Ask(CT_Activity, CC_ActivityPageWeightReq, kNothing); }
void SendActivityLoginNewPlayerInfoReq() { Ask(CT_Activity, CC_ActivityLoginNewPlayerInfoReq, kNothing); }
void SendActivityLoginTimeLimitInfoReq() { Ask(CT_Activity, CC_ActivityLoginTimeLimitInfoReq, kNothing); }
void SendActivityAccountBindInfoReq() { Ask(CT_Activity, CC_ActivityAccountBindInfoReq, kNothing); }
void SendActivityCalendarInfoReq() { Ask(CT_Activity, CC_ActivityCalendarInfoReq, kNothing); }
void SendActivityScrollListReq() { Ask(CT_Activity, CC_ActivityScrollListReq, kNothing); }
void SendSurveyGetReq() { Ask(CT_Activity, CC_SurveyQuestionReq, SurveyQuestionReq(), OkDialog()); }
void SendOfficialAccountCommunityGetReq() {
  Ask(CT_Activity, CC_OfficialAccountCommunityReq, OfficialAccountCommunityReq(), OkDialog());
}
void SendSevenDaysStateReq() { Ask(CT_SevenDays, CC_QuestSevenStateReq, SevenDaysStateReq(), OkDialog()); }
void SendSevenDayRewardGetReq(int32 questID) {
  SevenDayRewardGetReq request;
  request.set_questid(questID);
  Ask(CT_SevenDays, CC_QuestSevenRewardGetReq, request);
}
void SendSevenDayChestRewardGetReq(int32 chest) {
  SevenDayChestRewardGetReq request;
  request.set_id(chest);
  Ask(CT_SevenDays, CC_QuestSevenChestRewardGetReq, request);
}
void SendVersionActivityReq() { Ask(CT_Activity, CC_VersionActivityReq, VersionActivityReq()); }
void SendActivityCalendarRewardReq() { Ask(CT_Activity, CC_ActivityCalendarRewardReq, kNothing); }
void SendInvadeTotalReq() { Ask(CT_Invade, CC_InvadeScoreReq, InvadeScoreReq()); }
void SendVersionActivityQuestInfoReq() {
  Ask(CT_Activity, CC_VersionActivityQuestInfoReq, ReqVersionActivityQuestInfo(), OkDialog());
}
void SendVersionActivityQuestClaimReq(int32 quest) {
  ReqVersionActivityQuestClaim request;
  request.set_id(quest);
  Ask(CT_Activity, CC_VersionActivityQuestClaimReq, request, OkDialog());
}
void SendGetPopEventWindowInfoReq() { Ask(CT_Activity, CC_GetPopEventWindowInfoReq, GetPopEventWindowInfoReq()); }
void SendGuildGraceInfoReq() { Ask(CT_Activity, CC_GuildGraceInfoReq, GuildGraceInfoReq()); }

}  // namespace CClientSendMessage
