#include "net/send/WorldBoss.h"

#include "app/AppGlobal.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_world_boss.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"

using namespace Proto::CS;

static constexpr int32 kWait = 10;  // s

void CClientSendMessage::SendWorldBossGetInfoReq() {
  CheckTimeout(
      CT_WorldBoss, CC_WorldBossGetInfoRes, [](int32) { AppGlobal::NetData()->HandleWorldBossGetInfoRes(false, nullptr); },
      kWait);
}
void CClientSendMessage::SendWorldBossEnterReq() {
  CheckTimeout(CT_WorldBoss, CC_WorldBossEnterRes, [](int32) {}, kWait);
}
void CClientSendMessage::SendWorldBossBatteryUpgradeReq(int32) {
  CheckTimeout(
      CT_WorldBoss, CC_WorldBossBatteryUpgradeRes,
      [](int32) { AppGlobal::NetData()->HandleWorldBossBatteryUpgrade(false, nullptr, 0); }, kWait);
}
