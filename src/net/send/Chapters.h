#pragma once
#include "Forward.h"
#include "lang/Lang.h"

namespace CClientSendMessage {

// Rewards that chapters gather by themselves.
void SendChapterHookRewardsInfoGetReq();
void SendChapterHookRewardsGetReq();

void SendLevelRandomEventInfoGetReq();                         // events on the map
void SendInstanceChapterGetReq(Proto::CS::InstanceType type);  // what has been passed

void SendInstanceOpenChestReq(int32 chapter, int32 chest);  // 1 low, 2 middle, 3 high
void SendInstanceSweepReq(int32 instance, int32 count);
void SendInstanceResetReq(int32 instance);

}  // namespace CClientSendMessage
