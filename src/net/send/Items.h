#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendItemUseGeneralReq(int32 itemId, int32 count) { NOT_SHOWN; }
}  // namespace CClientSendMessage
