#pragma once
#include <optional>
#include <string>

#include "lang/Types.h"

// What the screens of phone accounts check before they ask the service.
namespace QevSDK::QevCommonUtil {

inline constexpr const char* kAreaCode = "+86";

bool checkPhone(const std::string& phone);
bool CheckVerifyCode(const std::string& code);
bool CheckIdentify(const std::string& identity);                       // its length
std::optional<int32> GetAgeFromIdentity(const std::string& identity);  // nothing when there is no such birthday
int64 GetTimestamp();                                                  // s, the server's clock
std::string GetHowLongSinceLastTime(int64 lastTimestamp);              // "5 min ago", or the day

}  // namespace QevSDK::QevCommonUtil
