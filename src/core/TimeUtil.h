#pragma once
#include <string>
#include <string_view>

#include "core/time/DateTime.h"

// The server's clock and calendar as this client knows them. Server times count from 1970 in UTC, in ms when they are
// int64 and in seconds when they are int32; the calendar is that time moved by TimeOffset.
namespace TimeUtil {

inline constexpr int32 SecondPerDay = 86400, SecondPerHour = 3600;
inline constexpr std::string_view TimeFormat = "yyyy.MM.dd HH:mm:ss";
inline constexpr DateTime BaseTime(621'355'968'000'000'000, DateTime::Zone::Utc);
inline constexpr int64 kDefaultOffset = 8 * 3600 * 1000;
inline int64 TimeOffset = kDefaultOffset;  // ms

void Initialize(int64 timestamp);  // the server's time right now; the offset goes back to 8 hours
void SetTimeOffset(int64 offset);
int64 GetServerTimestamp();  // as given to Initialize
// The device's clock at that moment.
std::string GetStartTime();
float GetStartTimestamp();

int64 GetDateTime();  // the server's time now, ms
DateTime GetDate(int64 milliseconds);
DateTime GetDate(int32 seconds);
DateTime GetDate();
std::string GetDateString(int64 milliseconds, std::string_view format = TimeFormat);
std::string GetDateString();
std::string GetTime(std::string_view format);
std::string GetTimeUnix(int64 seconds, std::string_view format = TimeFormat);
int64 GetZeroTime();  // ms to the last one of the server's day
bool CompareTimeStampOnSameDay(int32 seconds1, int32 seconds2);

int64 GetUnixTimestamp();  // the device's clock, ms since 1970
int64 ConvertDateTime2Long(DateTime time);
int64 ConvertString2Long(std::string_view time);  // 0 and an error entry when it is no date
float GetTimeDelta();

std::string GetStringBySecond(int32 seconds);                                               // 1分05秒
std::string GetStringBySecond(int32 seconds, std::string_view split);                       // 01:02:05
std::string GetStringBySecond2(int32 seconds, std::string_view split, bool forceShowHour);  // hours only if there are
std::string GetDownTime(int32 seconds, int32& day, int32& hour, int32& minute, int32& second);  // days are not in it

}  // namespace TimeUtil

namespace DateTimeExtension {
int64 currenttimemillis(DateTime time);  // since 1970, no zone taken into account
int64 CurrentTimeSeconds(DateTime time);
}  // namespace DateTimeExtension
