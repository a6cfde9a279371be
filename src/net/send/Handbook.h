#pragma once
#include "Forward.h"
#include "lang/Types.h"

namespace CClientSendMessage {

void SendHandbookInfoReq();
void SendHandbookRewardReq(Proto::CS::HandbookRewardType type, int32 row);  // for a whole collection
void HandbookActiveReq();                                                   // pays; the server chooses the entry
void HandbookChestRewardReq();                                              // opens the chest that came with it

}  // namespace CClientSendMessage
