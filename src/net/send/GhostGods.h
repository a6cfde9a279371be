#pragma once
#include "lang/Types.h"

// Servers also change ghost gods by themselves, and say so.
namespace CClientSendMessage {

void SendGhostGodChangePosReq(int32 ghost, int32 position);
void SendGhostGodLevelUpReq(int32 ghost, int32 material, int32 count);
void SendGhostGodStarUpReq(int32 ghost);
void SendGhostGodBuffLevelUpReq();  // of all
void SendGhostGodChipToGhotsReq(int32 ghost);

}  // namespace CClientSendMessage
