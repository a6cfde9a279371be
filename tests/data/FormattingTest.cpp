/*
 * Checks how times, attribute values, amounts, durations and role names turn into text. The
 * fixture fills the language table with short markers, so that the expected strings show which
 * entry was used and where its numbers went. Many cases are tables with an input just below and
 * just above a change of unit. The display language is global, and the fixture sets it to zh_CN
 * for each test.
 */
#include "data/Formatting.h"

#include "account/ServerInfo.h"
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/Language.h"
#include "data/Tables.h"
#include "data/data_language.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"

namespace {

struct Formatting : TablesTest {
  Formatting() {
    // The rows have to be in place before the two load calls below. In 'two', the escapes of C++
    // and of the text format together leave a backslash and an n in the value, not a real line
    // break.
    Put<Data::Language>(
        "language",
        {"StringId: 'day' Value: '<day>'", "StringId: 'hour' Value: '<hour>'", "StringId: 'minute' Value: '<minute>'",
         "StringId: 'two' Value: 'a\\\\nb'", "StringId: 'UICommon_UnitYI' Value: '{0} YI'",
         "StringId: 'UICommon_UnitWAN' Value: '{0} WAN'", "StringId: 'UICommon_UnitThousand' Value: '{0} Thousand'",
         "StringId: 'UICommon_UnitMillion' Value: '{0} Million'", "StringId: 'login_queuetime_min' Value: '{0} min'",
         "StringId: 'login_queuetime_overhour' Value: 'over {0} h'", "StringId: 'timeUtil_second' Value: '{0} s'",
         "StringId: 'timeUtil_min_second' Value: '{0} min {1} s'",
         "StringId: 'timeUtil_min_second_one' Value: '{0} min 0{1} s'",
         "StringId: 'timeUtil_hour_min' Value: '{0} h {1} min'",
         "StringId: 'timeUtil_hour_min_one' Value: '{0} h 0{1} min'",
         "StringId: 'timeUtil_day_hour' Value: '{0} d {1} h'",
         "StringId: 'timeUtil_day_hour_one' Value: '{0} d 0{1} h'"});
    AppGlobal::WordsLanguage = LanguageType::zh_CN;
    data->loadLanguageDatas();
    data->putLanguageInDictionary();
  }
};

TEST_F(Formatting, Times) {
  // Differences between the formats: FormatTimeStr lets hours run past 99 and turns negatives into
  // 0. The detailed one shows 0 days, while the ones with days leave them out. FormatMs cuts and
  // doesn't round, so 39 ms with two digits gives 03, and 0 digits means all three. The date is in
  // UTC+8, which is why second 0 reads 08:00.
  std::pair<std::string, const char*> cases[] = {
      {Ex::FormatTimeStr(3725), "01:02:05"},
      {Ex::FormatTimeStr(360000), "100:00:00"},
      {Ex::FormatTimeStr(-5), "00:00:00"},
      {Ex::FormatTimeStrDetail(59), "0<day>00:00:59"},
      {Ex::FormatTimeStrDetail(90061), "1<day>01:01:01"},
      {Ex::FormatTimeStrWithDays(59), "00<hour>00<minute>"},
      {Ex::FormatTimeStrWithDays(90060), "1<day>01<hour>01<minute>"},
      {Ex::FormatTimeStr2WithDays(90000), "1<day> 01:00"},
      {Ex::FormatTimeStr2WithDays(3660), "01:01"},
      {Ex::FormatSec(3600), "60:00"},
      {Ex::FormatOnlyMs(65030), "01:05.030"},
      {Ex::FormatMs(65030), "01:05:030"},
      {Ex::FormatMs(65039, 2), "01:05.03"},
      {Ex::FormatMs(65999, 1), "01:05.9"},
      {Ex::FormatMs(65999, 0), "01:05.999"},
      {Ex::FormatTimeStrWithFormat(0, "yyyy-MM-dd HH:mm"), "1970-01-01 08:00"},
  };
  for (auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST_F(Formatting, DaysChangeAtTheServersMidnight) {
  EXPECT_EQ(Ex::Convert2DayIndex_CCT(57599), 0);
  // Midnight at UTC+8 is 16:00 UTC, and 16 * 3600 = 57600.
  EXPECT_EQ(Ex::Convert2DayIndex_CCT(57600), 1);
  EXPECT_EQ(Ex::Convert2DayIndex(86399), 0);
  Store()->LastServerTime = MakeShared<ServerTimeRes>(ServerTimeRes{"", 1});
  // The 1 in the server's record moves the change of day forward, so the last second of the UTC
  // day already belongs to day 1.
  EXPECT_EQ(Ex::Convert2DayIndex(86399), 1);
}

TEST_F(Formatting, AttributeValues) {
  using namespace Proto::CS;
  // Rates are stored in tenths of a percent, so 150 gives 15.0%, while plain values such as Hp
  // stay as they are. The flag decides whether the percent sign is written.
  EXPECT_EQ(Ex::SetValToStringType(150, EWT_Crit), "15.0%");
  EXPECT_EQ(Ex::SetValToStringType(150, EWT_Hp), "150");
  EXPECT_EQ(Ex::SetValToStringType(123.4f, EWT_DefensePenetration, true), "12.3%");
  EXPECT_EQ(Ex::SetValToStringType(123.4f, EWT_FullResis, false), "12.3");
  EXPECT_EQ(Ex::SetValToStringType(120, EWT_CritDamage, false), "12");
  // A speed with a fraction is rounded up, from 12.1 to 13.
  EXPECT_EQ(Ex::SetValToStringType(12.1f, EWT_Speed, true), "13");
}

TEST_F(Formatting, Amounts) {
  struct {
    int32 amount;
    const char *chinese, *english;
  } cases[] = {
      {9999, "9999", "9999"},
      {12340, "12340", "12.34 Thousand"},
      {99999, "99999", "100 Thousand"},
      {123456, "12.35 WAN", "123.5 Thousand"},
      {150000, "15 WAN", "150 Thousand"},
      {1234567, "123.5 WAN", "1234.6 Thousand"},
      {12345678, "1235 WAN", "12.35 Million"},
      {123456789, "1.23 YI", "123.5 Million"},
      {1234567890, "12.3 YI", "1234.6 Million"},
  };
  // Chinese counts in 10^4 and 10^8 and leaves amounts up to 99999 as they are: 123456 / 10^4 =
  // 12.3456 gives 12.35. English changes earlier: 99999 / 1000 = 99.999 rounds to 100, and the
  // zeros after the point are dropped.
  for (auto& c : cases) {
    AppGlobal::WordsLanguage = LanguageType::zh_CN;
    EXPECT_EQ(Ex::ChangeCurrencyByW(c.amount), c.chinese);
    AppGlobal::WordsLanguage = LanguageType::en;
    EXPECT_EQ(Ex::ChangeCurrencyByW(c.amount), c.english);
  }
}

TEST_F(Formatting, QueueAndLogTexts) {
  struct {
    int32 readyTime, queue;
    const char* text;
  } cases[] = {{30, 5, "1 min"}, {600, 0, "10 min"}, {7200, 0, "over 1 h"}, {0, 12, "12 min"}, {0, 0, ""}};
  // A ready time goes before the place in the queue: 30 s round up to 1 min although 5 are
  // waiting. Without it the queue's number is taken as minutes, and with neither there is no text.
  for (auto& c : cases) {
    ServerInfo server;
    server.readyTime = c.readyTime;
    server.queue = c.queue;
    EXPECT_EQ(Ex::GetQueueText(&server), c.text);
  }
  EXPECT_EQ(Ex::GetQueueText(nullptr), "");

  Proto::Com::RoleAttrLayer layer;
  layer.set_hp(5);
  layer.set_attack(7);
  // Fields that were never set are written as 0, so the columns stay in place for each record.
  EXPECT_EQ(Ex::ToStr(layer), "Proto.Com.RoleAttrLayer:\t5\t0\t0\t0\t7");
}

TEST_F(Formatting, DurationsInTwoUnits) {
  // The two largest units are shown. If the second is below 10, the entry ending in _one is used,
  // whose text has the extra 0: 60 s are 1 min and 0 s, written 00. 4260 s are 3600 + 660, so 11
  // min need none.
  std::pair<int32, const char*> cases[] = {
      {59, "59 s"},         {60, "1 min 00 s"},  {3599, "59 min 59 s"},       {3600, "1 h 00 min"},
      {4260, "1 h 11 min"}, {86400, "1 d 00 h"}, {86400 + 36000, "1 d 10 h"},
  };
  for (auto& [seconds, text] : cases) EXPECT_EQ(CommonUtil::GetStringBySecond(seconds), text);
  EXPECT_EQ(CommonUtil::GetUITextWithoutLineBreak("two"), "ab");
}

TEST_F(Formatting, NamesOfRoles) {
  Console::Recording log;
  // These keys have no row in the table, so the key itself comes back as the text and tells which
  // rule was broken.
  const std::string empty = "uiRegisterSubDesc_5", tooLong = "uiRegisterSubDesc_6", tooShort = "uiRegisterSubDesc_7",
                    forbidden = "uiRegisterSubDesc_8";
  // Width counts, not the number of characters: eight Chinese characters, eleven capitals or
  // sixteen small letters fit, and one more is too long. Of several forbidden characters the first
  // is named. A line break is refused too, but only a visible character is put into the message.
  std::pair<const char*, std::string> cases[] = {
      {"", empty},
      {"一二三四五六七八", ""},
      {"一二三四五六七八九", tooLong},
      {"ABCDEFGHIJK", ""},
      {"ABCDEFGHIJKL", tooLong},
      {"abcdefghijklmnop", ""},
      {"abcdefghijklmnopq", tooLong},
      {"一", tooShort},
      {"a,b|", forbidden + ","},
      {"a\nb", forbidden},
      {"a\nb:", forbidden + ":"},
  };
  for (auto& [name, error] : cases) {
    // Starts with an old text to show that a good name clears it.
    std::string why = "old";
    EXPECT_EQ(CommonUtil::CheckNameRule(name, why), error.empty()) << name;
    EXPECT_EQ(why, error) << name;
  }
  EXPECT_EQ(CommonUtil::GetCharLength("😀"), 4);
  EXPECT_EQ(CommonUtil::Utf_To_Ansi("aé一b"), "a??b");
  // One mark for each byte here, three for the Chinese character; the other direction above gives
  // one for each character.
  EXPECT_EQ(CommonUtil::Ansi_To_Utf("a一b"), "a???b");
}

}  // namespace
