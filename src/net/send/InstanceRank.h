#pragma once
#include "lang/Types.h"

namespace CClientSendMessage {
void SendInstanceRankContaminateCost(int32 targetNumber);  // energy for tickets
}  // namespace CClientSendMessage
