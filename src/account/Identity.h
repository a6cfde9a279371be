#pragma once
#include <string>

#include "lang/Types.h"

// Who and what this client is, for requests and records.
namespace CommonUtil {

std::string GetReallyDeviceId();  // fixed after the first answer
int32 GetChannelID();
std::string GetGameVersion();  // at most three parts: "1.2.3"
int32 GetServerID();           // chosen on the login screen
std::string GetAccountType();
inline std::string GetConfigVersion() { return "0.0.1"; }
inline std::string GetProtocalVersion() { return "V01"; }

}  // namespace CommonUtil
