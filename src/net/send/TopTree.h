#pragma once
#include "lang/Lang.h"

// Talents of top levels.
namespace CClientSendMessage {

void SendTopTreeInfoReq();
void SendUpgradeTopTreeReq(int32 talent, int32 levels);
void SendResetTopTreeReq();
void SendSetCheckTopTreeReq(int32 tree);  // the one that is shown

}  // namespace CClientSendMessage
