#pragma once
#include "lang/Abandon.h"

namespace CClientSendMessage {

inline void SendTeamBattleInstanceListReq() { NOT_BUILT; }

}  // namespace CClientSendMessage
