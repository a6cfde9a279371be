#pragma once
#include "lang/Types.h"

namespace local {

class Roles;

// Players who are always there, so that nobody is alone in lists, rankings and guilds: half of them of each of two
// camps. They take every friend, and never write. Nobody can log in as one of them.
inline constexpr uint64 kFirstRobot = 9001;
inline constexpr int32 kRobots = 12;
inline constexpr bool IsRobot(uint64 role) { return role >= kFirstRobot && role < kFirstRobot + kRobots; }

void SeedRobots(Roles& roles);  // those that are missing

}  // namespace local
