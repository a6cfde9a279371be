#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendGuildHURewardPlunderReq(uint64 member, bool isFirst) { NOT_BUILT; }
inline void SendGuildInfoReq() { NOT_SHOWN; }
}  // namespace CClientSendMessage
