#pragma once
#include "engine/ui/controls/Joystick.h"

class EntityPlayerMain;

// Touches, keys and the joystick.
class InputManager {
 public:
  static inline bool JoyStickEnable = true;  // while it is off the hero stands still
  static void SetJoyStickEnable(bool enable) {
    JoyStickEnable = enable;
    NOT_SHOWN;
  }
  static void DelaySetJoyStickEnable(bool enable, float seconds) { NOT_SHOWN; }
  static void LoadInputResourceNew() { NOT_SHOWN; }                        // the joystick of scenes for testers
  static void SetMainRole(Handle<EntityPlayerMain> player) { NOT_BUILT; }  // whom the joystick moves

  static inline Event<const JoystickMove&> OnMove, OnMoveEnd;  // of the hero, by stick or keys; OnMove in every frame
};
