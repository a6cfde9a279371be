#pragma once
#include "lang/Held.h"

// The joystick is away, because a movement or a film leads the hero and not because there is something to click.
void LeadHero(bool leads);
bool IsHeroLed();  // and by nothing else: the mouse's pointer stays hidden
