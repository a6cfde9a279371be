#pragma once
#include "net/CHandleRecveMsg.h"

// The gateway's replies about account and servers, and the logic server's greeting.
namespace CHandleRecveMsg {
std::span<const Handler> LoginHandlers();
}
