#pragma once
#include "lang/Types.h"

namespace CClientSendMessage {
void SendItemUseGeneralReq(int32 itemId, int32 count);
void SendItemChoiceGiftReq(int32 optionId, int32 amount);  // what the player takes out of a gift
}  // namespace CClientSendMessage
