#pragma once
#include "lang/Types.h"

namespace CClientSendMessage {

void SendGetFameHallInfoReq(int32 season);  // its reply opens the hall
void SendThumbsUpReq(uint64 role);

}  // namespace CClientSendMessage
