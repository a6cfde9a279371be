#include "net/send/Activities.h"

#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace CClientSendMessage {

static const std::string kNothing;  // most of these ask without a word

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
void SendVersionActivityReq() { Ask(CT_Activity, CC_VersionActivityReq, VersionActivityReq()); }
void SendGuildGraceInfoReq() { Ask(CT_Activity, CC_GuildGraceInfoReq, GuildGraceInfoReq()); }

}  // namespace CClientSendMessage
