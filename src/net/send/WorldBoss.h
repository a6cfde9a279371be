#pragma once
#include "lang/Types.h"

// Not every server has a world boss.
namespace CClientSendMessage {

void SendWorldBossGetInfoReq();  // the answer opens its screen
void SendWorldBossEnterReq();
void SendWorldBossLeaveReq();
void SendWorldBossBatteryUpgradeReq(int32 price);  // WorldBossUpgradeType
void SendWorldBossBatteryRepairReq();
void SendWorldBossAttackBossReq(int32 weapon, bool isCrit, bool isWeak);

}  // namespace CClientSendMessage
