#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// What the pages of the event screen show, as the server has told it; nothing until then.
struct EventPageNewPlayerLogin {
  static inline Shared<Proto::CS::ResActivityLoginNewPlayerInfo> info;
};
struct EventPageLoginTimeLimit {
  static inline Shared<Proto::CS::ResActivityLoginTimeLimitInfo> info;
};
struct EventPageAccountBind {
  static inline Shared<Proto::CS::ResActivityAccountBindInfo> info;
};
