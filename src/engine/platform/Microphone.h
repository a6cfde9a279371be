#pragma once
#include "engine/scene/Routine.h"

class Microphone {
 public:
  static inline bool isAuthorized = false;
  static inline bool willAllow = false;  // what the player answers when asked

  static Shared<Operation> RequestAuthorization();  // done in the next frame
};
