#pragma once
#include "lang/Abandon.h"

// Touches, keys and the joystick.
class InputManager {
 public:
  static void SetJoyStickEnable(bool enable) { NOT_BUILT; }  // while it is off the hero stands still
};
