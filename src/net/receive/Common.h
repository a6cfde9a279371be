#pragma once
#include <string>

#include "net/CHandleRecveMsg.h"
#include "net/CNetRecvMsg.h"

// What the handlers of all themes share.
namespace CHandleRecveMsg {

// Data of events that tell how a request has ended. Its time-out is "timeout".
inline constexpr const char *OK = "ok", *Fail = "failed", *MinusOne = "-1";

// Tell the player why a request was refused, or that the reply can't be read: in a dialog, and in a tip.
void CommonNetErrorTips(const CNetRecvMsg& msg);
void CommonNetErrorTipsEx(const CNetRecvMsg& msg);

}  // namespace CHandleRecveMsg
