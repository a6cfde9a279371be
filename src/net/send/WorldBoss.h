#pragma once
#include "lang/Types.h"

namespace CClientSendMessage {

// The server takes no part in these yet: who waits for an answer hears that none has come.
void SendWorldBossGetInfoReq();
void SendWorldBossBatteryUpgradeReq(int32 type);
inline void SendWorldBossEnterReq() {}
inline void SendWorldBossLeaveReq() {}
inline void SendWorldBossBatteryRepairReq() {}
inline void SendWorldBossAttackBossReq(int32 weapon_id, bool isCrit, bool isWeak) {}

}  // namespace CClientSendMessage
