#pragma once
#include "Forward.h"

// How long the player's own moves take to the server and back: AppGlobal::fLastPing.
namespace NetStatistics {
void OnSendPingMessage(const Proto::CS::MoveRly& msg);
void OnRecvPingMessage(const Proto::CS::MoveRly& msg);
}  // namespace NetStatistics
