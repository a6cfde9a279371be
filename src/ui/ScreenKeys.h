#pragma once
#include "lang/Types.h"

// One rule for all screens: Esc closes what lies on top, Enter presses the golden button there, and Space goes on where
// a click anywhere would. Each clicks what the mouse could click just then, so that no screen has to do anything for
// it. Tab goes from one field of text to the next.
namespace ScreenKeys {

bool Press(int32 key);  // false: nothing there answers to it
bool IsLed();           // a step of the tutorial wants its own button, and shows it

}  // namespace ScreenKeys
