#pragma once
#include "lang/Abandon.h"

// Touches, keys and the joystick.
class InputManager {
 public:
  static inline bool JoyStickEnable = true;  // while it is off the hero stands still
  static void SetJoyStickEnable(bool enable) {
    JoyStickEnable = enable;
    NOT_SHOWN;
  }
};
