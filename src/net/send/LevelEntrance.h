#pragma once
#include "Forward.h"
#include "lang/Abandon.h"
#include "lang/Types.h"

namespace CClientSendMessage {

inline void SendInstanceEnter(int32 levelId) { NOT_BUILT; }
inline void SendAreaChangeReq(int32 code, int32 area) { NOT_BUILT; }  // unlocks or activates an area of the city

// How an invasion of the level has ended.
inline void InvatesSendMailReq(Proto::CS::InvatesType type, bool isWin, int32 surplusHP, uint64 roleid,
                               int32 instanceid, int32 diff) {
  NOT_BUILT;
}

}  // namespace CClientSendMessage
