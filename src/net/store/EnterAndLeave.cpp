#include "net/NetDataMgr.h"

void NetDataMgr::HandlerSpaceInstanceEnterRes(Shared<Proto::CS::InstanceEnterRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlerSpaceInstanceLeaveRes(Shared<Proto::CS::InstanceLeaveRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlerSpaceInstanceLeaveFaild() { NOT_BUILT; }
void NetDataMgr::HandlerSpaceInstanceQuitRes() { NOT_BUILT; }
void NetDataMgr::HandlerSpaceInstanceTryAgain(Shared<Proto::CS::InstanceQuitRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlerTrialRoomEnterRes(int32 levelId, int32 soulCoreId) { NOT_BUILT; }
void NetDataMgr::UpdataAreaInfo(Shared<Proto::CS::InstanceLeaveRes> reply) { NOT_BUILT; }
void NetDataMgr::UpdateInstanceAllComplete(Shared<Proto::CS::InstanceLeaveRes> reply) { NOT_BUILT; }
