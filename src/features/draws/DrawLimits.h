#pragma once
#include "lang/Types.h"

// What the pages of the draws promise, and the server keeps: a core of the best quality within so many draws, one of
// the second best within so many; and how many are drawn at once.
constexpr int32 kBestWithin = 160, kGoodWithin = 80, kMostAtOnce = 100;
