#pragma once
#include "lang/Types.h"

// Refuses a click that begins a fight while its loot would have no place, and says why. True: it has.
bool RefuseFullBags(bool soulCores = true);
bool HasFullBags(bool soulCores = true);  // it would

// The same while he lacks the energy for it: he is offered some.
bool RefuseWithoutEnergy(int32 cost);
