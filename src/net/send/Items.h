#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendItemUseItemByData(int32 itemId, int32 count) { NOT_BUILT; }
inline void SendItemUseGeneralReq(int32 itemId, int32 count) { NOT_SHOWN; }
}  // namespace CClientSendMessage
