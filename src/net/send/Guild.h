#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendGuildHURewardPlunderReq(uint64 member, bool isFirst) { NOT_BUILT; }
}  // namespace CClientSendMessage
