/*
 * Keeps a moment as a count of ticks since the start of year 1, along with a zone that says
 * whether the count is in UTC or device time. Constructor and Parse turn calendar fields into
 * ticks, and the getters work them out again at each call. The present comes from the world's
 * clock unless a test time is set. Now and the zone conversions ask the device for its offset, and
 * Format builds texts from the getters.
 */
#include "core/time/DateTime.h"

#include <charconv>
#include <chrono>
#include <ctime>

#include "engine/scene/Others.h"
#include "engine/scene/Time.h"
#include "lang/Statics.h"

namespace {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int64 kTicksPerDay = 86400 * DateTime::kTicksPerSecond;
// 719,162 days of 86,400 seconds, at 10,000,000 ticks a second.
constexpr int64 kUnixTicks = 621'355'968'000'000'000;  // 1 January 1970

std::optional<DateTime> testNow;  // and when the world's clock showed what
double testNowSince = 0;

// Each side is cut to whole days before subtracting. An hour before 1970 gives 719,161 - 719,162 =
// -1, the day before; dividing the difference would round towards zero and give 1 January.
year_month_day DateOf(int64 ticks) { return sys_days(days(ticks / kTicksPerDay - kUnixTicks / kTicksPerDay)); }

// Seconds by which the device's zone is ahead of UTC at a moment of UTC.
int64 DeviceOffset(int64 utcTicks) {
  time_t seconds = (utcTicks - kUnixTicks) / DateTime::kTicksPerSecond;
  tm local;
  localtime_r(&seconds, &local);
  // Includes daylight saving time when it applies at that moment.
  return local.tm_gmtoff;
}

std::optional<int32> TakeNumber(std::string_view& text) {
  int32 number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars reads a minus sign but neither plus nor leading spaces. Negative and overflowing
  // numbers are refused, and the text then stays as it was.
  if (error != std::errc() || number < 0) return std::nullopt;
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  return number;
}
// Takes one character if it is among those allowed; otherwise the text stays untouched, so callers
// can try something else.
bool Take(std::string_view& text, std::string_view oneOf) {
  if (text.empty() || oneOf.find(text[0]) == std::string_view::npos) return false;
  text.remove_prefix(1);
  return true;
}

}  // namespace

DateTime::DateTime(int32 year, int32 month, int32 day, int32 hour, int32 minute, int32 second, int32 millisecond,
                   Zone zone)
    : zone_(zone) {
  year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<uint32>(month)),
                      std::chrono::day(static_cast<uint32>(day))};
  auto in = [](int32 value, int32 limit) { return value >= 0 && value < limit; };
  // ok() refuses days such as 30 February. The year is shifted by one to allow 1 to 9999, and a
  // leap second, 60, is refused.
  if (!date.ok() || !in(year - 1, 9999) || !in(hour, 24) || !in(minute, 60) || !in(second, 60) ||
      !in(millisecond, 1000))
    Give("no such date or time");
  int64 seconds = (hour * 60 + minute) * 60 + second;
  ticks_ = kUnixTicks + sys_days(date).time_since_epoch().count() * kTicksPerDay + seconds * kTicksPerSecond +
           millisecond * kTicksPerMillisecond;
}

DateTime DateTime::UtcNow() {
  // A test time doesn't stand still: it moves on with the unscaled time passed since it was set.
  if (testNow) return testNow->AddSeconds(Time::unscaledTime - testNowSince);
  using Ticks = std::chrono::duration<int64, std::ratio<1, kTicksPerSecond>>;
  auto now = Others::Date().time_since_epoch();
  return DateTime(kUnixTicks + std::chrono::duration_cast<Ticks>(now).count(), Zone::Utc);
}
DateTime DateTime::Now() { return UtcNow().ToLocalTime(); }
void DateTime::SetUtcNow(DateTime now) {
  AtReset([] { testNow.reset(); });
  // The ticks are taken over as UTC whatever zone the argument carries, so pass a UTC time.
  testNow = DateTime(now.ticks_, Zone::Utc);
  testNowSince = Time::unscaledTime;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  text = Trim(text);
  auto year = TakeNumber(text);
  if (!year || !Take(text, "-/.")) return std::nullopt;
  auto month = TakeNumber(text);
  if (!month || !Take(text, "-/.")) return std::nullopt;
  auto day = TakeNumber(text);
  if (!day) return std::nullopt;
  int32 time[3] = {}, millisecond = 0;
  if (Take(text, " T")) {
    for (size_t i = 0; i < 3; i++) {
      // Seconds may be missing, minutes may not: "8:05" passes, "8" fails.
      if (i == 2 && text.empty()) break;
      if (i > 0 && !Take(text, ":")) return std::nullopt;
      auto part = TakeNumber(text);
      if (!part) return std::nullopt;
      time[i] = *part;
    }
    if (Take(text, ".")) {
      size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
      // Reads exactly three places, filling up with zeros and cutting the rest: ".5" is 500,
      // ".1234" is 123.
      for (size_t i = 0; i < 3; i++) millisecond = millisecond * 10 + (i < digits ? text[i] - '0' : 0);
      text.remove_prefix(digits);
    }
  }
  // Anything left over is refused, including a "Z" or a zone offset at the end.
  if (!text.empty()) return std::nullopt;
  try {
    // The constructor checks the ranges and gives up on impossible dates; the catch turns that
    // into an empty result.
    return DateTime(*year, *month, *day, time[0], time[1], time[2], millisecond);
  } catch (const Abandon&) { return std::nullopt; }
}

int32 DateTime::Year() const { return static_cast<int32>(DateOf(ticks_).year()); }
int32 DateTime::Month() const { return static_cast<int32>(static_cast<uint32>(DateOf(ticks_).month())); }
int32 DateTime::Day() const { return static_cast<int32>(static_cast<uint32>(DateOf(ticks_).day())); }
int32 DateTime::Hour() const { return static_cast<int32>(ticks_ / (3600 * kTicksPerSecond) % 24); }
int32 DateTime::Minute() const { return static_cast<int32>(ticks_ / (60 * kTicksPerSecond) % 60); }
int32 DateTime::Second() const { return static_cast<int32>(ticks_ / kTicksPerSecond % 60); }
int32 DateTime::Millisecond() const { return static_cast<int32>(ticks_ / kTicksPerMillisecond % 1000); }
// Day 0, 1 January of year 1, is a Monday in this calendar, so adding 1 makes Sunday 0 and
// Saturday 6.
int32 DateTime::DayOfWeek() const { return static_cast<int32>((ticks_ / kTicksPerDay + 1) % 7); }
DateTime DateTime::Date() const { return DateTime(ticks_ - ticks_ % kTicksPerDay, zone_); }

DateTime DateTime::AddSeconds(double seconds) const {
  return DateTime(ticks_ + static_cast<int64>(std::llround(seconds * static_cast<double>(kTicksPerSecond))), zone_);
}
DateTime DateTime::ToUniversalTime() const {
  if (zone_ == Zone::Utc) return *this;
  int64 guess = ticks_ - DeviceOffset(ticks_) * kTicksPerSecond;  // right but for the hours around a clock change
  // The offset must be looked up at a UTC moment, but only local ticks are known. The first lookup
  // treats them as UTC to get near, the second asks again at that guess.
  return DateTime(ticks_ - DeviceOffset(guess) * kTicksPerSecond, Zone::Utc);
}
DateTime DateTime::ToLocalTime() const {
  if (zone_ == Zone::Local) return *this;
  // The ticks are already UTC here, so one lookup is enough.
  return DateTime(ticks_ + DeviceOffset(ticks_) * kTicksPerSecond, Zone::Local);
}

static constexpr const char* kMonths[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                          "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

std::string DateTime::Format(std::string_view pattern) const {
  std::string text;
  while (!pattern.empty()) {
    char letter = pattern[0];
    // A run of one letter is one field, and its length is the width: "HH" asks for the hour in two
    // places.
    size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
    int32 value = 0;
    switch (letter) {
      case 'y': value = Year(); break;
      case 'M': value = Month(); break;
      case 'd': value = Day(); break;
      case 'H': value = Hour(); break;
      case 'm': value = Minute(); break;
      case 's': value = Second(); break;
      case 'f': value = Millisecond(); break;
      default:
        // Separators and unknown letters are copied as they are. The seven field letters can't be
        // written literally, as there is no escape.
        text.append(count, letter);
        pattern.remove_prefix(count);
        continue;
    }
    const bool isName = letter == 'M' && count == 3;
    // Three M's give the English short name, whatever the device's language; months count from 1,
    // the table from 0.
    text += isName ? kMonths[value - 1] : Padded(value, static_cast<int>(count));
    pattern.remove_prefix(count);
  }
  return text;
}
