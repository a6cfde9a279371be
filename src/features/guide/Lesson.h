#pragma once
#include "lang/Lang.h"

// One line of advice in a fight, the first time that it helps: a row of fight_guide. Each role reads it once, and only
// where no longer tutorial is on.
enum class Lesson : int32 { Frozen = 101, Element, Break, Breath, Missile, Air, Weak, Frost, Heal, Final };

void Teach(Lesson lesson);
