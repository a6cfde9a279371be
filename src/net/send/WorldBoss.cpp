#include "net/send/WorldBoss.h"

#include "app/AppGlobal.h"
#include "net/NetDataMgr.h"

void CClientSendMessage::SendWorldBossGetInfoReq() { AppGlobal::NetData()->HandleWorldBossGetInfoRes(false, nullptr); }
void CClientSendMessage::SendWorldBossBatteryUpgradeReq(int32) {
  AppGlobal::NetData()->HandleWorldBossBatteryUpgrade(false, nullptr, 0);
}
