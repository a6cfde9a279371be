#pragma once
#include "lang/Held.h"

// What may be held up for a while (lang/Held.h).
void HoldJoystick(bool hold);      // it is away
void HideFightButtons(bool hide);  // all buttons of the fight
void StopTime(bool stop);          // the game stands still, at whatever speed it is told to go
void EndTimerScale(float scale);   // back to the game's speed, unless somebody has set another since
