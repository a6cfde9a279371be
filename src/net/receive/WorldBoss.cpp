/*
 * Routes world boss replies and broadcasts to the store. Broadcasts and simple replies go there
 * directly. Upgrading or repairing a battery and attacking the boss have functions that run on
 * refusals too, because the store's methods take the outcome as a flag and have to hear of
 * failures.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_world_boss.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// The flag is fixed to true because this function is given only an unpacked reply.
void TakeWorldBoss(Shared<WorldBossGetInfoRes> reply) { Store()->HandleWorldBossGetInfoRes(true, reply); }
void HandleWorldBossBatteryUpgradeRes(const CNetRecvMsg& msg) {
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<WorldBossBatteryUpgradeRes>() : nullptr;
  // Code 0 with a body gives true, the reply and 0. Code 5 gives false, null and 5, with the body
  // left unread. Code 0 without a body calls nothing, so the store never gets true with a null
  // reply. No tip is shown here; the store gets the code instead.
  if (reply || msg.nRetCode != 0) Store()->HandleWorldBossBatteryUpgrade(msg.nRetCode == 0, reply, msg.nRetCode);
}
void HandleWorldBossAttackBossRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTipsEx(msg);
  // The store hears of both outcomes but never gets a body, so its method has to manage with a
  // null reply.
  Store()->HandleWorldBossAttackBossRes(msg.nRetCode == 0, nullptr);
}
void HandleWorldBossBatteryRepairRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  // Same pattern as the attack, with the plain error tip instead of the Ex one.
  Store()->HandleWorldBossBatteryRepairRes(msg.nRetCode == 0, nullptr);
}

}  // namespace

std::span<const Handler> WorldBossHandlers() {
  static constexpr Handler handlers[] = {
      {CT_WorldBoss, CC_WorldBossOpenBroadCastTrap, Into<&NetDataMgr::HandleWorldBossOpenedBroadcast>},
      {CT_WorldBoss, CC_WorldBossBeginBroadCastTrap, Into<&NetDataMgr::HandleWorldBossBeginBroadcast>, Silent},
      {CT_WorldBoss, CC_WorldBossCloseBroadCastTrap, Into<&NetDataMgr::HandleWorldBossClosedBroadcast>},
      {CT_WorldBoss, CC_WorldBossStateBroadCastTrap, Into<&NetDataMgr::HandleWorldBossStateBroadcast>},
      {CT_WorldBoss, CC_WorldBossGetInfoRes, Into<TakeWorldBoss>},
      {CT_WorldBoss, CC_WorldBossEnterRes, Into<&NetDataMgr::HandleWorldBossEnterRes>},
      {CT_WorldBoss, CC_WorldBossLeaveRes, Into<&NetDataMgr::HandleWorldBossLeaveRes>},
      {CT_WorldBoss, CC_WorldBossBatteryUpgradeRes, By<HandleWorldBossBatteryUpgradeRes>, Anyway},
      {CT_WorldBoss, CC_WorldBossAttackBossRes, By<HandleWorldBossAttackBossRes>, Anyway},
      {CT_WorldBoss, CC_WorldBossAttackedByBossTrap, Into<&NetDataMgr::HandleWorldBossBeAttackTrap>, Silent},
      {CT_WorldBoss, CC_WorldBossBatteryRepairRes, By<HandleWorldBossBatteryRepairRes>, Anyway},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
