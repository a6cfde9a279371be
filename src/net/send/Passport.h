#pragma once
#include "lang/Types.h"

namespace CClientSendMessage {
void SendPassportBuyExpReq(int32 count);
}  // namespace CClientSendMessage
