#pragma once
#include "lang/Abandon.h"
#include "lang/Types.h"

namespace CClientSendMessage {
inline void SendItemUseItemByData(int32 itemId, int32 count) { NOT_BUILT; }
void SendItemUseGeneralReq(int32 itemId, int32 count);
void SendItemChoiceGiftReq(int32 optionId, int32 amount);  // what the player takes out of a gift
}  // namespace CClientSendMessage
