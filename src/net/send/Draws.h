#pragma once
#include "Forward.h"

namespace CClientSendMessage {

void SendDrawCardInfoReq();  // pools of soul cores; the answer opens their screen
void SendDrawCardMarkReq();  // the same for their mark in the city: it opens nothing
void SendDrawCardReq(const Proto::CS::ReqDrawCard& request);
inline void SendDrawCardReq(Proto::CS::DrawCardMode) {}  // offers of old: no server sells them
void SendDrawHistoryReq();
void SendGetTotalRewardReq();  // for many draws
void ReqLanguageCsvData();     // the texts that the server has added

}  // namespace CClientSendMessage
