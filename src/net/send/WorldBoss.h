#pragma once
#include "lang/Types.h"

namespace CClientSendMessage {

void SendWorldBossAttackBossReq(int32 weapon_id, bool isCrit, bool isWeak);

}  // namespace CClientSendMessage
