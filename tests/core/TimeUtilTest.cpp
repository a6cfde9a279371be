/*
 * Checks reading and writing of dates, the running server time and durations as texts. The clock
 * is set by hand, so elapsed time is exact. Server time is kept in milliseconds and shown 8 hours
 * ahead of UTC unless another offset is set, which decides where a day begins; the tests put their
 * values right at that border.
 */
#include "core/TimeUtil.h"

namespace {

TEST(DateTime, ReadsAndWritesDates) {
  struct Case {
    const char *text, *shown;  // shown as yyyy-M-d HH:mm:ss.fff, null when it is no date
  };
  for (auto& [text, shown] : {Case{"2024-02-29", "2024-2-29 00:00:00.000"},
                              {"2024/2/9 8:05", "2024-2-9 08:05:00.000"},
                              {" 2024-12-31T23:59:59.5 ", "2024-12-31 23:59:59.500"},
                              {"2024.12.31 08:05:09", "2024-12-31 08:05:09.000"},  // TimeUtil::TimeFormat
                              {"2023-02-29", nullptr},
                              {"2024-01-01 24:00", nullptr},
                              {"2024-01-01 x", nullptr},
                              {"", nullptr},
                              {"0001-01-01", "0001-1-1 00:00:00.000"},
                              {"99999-01-01", nullptr}}) {
    auto date = DateTime::Parse(text);
    EXPECT_EQ(date ? date->Format("yyyy-M-d HH:mm:ss.fff") : "none", shown ? shown : "none") << text;
  }
  // Days count from Sunday as 0, so this Wednesday is 3.
  EXPECT_EQ(DateTime(2024, 5, 1).DayOfWeek(), 3);
  EXPECT_EQ(DateTime(1970, 1, 1), TimeUtil::BaseTime);
}

TEST(TimeUtil, ServerTimeGoesOnFromTheLastAnswer) {
  DateTime::SetUtcNow(DateTime(2024, 5, 1, 12));
  // The answer of the server is tied to the clock at this moment. Two seconds later the time is
  // 1'000'000 + 2'000.
  TimeUtil::Initialize(1'000'000);
  DateTime::SetUtcNow(DateTime(2024, 5, 1, 12, 0, 2));
  EXPECT_EQ(TimeUtil::GetDateTime(), 1'002'000);
  EXPECT_EQ(TimeUtil::GetStartTime(), "2024.05.01 12:00:00");
  // 1'002 seconds are 16 minutes and 42 seconds past midnight in UTC, and 8 hours are added.
  EXPECT_EQ(TimeUtil::GetTime("HH:mm"), "08:16");
  EXPECT_EQ(TimeUtil::GetDateString(0), "1970.01.01 08:00:00");
  EXPECT_EQ(TimeUtil::GetTimeUnix(60, "MM/dd HH:mm"), "01/01 08:01");
  EXPECT_EQ(TimeUtil::GetTimeUnix(60, "d MMM"), "1 Jan");

  // At 16:00 UTC a new day begins 8 hours further east, so one second earlier is another day. With
  // offset 0 both fall on the same one.
  int32 fourPm = 16 * 3600;
  EXPECT_FALSE(TimeUtil::CompareTimeStampOnSameDay(fourPm - 1, fourPm));
  TimeUtil::SetTimeOffset(0);
  EXPECT_TRUE(TimeUtil::CompareTimeStampOnSameDay(fourPm - 1, fourPm));
  TimeUtil::Initialize(fourPm * int64(1000) - 1);  // back to 8 hours: the last millisecond of the day
  // This is the time left in the day in milliseconds: 0 in the last one, 86'399'999 in the first.
  EXPECT_EQ(TimeUtil::GetZeroTime(), 0);
  TimeUtil::Initialize(fourPm * int64(1000));
  EXPECT_EQ(TimeUtil::GetZeroTime(), 86'399'999);
}

TEST(TimeUtil, DatesOfOthersBecomeSeconds) {
  Console::Recording console;
  DateTime date(2024, 5, 1, 12, 0, 0, 0, DateTime::Zone::Utc);
  EXPECT_EQ(TimeUtil::ConvertDateTime2Long(date), 1'714'564'800);
  // A text without a zone is read as local time, so the date is turned into local time before it
  // is written.
  EXPECT_EQ(TimeUtil::ConvertString2Long(date.ToLocalTime().Format("yyyy-MM-dd HH:mm:ss")), 1'714'564'800);
  EXPECT_TRUE(console.entries.empty());
  // An unreadable date gives 0 and one log entry.
  EXPECT_EQ(TimeUtil::ConvertString2Long("soon"), 0);
  EXPECT_EQ(console.entries.size(), 1u);
}

TEST(TimeUtil, DurationsAsTexts) {
  // From an hour on, units leaves the seconds out. Split counts hours past 24, shortSplit omits
  // hours that are zero, and down shows the hours without the days. For 90061 seconds, which is a
  // day, an hour, a minute and a second, split gives 25:01:01 and down 01:01:01.
  struct Case {
    int32 seconds;
    const char *units, *split, *shortSplit, *down;
  };
  for (auto& c : {Case{0, "0秒", "00:00:00", "00:00", "00:00:00"},
                  {65, "1分05秒", "00:01:05", "01:05", "00:01:05"},
                  {125, "2分05秒", "00:02:05", "02:05", "00:02:05"},
                  {3600, "1时00分", "01:00:00", "01:00:00", "01:00:00"},
                  {36000, "10时00分", "10:00:00", "10:00:00", "10:00:00"},
                  {90061, "1天01时1分", "25:01:01", "25:01:01", "01:01:01"}}) {
    int32 day, hour, minute, second;
    EXPECT_EQ(TimeUtil::GetStringBySecond(c.seconds), c.units);
    EXPECT_EQ(TimeUtil::GetStringBySecond(c.seconds, ":"), c.split);
    EXPECT_EQ(TimeUtil::GetStringBySecond2(c.seconds, ":", false), c.shortSplit);
    EXPECT_EQ(TimeUtil::GetDownTime(c.seconds, day, hour, minute, second), c.down);
    // The four parts together must give back the seconds, so the day missing from the text is
    // still handed out.
    EXPECT_EQ(((day * 24 + hour) * 60 + minute) * 60 + second, c.seconds);
  }
}

}  // namespace
