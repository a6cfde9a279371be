#pragma once
#include "lang/Held.h"

// What may be held up for a while (lang/Held.h).
void HoldJoystick(bool hold);      // it is away
void HideFightButtons(bool hide);  // all buttons of the fight
void HideFight(bool hide);         // and its bars, numbers and tips: for films
void HideCity(bool hide);          // all that lies over the city, whether it is there yet or not
bool IsCityHidden();               // signs over heads ask for themselves
void EndTimerScale(float scale);   // back to the game's speed, unless somebody has set another since

// The game stands still, at whatever speed it is told to go. Whoever does this ends in real time or by a page that can
// be pressed; whoever pauses a fight (battle/flow/Pauses.h) gets time at the game's speed. So neither waits for
// another.
void StopTime(bool stop);
void ApplyTimerScale();  // for whatever else decides about time: a cutscene, a pause
