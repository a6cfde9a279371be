#pragma once
#include "Forward.h"

namespace CClientSendMessage {

// Fights against copies of other roles. No screen leads there; the store takes every answer.
void SendPVEGetArenaInfoReq();
void SendPVEArenaMatchReq();
void SendPVEArenaStartReq(uint64 opponent);
void SendPVEArenaGetResultReq(bool isWon);
void SendPVEArenaGetDailyRewardReq();
void SendPVEArenaGetRewardReq(int32 rankLevel);

void SendBuyTimes(Proto::CS::RoleTimesType type);  // one more attempt a day

}  // namespace CClientSendMessage
