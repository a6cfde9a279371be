#pragma once
#include <atomic>

#include "core/time/DateTime.h"
#include "engine/scene/Others.h"
#include "lang/Types.h"

// The server's calendar: its days begin at midnight in UTC+8.
namespace local {

struct Role;
class Session;

constexpr int32 kDay = 86400, kZone = 8 * 3600;  // s
inline std::atomic<int64> clockAhead = 0;        // s; tests live through weeks
inline int64 UnixTime() { return std::chrono::system_clock::to_time_t(Others::Date()) + clockAhead; }

// Whether what began then and lasts so many seconds still runs: over midnight, too. What begins later than now was
// begun while the clock was ahead, and is over.
inline bool Runs(int64 since, int64 seconds) {
  const int64 passed = UnixTime() - since;
  return passed >= 0 && passed < seconds;
}

// Nobody wins sooner after he has begun. Tests play faster than any player, and have no such limit.
inline std::atomic<int32> shortestFight = 0;  // s
inline bool IsTooEarly(int64 since) { return Runs(since, shortestFight); }
// What a quick winner asks for is answered once the time is over.
struct NotYet {};
inline void WaitForEndOf(int64 since) {
  if (IsTooEarly(since)) throw NotYet();
}

inline int32 DayOf(int64 time) { return static_cast<int32>((time + kZone) / kDay); }
inline int32 Today() { return DayOf(UnixTime()); }
inline bool IsWeekend() { return (Today() + 3) % 7 >= 5; }  // the first one was a Thursday
inline int64 BeginOfDay(int32 day) { return int64{day} * kDay - kZone; }
// By that calendar: "2026-12-24 20:15:00".
inline std::string DateHere(int64 time = UnixTime()) {
  return DateTime(1970, 1, 1).AddSeconds(static_cast<double>(time + kZone)).Format("yyyy-MM-dd HH:mm:ss");
}
inline int64 TimeOf(const std::string& dateHere) {
  return (*DateTime::Parse(dateHere) - DateTime(1970, 1, 1)) / DateTime::kTicksPerSecond - kZone;
}

// Called before a role does anything. On a new day it ends the seasons that are over, for everybody, gives the role
// what it may do each day, and mails what it had earned and not fetched. What a wrong clock has begun or kept shut for
// later comes back once the day goes on.
void BeginNewDay(Session& session);
void BeginDay(Role& role);  // only what it may do: once a day

}  // namespace local
