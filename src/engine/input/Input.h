#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/Handle.h"
#include "lang/NamedEnum.h"

class Texture;

NAMED_ENUM(TouchPhase, Began, Moved, Stationary, Ended, Canceled);

struct Touch {
  int32 fingerId = 0;
  TouchPhase phase = TouchPhase::Began;
  Vector2 position;       // pixels from the lower left
  Vector2 deltaPosition;  // since the last frame
  bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Canceled; }
};

// Keys by their numbers. Letters, digits and other signs have that of their (lower-case) character.
namespace Keys {
enum : int32 {
  Backspace = 8,
  Tab = 9,
  Return = 13,
  Escape = 27,
  Space = 32,
  PageUp = 280,
  LeftAlt = 308,
  MouseLeft = 323,  // right and middle follow
  Gamepad = 330     // its first button, up to 349
};
}

// What the player's hands do. It holds still for a whole frame: what sources tell in between counts from the next one.
class Input {
 public:
  static bool GetKey(int32 key);      // held
  static bool GetKeyDown(int32 key);  // pressed in this frame
  static bool GetKeyUp(int32 key);
  static bool AnyKeyDown();
  // 0 left, 1 right, 2 middle. The first finger counts as the left one.
  static bool GetMouseButton(int32 button);
  static bool GetMouseButtonDown(int32 button);
  static bool GetMouseButtonUp(int32 button);
  static Vector2 MousePosition();               // of the first finger while there is one
  static float GetAxis(std::string_view name);  // 0 for one that nobody has moved
  static const std::vector<Touch>& Touches();   // in the order in which they began
  static const std::string& TypedText();        // in this frame; "\b" takes the last character away
  static int32 TouchCount() { return static_cast<int32>(Touches().size()); }

  static inline bool cursorVisible = true, cursorLocked = false;
  static inline Handle<Texture> cursor;  // absent: the system's

  // For its source: a device, a script or a test.
  static void SetKey(int32 key, bool held);
  static void SetMouseButton(int32 button, bool held) { SetKey(Keys::MouseLeft + button, held); }
  static void SetMousePosition(Vector2 pixels);
  static void SetAxis(std::string_view name, float value);
  static void SetTouch(int32 fingerId, Vector2 pixels);  // puts the finger down or moves it
  static void EndTouch(int32 fingerId, bool canceled = false);
  static void Type(std::string_view text);

  static void Advance();  // at the start of each frame
};
