#pragma once
#include "lang/Abandon.h"

// Talk among players, by channel.
class ChatManager {
 public:
  static void Clear() { NOT_SHOWN; }  // forgets everything said
};
