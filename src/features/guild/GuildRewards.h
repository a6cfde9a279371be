#pragma once
#include <vector>

#include "core/time/DateTime.h"
#include "lang/Lang.h"

struct AltarOccupyDate;
struct GuildHangUpMemberInfo;

// What members of a guild earn while they are away.
namespace GuildRewards {

inline constexpr int32 kMostSeconds = 12 * 3600;  // that count

// Seconds between the two in which the guild held the neutral altar.
int64 Held(DateTime from, DateTime until, const std::vector<AltarOccupyDate>& periods);

// Items and counts, of a member of the own guild or of the enemies'. The items are drawn anew each time.
Map<int32, int32> Expected(const GuildHangUpMemberInfo& member, const std::vector<AltarOccupyDate>& held, bool isOwn);

}  // namespace GuildRewards
