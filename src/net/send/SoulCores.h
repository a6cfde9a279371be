#pragma once
#include "lang/Abandon.h"
#include "lang/Types.h"

namespace CClientSendMessage {

inline void SendSoulcoreUnequipReq(int32 link, int32 position, int32 index, int32 id) { NOT_BUILT; }

inline void SendGhostGodChangePosReq(int32 core, int32 slot) { NOT_BUILT; }

}  // namespace CClientSendMessage
