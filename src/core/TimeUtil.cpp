/*
 * Derives the server's present time from one synchronisation. Initialize stores the server's
 * timestamp together with the device's UTC clock; GetDateTime adds what the device has counted
 * since, and GetDate moves the result by TimeOffset into the calendar that the formatting and day
 * functions use. Initialize must therefore run before any of these. The conversions from DateTime
 * and the duration texts do not depend on it.
 */
#include "core/TimeUtil.h"

#include "engine/scene/Time.h"
#include "lang/Console.h"
#include "lang/Statics.h"

namespace {
int64 mServerTimestamp = 0;
DateTime mStart(0);  // the device's clock at the last synchronisation

int64 UnixTicks(DateTime time) { return time - TimeUtil::BaseTime; }

std::string TwoDigits(int32 number) { return Padded(number, 2); }
}  // namespace

namespace TimeUtil {

void Initialize(int64 timestamp) {
  AtReset([] {
    mServerTimestamp = 0;
    mStart = DateTime(0);
    TimeOffset = kDefaultOffset;
  });
  mServerTimestamp = timestamp;
  mStart = DateTime::UtcNow();
  // A different offset has to be set after this call, since each synchronisation restores the
  // default.
  TimeOffset = kDefaultOffset;
}
void SetTimeOffset(int64 offset) { TimeOffset = offset; }
int64 GetServerTimestamp() { return mServerTimestamp; }
// Empty before the first synchronisation; otherwise in UTC, without TimeOffset.
std::string GetStartTime() { return mStart.Ticks() ? mStart.Format(TimeFormat) : ""; }
float GetStartTimestamp() { return static_cast<float>(mStart.Ticks()); }

// Ticks become ms before the sum: with a timestamp of 1000 and 2.5 s gone by, this gives 3500.
int64 GetDateTime() { return mServerTimestamp + (DateTime::UtcNow() - mStart) / DateTime::kTicksPerMillisecond; }
DateTime GetDate(int64 milliseconds) { return BaseTime.AddMilliseconds(milliseconds + TimeOffset); }
// Widened first, because present-day seconds times 1000 do not fit in int32. The argument's type
// selects the unit, so an int64 holding seconds would be taken as ms.
DateTime GetDate(int32 seconds) { return GetDate(int64(seconds) * 1000); }
DateTime GetDate() { return GetDate(GetDateTime()); }
std::string GetDateString(int64 milliseconds, std::string_view format) { return GetDate(milliseconds).Format(format); }
std::string GetDateString() { return GetTime(TimeFormat); }
std::string GetTime(std::string_view format) { return GetDate().Format(format); }
std::string GetTimeUnix(int64 seconds, std::string_view format) { return GetDateString(seconds * 1000, format); }

int64 GetZeroTime() {
  DateTime now = GetDate();
  // The day's last ms is midnight plus 86,399,999 ms. At 23:59:00.000 this gives 59,999.
  return (now.Date().AddMilliseconds(int64(SecondPerDay) * 1000 - 1) - now) / DateTime::kTicksPerMillisecond;
}
bool CompareTimeStampOnSameDay(int32 seconds1, int32 seconds2) {
  // TimeOffset decides where the day breaks: at 8 hours, 57,599 and 57,600 fall on different days,
  // since 16:00 UTC is midnight there.
  return GetDate(seconds1).Date() == GetDate(seconds2).Date();
}

int64 GetUnixTimestamp() { return UnixTicks(DateTime::UtcNow()) / DateTime::kTicksPerMillisecond; }
int64 ConvertDateTime2Long(DateTime time) { return UnixTicks(time.ToUniversalTime()) / DateTime::kTicksPerSecond; }
int64 ConvertString2Long(std::string_view time) {
  if (auto date = DateTime::Parse(time)) return ConvertDateTime2Long(*date);
  Console::Error("Not a date: " + std::string(time));
  return 0;
}
float GetTimeDelta() { return Time::deltaTime; }

std::string GetStringBySecond(int32 seconds) {
  if (seconds < 1) return "0秒";
  // Small units drop out as large ones appear: 3661 gives 1时01分, 90,061 gives 1天01时1分.
  int32 day = seconds / SecondPerDay, hour = seconds % SecondPerDay / 3600, minute = seconds % 3600 / 60;
  if (day) return std::to_string(day) + "天" + TwoDigits(hour) + "时" + std::to_string(minute) + "分";
  if (hour) return std::to_string(hour) + "时" + TwoDigits(minute) + "分";
  if (minute) return std::to_string(minute) + "分" + TwoDigits(seconds % 60) + "秒";
  return std::to_string(seconds) + "秒";
}
std::string GetStringBySecond(int32 seconds, std::string_view split) {
  return GetStringBySecond2(seconds, split, true);
}
std::string GetStringBySecond2(int32 seconds, std::string_view split, bool forceShowHour) {
  std::string text, between(split);
  // Hours are not wrapped into days: 90,000 gives 25:00:00 with ":" as split. Without
  // forceShowHour, 65 gives 01:05.
  if (forceShowHour || seconds / 3600 != 0) text = TwoDigits(seconds / 3600) + between;
  return text + TwoDigits(seconds % 3600 / 60) + between + TwoDigits(seconds % 60);
}
std::string GetDownTime(int32 seconds, int32& day, int32& hour, int32& minute, int32& second) {
  day = hour = minute = second = 0;
  // A negative time leaves the parts at 0 and the text empty.
  if (seconds < 0) return "";
  day = seconds / SecondPerDay;
  hour = seconds % SecondPerDay / 3600;
  minute = seconds % 3600 / 60;
  second = seconds % 60;
  // Whole days are taken off first: 90,061 sets day to 1 and returns 01:01:01.
  return GetStringBySecond(seconds % SecondPerDay, ":");
}

}  // namespace TimeUtil

int64 DateTimeExtension::currenttimemillis(DateTime time) { return UnixTicks(time) / DateTime::kTicksPerMillisecond; }
int64 DateTimeExtension::CurrentTimeSeconds(DateTime time) { return UnixTicks(time) / DateTime::kTicksPerSecond; }
