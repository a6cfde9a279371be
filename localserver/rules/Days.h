#pragma once
#include <ctime>

#include "core/time/DateTime.h"
#include "lang/Types.h"

// The server's calendar: its days begin at midnight in UTC+8.
namespace local {

constexpr int32 kDay = 86400, kZone = 8 * 3600;  // s
inline int32 DayOf(int64 time) { return static_cast<int32>((time + kZone) / kDay); }
inline int32 Today() { return DayOf(std::time(nullptr)); }
inline int64 BeginOfDay(int32 day) { return int64{day} * kDay - kZone; }
// Now, by that calendar: "2026-12-24 20:15:00".
inline std::string DateHere() {
  return DateTime(1970, 1, 1).AddSeconds(static_cast<double>(std::time(nullptr) + kZone)).Format("yyyy-MM-dd HH:mm:ss");
}

}  // namespace local
