/*
 * Checks phone numbers, codes and identity numbers by their form, and turns birthdays and
 * timestamps into ages and short texts by the server's clock.
 */
#include "account/sdk/QevCommonUtil.h"

#include "core/TimeUtil.h"
#include "data/Language.h"
#include "lang/Text.h"
#include "net/records/ServerTimeRes.h"

namespace QevSDK::QevCommonUtil {

bool checkPhone(const std::string& phone) {
  return phone.size() == 11 && phone[0] == '1' && phone.find_first_not_of("0123456789") == std::string::npos;
}
bool CheckVerifyCode(const std::string& code) { return Units(code) == 4; }
bool CheckIdentify(const std::string& identity) {
  return !Trim(identity).empty() && (Units(identity) == 15 || Units(identity) == 18);
}

std::optional<int32> GetAgeFromIdentity(const std::string& identity) {
  // Fifteen digits carry a birthday with a two-digit year, so "900102" becomes "19900102";
  // eighteen carry all eight digits. Check the length with CheckIdentify first: substr throws on
  // fewer than 12 characters.
  const std::string born = identity.size() == 15 ? "19" + identity.substr(6, 6) : identity.substr(6, 8);
  auto birthday = DateTime::Parse(born.substr(0, 4) + "-" + born.substr(4, 2) + "-" + born.substr(6));
  if (born.find_first_not_of("0123456789") != std::string::npos || !birthday) return std::nullopt;
  const DateTime now = TimeUtil::GetDate();
  if (now < *birthday) return 0;
  // True counts as 1 in the subtraction: born on 1990-06-15, one is 34 - 1 = 33 on 2024-06-14.
  const bool isStillToCome = std::pair(now.Month(), now.Day()) < std::pair(birthday->Month(), birthday->Day());
  return now.Year() - birthday->Year() - isStillToCome;
}

int64 GetTimestamp() { return TimeUtil::GetDateTime() / 1000; }

std::string GetHowLongSinceLastTime(int64 lastTimestamp) {
  const int64 passed = GetTimestamp() - lastTimestamp;
  // A time in the future gives a negative difference and lands here too. Below, division rounds
  // down: 150 s are 2 minutes.
  if (passed < 60) return GetUIText("sdkJustNow");
  if (passed < 3600) return GetUIText("sdkMinutesAgo", {std::to_string(passed / 60)});
  if (passed < 86400) return GetUIText("sdkHoursAgo", {std::to_string(passed / 3600)});
  return TimeHere(lastTimestamp, "MM-dd");
}

}  // namespace QevSDK::QevCommonUtil
