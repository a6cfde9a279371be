/*
 * Turns times, attribute values and amounts into the texts shown on screen. The duration functions
 * share small helpers that each cut one part out of a number of seconds; the exported functions
 * that clamp do so first, because the helpers expect 0 or more. Day numbers come from shifting the
 * time by a zone and dividing by the length of a day. Amounts go through a table of steps, and the
 * first step that fits decides unit and decimals. Words such as day, hour or a unit come from the
 * language table, so the results depend on the current language.
 */
#include "data/Formatting.h"

#include "account/ServerInfo.h"
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/TimeUtil.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_pvp.pb.h"
#include "cs/cs_space.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"

namespace Ex {

static constexpr int32 kHour = 3600;
static constexpr int32 kDay = 24 * kHour;

static std::string Two(int64 number) { return Padded(number, 2); }

// --- durations ---

static std::string Hours(int64 seconds) { return Two(seconds / kHour); }
// Drops whole hours first: 3725 seconds leave 125, which gives 2 minutes. Whole days are whole
// hours too, so callers need not cut them off before.
static std::string Minutes(int64 seconds) { return Two(seconds % kHour / 60); }
// Hours do not wrap at 24. A caller that prints days separately has to pass only the rest of the
// day.
static std::string Clock(int64 seconds) { return Hours(seconds) + ":" + Minutes(seconds) + ":" + Two(seconds % 60); }
static std::string Days(int64 seconds) { return std::to_string(seconds / kDay) + GetUIText("day"); }

std::string FormatTimeStr(int64 seconds) { return Clock(std::max<int64>(seconds, 0)); }

std::string FormatTimeStrDetail(int64 seconds) {
  seconds = std::max<int64>(seconds, 0);
  // 90061 seconds are 1 day and a rest of 3661, so the clock part reads "01:01:01".
  return Days(seconds) + Clock(seconds % kDay);
}

std::string FormatTimeLeft(int64 seconds) {
  return seconds < kDay ? FormatTimeStr(seconds) : FormatTimeStrDetail(seconds);
}

std::string FormatTimeStrWithDays(int64 seconds) {
  seconds = std::max<int64>(seconds, 0);
  // The day part is left out below one day, so no zero days are shown.
  std::string days = seconds < kDay ? "" : Days(seconds);
  return days + Hours(seconds % kDay) + GetUIText("hour") + Minutes(seconds) + GetUIText("minute");
}

std::string FormatTimeStr2WithDays(int64 seconds) {
  seconds = std::max<int64>(seconds, 0);
  // Trim removes blanks that the translated word for day may carry, so exactly one space stands
  // before the clock.
  std::string days = seconds < kDay ? "" : std::string(Trim(Days(seconds))) + " ";
  return days + Hours(seconds % kDay) + ":" + Minutes(seconds);
}

std::string FormatSec(int32 seconds) { return Two(seconds / 60) + ":" + Two(seconds % 60); }

std::string FormatOnlyMs(int32 milliseconds) { return FormatMs(milliseconds, 3); }

std::string FormatMs(int32 milliseconds) {
  // 65030 splits into 65 seconds and 30 thousandths; the padding to three digits keeps the 30 from
  // reading as 300.
  return FormatSec(milliseconds / 1000) + ":" + Padded(milliseconds % 1000, 3);
}

std::string FormatMs(int32 milliseconds, int32 decimals) {
  int32 thousandths = milliseconds % 1000;
  // Integer division cuts instead of rounding: 990 thousandths with one decimal give 9, so no
  // carry into the seconds is needed.
  std::string fraction = decimals == 2   ? Two(thousandths / 10)
                         : decimals == 1 ? std::to_string(thousandths / 100)
                                         : Padded(thousandths, 3);
  return FormatSec(milliseconds / 1000) + "." + fraction;
}

std::string FormatTimeStrWithFormat(int64 unixSeconds, const std::string& format) {
  // The calendar helper is given milliseconds.
  return TimeUtil::GetDateString(unixSeconds * 1000, format);
}

// --- days ---

int32 Convert2DayIndex(int64 unixSeconds) {
  auto& reply = Store()->LastServerTime;
  // Until a server time reply has arrived the zone is 0 and days change at midnight UTC.
  int64 zone = reply ? reply->TimeZone : 0;  // hours
  // With zone 8, 57600 seconds (16:00 UTC) become 86400 and so day 1, while one second earlier is
  // still day 0.
  return static_cast<int32>((unixSeconds + zone * kHour) / kDay);
}

int32 Convert2DayIndex_CCT(int64 unixSeconds) { return static_cast<int32>((unixSeconds + 8 * kHour) / kDay); }

// --- attribute values ---

static bool IsPerMille(Proto::CS::EquipWashType type) {
  using namespace Proto::CS;
  // The first test takes a whole range of the enum, so a value numbered between these two counts
  // as per mille without being named here.
  return (type >= EWT_Crit && type <= EWT_FullResis) || type == EWT_CritDamage || type == EWT_CritDamageResis ||
         type == EWT_PhyBonus || type == EWT_PhyReduction || type == EWT_DefensePenetration;
}

// 125 per mille are 12.5 per cent.
static std::string Percent(double perMille) { return Decimals(perMille / 10, 1, 1) + "%"; }

std::string GetAttributeName(Proto::CS::EquipWashType type) {
  return Replace(Proto::CS::EquipWashType_Name(type), "EWT_", "Ewt");
}

std::string GetWearPosName(Proto::Com::EquipWearPos position) {
  return Replace(Proto::Com::EquipWearPos_Name(position), "EWP_", "Ewp");
}

std::string SetValToStringType(int32 value, Proto::CS::EquipWashType type) {
  return IsPerMille(type) ? Percent(value) : std::to_string(value);
}

std::string SetValToStringType(float value, Proto::CS::EquipWashType type, bool percentSign) {
  // Plain values are rounded up, so 12.1 is shown as 13.
  if (!IsPerMille(type)) return Decimals(std::ceil(value), 0);
  // Without the sign the value is made whole before the division; dividing by 10.0 rather than 10
  // keeps the tenth.
  return percentSign ? Percent(value) : Decimals(ToInt(value) / 10.0, 1);
}

// --- amounts ---

struct Step {
  float from;  // smallest amount that is written like this
  // The amount is divided by this before the text of the key is filled in.
  int32 unit;
  int decimals;
  const char* key;
};

// Steps must run from the largest "from" to the smallest, since the first match wins. The
// comparison is made in float, whose neighbours lie 8 apart near 100,000,000, so 99,999,999
// already counts as 100,000,000.
template <size_t N>
static std::string Shortened(int32 amount, const Step (&steps)[N]) {
  for (const Step& step : steps)
    if (static_cast<float>(amount) >= step.from) {
      const double scale = std::pow(10.0, step.decimals);  // before the division, which leaves no exact halves
      // 12,345 with unit 1,000 and two decimals: 1,234,500 / 1,000 = 1234.5, rounded to 1235,
      // shown as 12.35. The scale is a double, so the product cannot overflow int32.
      return GetUIText(step.key, {Decimals(std::round(amount * scale / step.unit) / scale, step.decimals)});
    }
  // Amounts below the last step, negative ones included, are written out in full.
  return std::to_string(amount);
}

std::string ChangeCurrencyByW(int32 amount) {
  if (AppGlobal::WordsLanguage != LanguageType::zh_CN) return ChangeCurrencyEn(amount);
  // The same unit appears with fewer decimals as amounts grow: 12,345,678 is divided by 10,000 and
  // shown as 1235.
  static constexpr Step kSteps[] = {
      {1'000'000'000, 100'000'000, 1, "UICommon_UnitYI"}, {100'000'000, 100'000'000, 2, "UICommon_UnitYI"},
      {10'000'000, 10'000, 0, "UICommon_UnitWAN"},        {1'000'000, 10'000, 1, "UICommon_UnitWAN"},
      {100'000, 10'000, 2, "UICommon_UnitWAN"},
  };
  return Shortened(amount, kSteps);
}

std::string ChangeCurrencyEn(int32 amount) {
  // Millions start only at 10,000,000, so 1,234,567 still becomes 1234.6 thousand.
  static constexpr Step kSteps[] = {
      {100'000'000, 1'000'000, 1, "UICommon_UnitMillion"},
      {10'000'000, 1'000'000, 2, "UICommon_UnitMillion"},
      {100'000, 1'000, 1, "UICommon_UnitThousand"},
      {10'000, 1'000, 2, "UICommon_UnitThousand"},
  };
  return Shortened(amount, kSteps);
}

// --- other texts ---

std::string GetQueueText(const ServerInfo* server) {
  if (!server) return "";
  if (server->readyTime >= kHour) return GetUIText("login_queuetime_overhour", {"1"});
  // Below a minute counts as 1, and 150 seconds give 2. Without a ready time the queue number
  // itself is taken as the minutes.
  int32 minutes = server->readyTime >= 1 ? std::max(server->readyTime / 60, 1) : server->queue;
  return minutes >= 1 ? GetUIText("login_queuetime_min", {std::to_string(minutes)}) : "";
}

template <class Record, class... Values>
static std::string Listed(const Record& record, Values... values) {
  std::string text = record.GetTypeName() + ":\t";
  ((text += std::to_string(values) + "\t"), ...);
  // Each value is followed by a tab; the last one is removed.
  text.pop_back();
  return text;
}

std::string ToStr(const Proto::Com::RoleAttrLayer& layer) {
  return Listed(layer, layer.hp(), layer.hp_recovery(), layer.mp(), layer.mp_recovery(), layer.attack());
}

std::string ToStr(const Proto::CS::BattleHpMpInfo& info) {
  return Listed(info, info.role_id(), info.cur_hp(), info.cur_mp());
}

}  // namespace Ex

std::string ExPoint::ToStr(const Proto::CS::Point& point) {
  return "<" + std::to_string(point.x()) + ", " + std::to_string(point.y()) + ", " + std::to_string(point.z()) + ">";
}
