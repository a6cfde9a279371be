/*
 * Builds the requests about the world boss and hands each to Ask with its message type and
 * command. The info and upgrade requests add a callback that calls the store's handler with false
 * and no reply, so those handlers must cope with null. Leaving and attacking are sent with
 * Quietly().
 */
#include "net/send/WorldBoss.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_world_boss.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendWorldBossGetInfoReq() {
  Ask(CT_WorldBoss, CC_WorldBossGetInfoReq, WorldBossGetInfoReq(),
      ReplyWait{[](int32) { Store()->HandleWorldBossGetInfoRes(false, nullptr); }});
}
void CClientSendMessage::SendWorldBossEnterReq() { Ask(CT_WorldBoss, CC_WorldBossEnterReq, WorldBossEnterReq()); }
void CClientSendMessage::SendWorldBossLeaveReq() {
  Ask(CT_WorldBoss, CC_WorldBossLeaveReq, WorldBossLeaveReq(), Quietly());
}
// Goes out as the kind of upgrade, not as an amount: 2 is sent as the WorldBossUpgradeType with
// value 2.
void CClientSendMessage::SendWorldBossBatteryUpgradeReq(int32 price) {
  WorldBossBatteryUpgradeReq request;
  request.set_type(static_cast<WorldBossUpgradeType>(price));
  Ask(CT_WorldBoss, CC_WorldBossBatteryUpgradeReq, request,
      ReplyWait{[](int32) { Store()->HandleWorldBossBatteryUpgrade(false, nullptr, 0); }});
}
void CClientSendMessage::SendWorldBossBatteryRepairReq() {
  Ask(CT_WorldBoss, CC_WorldBossBatteryRepairReq, WorldBossBatteryRepairReq());
}
void CClientSendMessage::SendWorldBossAttackBossReq(int32 weapon, bool isCrit, bool isWeak) {
  WorldBossAttackBossReq request;
  request.set_weapon_id(weapon);
  request.set_crit(isCrit);
  request.set_weak(isWeak);
  Ask(CT_WorldBoss, CC_WorldBossAttackBossReq, request, Quietly());
}
