#pragma once
#include <span>

#include "lang/Types.h"

class CNetRecvMsg;

// What happens with each frame that a server sends. The handlers stand by theme in net/receive/; each of those sources
// ends with the table of its handlers.
namespace CHandleRecveMsg {

struct Handler {
  int32 type, code;
  void (*handle)(const CNetRecvMsg& msg);
  const char* name;
};
#define HANDLER(type, code, function) \
  { type, code, &function, #function }

void Handle(const CNetRecvMsg& msg);  // a command without a handler is passed over

}  // namespace CHandleRecveMsg
