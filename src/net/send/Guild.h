#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendGuildHURewardPlunderReq(uint64 member, bool isFirst) { NOT_BUILT; }
void SendGuildRoleInfoReq(uint64 role);  // guild, progress and medals of any player
}  // namespace CClientSendMessage
