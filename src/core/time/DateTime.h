#pragma once
#include <compare>
#include <optional>
#include <string>
#include <string_view>

#include "lang/Types.h"

// A date with its time of day, counted in ticks of 100 ns from 1 January of year 1.
class DateTime {
 public:
  static constexpr int64 kTicksPerMillisecond = 10'000, kTicksPerSecond = 10'000'000;
  enum class Zone { Unspecified, Utc, Local };

  constexpr DateTime() = default;
  constexpr explicit DateTime(int64 ticks, Zone zone = Zone::Unspecified) : ticks_(ticks), zone_(zone) {}
  // A date that does not exist is given up.
  DateTime(int32 year, int32 month, int32 day, int32 hour = 0, int32 minute = 0, int32 second = 0,
           int32 millisecond = 0, Zone zone = Zone::Unspecified);

  static DateTime UtcNow();
  static DateTime Now();  // in the device's zone
  // For tests: the device's clock shows this and goes on with the world's frames only.
  static void SetUtcNow(DateTime now);

  // "2024-05-01" or "2024/5/1", with "T" or a blank and "8:30" or "08:30:15.250" after it if need be.
  static std::optional<DateTime> Parse(std::string_view text);

  int64 Ticks() const { return ticks_; }
  int32 Year() const;
  int32 Month() const;
  int32 Day() const;
  int32 Hour() const;
  int32 Minute() const;
  int32 Second() const;
  int32 Millisecond() const;
  int32 DayOfWeek() const;  // Sunday is 0
  DateTime Date() const;    // its midnight

  DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
  DateTime AddSeconds(double seconds) const;
  DateTime AddMilliseconds(int64 milliseconds) const { return DateTime(ticks_ + milliseconds * 10'000, zone_); }
  DateTime ToUniversalTime() const;  // without a zone it counts as the device's
  DateTime ToLocalTime() const;      // without a zone it counts as UTC

  // yyyy, MM, dd, HH, mm, ss, fff; M, d, H, m, s without a leading zero; MMM is "Dec". The rest is copied.
  std::string Format(std::string_view pattern) const;

  int64 operator-(DateTime other) const { return ticks_ - other.ticks_; }  // in ticks
  bool operator==(DateTime other) const { return ticks_ == other.ticks_; }
  std::strong_ordering operator<=>(DateTime other) const { return ticks_ <=> other.ticks_; }

 private:
  int64 ticks_ = 0;
  Zone zone_ = Zone::Unspecified;
};
