#pragma once
#include <string>

#include "lang/Types.h"

// Who may join a room, in words. 0 is no limit.
std::string LevelLimitText(int32 min, int32 max);
std::string FightForceLimitText(int32 min, int32 max);
