#pragma once
#include "engine/ui/controls/Joystick.h"

// Touches, keys and the joystick.
class InputManager {
 public:
  static inline bool JoyStickEnable = true;  // while it is off the hero stands still
  static void SetJoyStickEnable(bool enable) {
    JoyStickEnable = enable;
    NOT_SHOWN;
  }

  static inline Event<const JoystickMove&> OnMove, OnMoveEnd;  // of the hero, by stick or keys; OnMove in every frame
};
