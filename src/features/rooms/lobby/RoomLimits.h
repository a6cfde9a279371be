#pragma once
#include <string>

#include "lang/Types.h"

struct CustomRoomProperty;

// Who may join a room. 0 is no limit.
inline bool IsWithin(int32 value, int32 min, int32 max) { return value >= min && (max <= 0 || value <= max); }
bool IsOpenToMe(const CustomRoomProperty& room);  // nests of a guild are for its members
std::string LevelLimitText(int32 min, int32 max);
std::string FightForceLimitText(int32 min, int32 max);
