#pragma once
#include <string>

#include "lang/Lang.h"

namespace CClientSendMessage {

// For testers: words with blanks between them, a number for the command first. The server decides whom it obeys.
void SendGMCommandReq(const std::string& command);
void SendGMCommandAddEXEReq(int32 experience);

}  // namespace CClientSendMessage
