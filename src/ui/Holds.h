#pragma once
#include "lang/Held.h"

// What may be held up for a while (lang/Held.h). Nobody else switches these.
void HoldJoystick(bool hold);      // it is away, and the hero has stopped
void HideFightButtons(bool hide);  // all buttons of the fight
void StopTime(bool stop);          // the game stands still, at whatever speed it is told to go
