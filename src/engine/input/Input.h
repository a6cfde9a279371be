#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(TouchPhase, Began, Moved, Stationary, Ended, Canceled);

struct Touch {
  int32 fingerId = 0;
  TouchPhase phase = TouchPhase::Began;
  Vector2 position;       // pixels from the lower left
  Vector2 deltaPosition;  // since the last frame
};

// Keys by their numbers: letters, digits and other ASCII keys as their (lower-case) characters.
namespace Keys {
enum : int32 {
  Backspace = 8,
  Tab = 9,
  Return = 13,
  Escape = 27,
  Space = 32,
  PageUp = 280,
  PageDown = 281,
  LeftAlt = 308,
  MouseLeft = 323,
  MouseRight = 324,
  MouseMiddle = 325,
  Gamepad = 330  // its first button, up to 349
};
}

// What the player's hands do. It changes only between frames: whatever is set here counts from the next frame on.
class Input {
 public:
  static bool GetKey(int32 key);
  static bool GetKeyDown(int32 key);  // since the last frame
  static bool GetKeyUp(int32 key);
  static bool GetMouseButton(int32 button) { return GetKey(Keys::MouseLeft + button); }
  static bool GetMouseButtonDown(int32 button) { return GetKeyDown(Keys::MouseLeft + button); }
  static bool GetMouseButtonUp(int32 button) { return GetKeyUp(Keys::MouseLeft + button); }
  // "Fire1" is the left mouse button or a finger.
  static bool GetButton(std::string_view name);
  static bool GetButtonDown(std::string_view name);
  static bool GetButtonUp(std::string_view name);
  static float GetAxis(std::string_view name);  // 0 for one that nobody has moved
  static Vector2 MousePosition();               // the first finger while there is one
  static const std::vector<Touch>& Touches();
  static int32 TouchCount() { return static_cast<int32>(Touches().size()); }

  static inline bool cursorVisible = true, cursorLocked = false;

  // The source of it all: a device, a script or a test.
  static void SetKey(int32 key, bool held);
  static void SetAxis(std::string_view name, float value);
  static void SetMousePosition(Vector2 pixels);
  static void SetTouch(int32 fingerId, Vector2 pixels);  // lays the finger down or moves it
  static void EndTouch(int32 fingerId, bool canceled = false);

  static void Advance();  // at the start of each frame
};
