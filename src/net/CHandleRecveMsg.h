#pragma once
#include <span>
#include <string_view>

#include "lang/TypeName.h"
#include "lang/Types.h"

class CNetRecvMsg;

// What happens with each frame that a server sends. The handlers stand by theme in net/receive/; each of those sources
// ends with the table of its handlers.
namespace CHandleRecveMsg {

void CommonNetErrorTips(const CNetRecvMsg& msg);
inline constexpr auto Anyway = nullptr;      // the handler wants refusals too
inline void Silent(const CNetRecvMsg&) {}

struct Receiver {
  void (*handle)(const CNetRecvMsg& msg);
  std::string_view name;
};
struct Handler {
  int32 type, code;
  Receiver receiver;
  void (*refused)(const CNetRecvMsg& msg) = CommonNetErrorTips;  // takes a reply with another code than 0
};

void Handle(const CNetRecvMsg& msg);  // a command without a handler is passed over

}  // namespace CHandleRecveMsg
