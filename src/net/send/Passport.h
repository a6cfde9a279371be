#pragma once
#include "lang/Types.h"

namespace CClientSendMessage {
void SendPassportInfoGetReq();
void SendPassportBuyExpReq(int32 count);
}  // namespace CClientSendMessage
