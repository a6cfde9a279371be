#pragma once
#include <string>

#include "lang/Types.h"

enum class MultiplayerType : int32;
struct CustomRoomProperty;

// 0 is no limit.
inline bool IsWithin(int32 value, int32 min, int32 max) { return value >= min && (max <= 0 || value <= max); }

bool IsOpenToMe(const CustomRoomProperty& room);  // nests of a guild are for its members
bool IsReachable(MultiplayerType mode);           // from where the player is

// Whoever joins a room asks this first, whichever way he comes: by a list, an invitation, "Once more". If he can't, he
// is told why. Robots give way to him.
bool MayComeIn(const CustomRoomProperty& room);

// The same for who hasn't been asked by a member: then his level and power count, too, and so do robots' seats. The key
// of what keeps him out; null when nothing does.
const char* WhyNot(const CustomRoomProperty& room);

std::string NameOf(const CustomRoomProperty& room);  // as it is read
std::string LevelLimitText(int32 min, int32 max);
std::string FightForceLimitText(int32 min, int32 max);
std::string LimitText(const CustomRoomProperty& room);  // by level and power
