#include "net/NetDataMgr.h"

void NetDataMgr::WorldBossResetData() { NOT_BUILT; }
void NetDataMgr::HandleWorldBossGetInfoRes(bool isSucc, Shared<Proto::CS::WorldBossGetInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleWorldBossEnterRes(Shared<Proto::CS::WorldBossEnterRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleWorldBossLeaveRes(Shared<Proto::CS::WorldBossLeaveRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleWorldBossOpenedBroadcast(Shared<Proto::CS::WorldBossOpenBroadCastTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleWorldBossBeginBroadcast() { NOT_BUILT; }
void NetDataMgr::HandleWorldBossStateBroadcast(Shared<Proto::CS::WorldBossStateBroadCastTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleWorldBossClosedBroadcast(Shared<Proto::CS::WorldBossCloseBroadCastTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleWorldBossBatteryUpgrade(bool isSucc, Shared<Proto::CS::WorldBossBatteryUpgradeRes> reply,
                                               int32 code) {
  NOT_BUILT;
}
void NetDataMgr::HandleWorldBossAttackBossRes(bool isSucc, Shared<Proto::CS::WorldBossAttackBossRes> reply) {
  NOT_BUILT;
}
void NetDataMgr::HandleWorldBossBeAttackTrap() { NOT_BUILT; }
void NetDataMgr::HandleWorldBossBatteryRepairRes(bool isSucc, Shared<Proto::CS::WorldBossBatteryRepairRes> reply) {
  NOT_BUILT;
}
