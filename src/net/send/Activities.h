#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {

void SendActivityPageWeightReq();
void SendActivityLoginNewPlayerInfoReq();
void SendActivityLoginTimeLimitInfoReq();
void SendActivityAccountBindInfoReq();
void SendActivityCalendarInfoReq();
void SendActivityScrollListReq();  // pictures for the city
void SendSurveyGetReq();
void SendOfficialAccountCommunityGetReq();
void SendSevenDaysStateReq();
void SendSevenDayRewardGetReq(int32 questID);
void SendSevenDayChestRewardGetReq(int32 chest);
void SendActivityCalendarRewardReq();
void SendVersionActivityReq();
void SendInvadeTotalReq();  // the scores of the camps
void SendVersionActivityQuestInfoReq();
void SendVersionActivityQuestClaimReq(int32 quest);
void SendGuildGraceInfoReq();
void SendGetPopEventWindowInfoReq();

}  // namespace CClientSendMessage
