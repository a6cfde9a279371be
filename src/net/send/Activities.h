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
void SendVersionActivityReq();
void SendGuildGraceInfoReq();

}  // namespace CClientSendMessage
