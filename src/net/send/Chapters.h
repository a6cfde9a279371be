#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {

// Rewards that chapters gather by themselves.
void SendChapterHookRewardsInfoGetReq();
void SendChapterHookRewardsGetReq();

void SendLevelRandomEventInfoGetReq();  // events on the map

// The server takes no part in these.
inline void SendInstanceOpenChestReq(int32 chapter, int32 chest) {}
inline void SendInstanceSweepReq(int32 instance, int32 count) {}
inline void SendInstanceResetReq(int32 instance) {}
inline void SendChapterActivitEnterReq(int32 activity) {}

}  // namespace CClientSendMessage
