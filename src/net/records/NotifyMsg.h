#pragma once
#include <string>

#include "lang/Types.h"

// An announcement of the server.
struct NotifyMsg {
  std::string Content;
  int32 Type = 0;     // its priority on the bar
  int32 ShowCnt = 0;  // how often it runs through
  bool IsTop = false;
  bool AlreadyShow = false;
};
