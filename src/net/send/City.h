#pragma once
#include "lang/Lang.h"

// Areas of the city and the world tree.
namespace CClientSendMessage {

void SendGetAreaGiftReq(int32 area);
void SendGetAreaChestReq();
void GetWorldTreeProgressInfo();
void UnlockWorldTreeProgress(int32 progress);

}  // namespace CClientSendMessage
