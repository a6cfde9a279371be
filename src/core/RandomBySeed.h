#pragma once
#include "lang/SeededRandom.h"

// One source of draws for each seed, so that everyone who knows the seed draws the same, one after the other.
namespace RandomBySeed {

SeededRandom& random(int32 seed);  // made at the first use
void ResetRandom(int32 seed);      // it starts again

}  // namespace RandomBySeed
