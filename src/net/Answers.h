#pragma once
#include "net/Asked.h"

// What is called with the reply to somebody's own request: ReplyWait::Then in net/send/Common.h.
using Answered = Action<const CNetRecvMsg&>;
