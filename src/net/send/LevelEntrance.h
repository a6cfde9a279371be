#pragma once
#include "lang/Abandon.h"
#include "lang/Types.h"

namespace CClientSendMessage {

inline void SendInstanceEnter(int32 levelId) { NOT_BUILT; }
inline void SendAreaChangeReq(int32 code, int32 area) { NOT_BUILT; }  // unlocks or activates an area of the city

}  // namespace CClientSendMessage
