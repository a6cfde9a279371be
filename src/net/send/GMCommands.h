#pragma once
#include <string>

#include "lang/Lang.h"

namespace CClientSendMessage {

inline void SendGMCommandReq(const std::string& command) { NOT_BUILT; }  // numbers, as the console takes them

}  // namespace CClientSendMessage
