#pragma once
#include <optional>

#include "engine/scene/Maths.h"

// One rule for all screens: Esc closes what lies on top, Enter presses the golden button there, and Space goes on where
// a click anywhere would. Each clicks what the mouse could click just then, so that no screen has to do anything for
// it. Tab goes from one field of text to the next.
namespace ScreenKeys {

bool Press(int32 key);  // false: nothing there answers to it
std::optional<Vector2> Next(Vector2 place, Vector2 way);  // what can be clicked in that direction; pixels
bool IsLed();           // a step of the tutorial wants its own button, and shows it

}  // namespace ScreenKeys
