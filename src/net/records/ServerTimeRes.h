#pragma once
#include <string>

#include "lang/FieldList.h"

struct ServerTimeRes {
  std::string ServerTime;  // seconds since 1970
  int32 TimeZone = 0;      // hours from UTC
  void Fields(FieldList& f) { f("ServerTime", ServerTime)("TimeZone", TimeZone); }
};

std::string ServerZone();  // the last one told: "8"
// Of the server's calendar; times are s since 1970.
std::string ServerMoment(int64 time);              // "24 Dec 20:15"
std::string ServerPeriod(int64 start, int64 end);  // names the zone, too
// By the player's own clock; without a format what is of today has no date.
std::string TimeHere(int64 time, const std::string& format = "");
// What the server says by its own calendar: "2026-12-24 20:15:00".
std::string TimeHere(const std::string& serverTime);
int64 TimeOf(const std::string& serverTime);  // s since 1970; 0: it is no date
