#pragma once
#include <string>

#include "lang/Types.h"

// How this client names itself to the services.
namespace GameCommon {

inline constexpr const char* IDG = "05609984";  // id of the game
inline constexpr const char* WEB_PV = "06";     // version of the web requests

const std::string& SECRET_KEY();  // signs web requests
bool isPrd();
std::string ENV();  // "PRD" or "DEV"
int32 SERVER_ID();
inline std::string GetPlatform() { return "tencent"; }
inline std::string GameName() { return "quv"; }
std::string Version();   // "0.6.5"
std::string Versions();  // "0.6.5.1.1.9.010"
std::string Channel();

}  // namespace GameCommon
