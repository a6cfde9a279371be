#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendCOGOfflineLeave() { NOT_BUILT; }
}  // namespace CClientSendMessage
