#pragma once
#include <string>

#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendChatWorldMsgSendReq(const std::string& text, int32 kind) { NOT_BUILT; }
}  // namespace CClientSendMessage
