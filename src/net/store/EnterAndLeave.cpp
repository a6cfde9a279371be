#include "net/NetDataMgr.h"

void NetDataMgr::HandlerTrialRoomEnterRes(int32 levelId, int32 soulCoreId) { NOT_BUILT; }
void NetDataMgr::UpdateInstanceAllComplete(Shared<Proto::CS::InstanceLeaveRes> reply) { NOT_BUILT; }
