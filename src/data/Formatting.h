#pragma once
#include <string>

#include "Forward.h"
#include "lang/Types.h"

struct ServerInfo;

// Times, attribute values and amounts as the screens show them.
namespace Ex {

// Durations in seconds; below 0 counts as 0.
std::string FormatTimeStr(int64 seconds);           // "01:02:05", beyond a day "100:00:00"
std::string FormatTimeStrDetail(int64 seconds);     // "1<day>01:02:05", always with days
std::string FormatTimeLeft(int64 seconds);          // "01:02:05", from a day on "1<day>01:02:05"
std::string FormatTimeStrWithDays(int64 seconds);   // "01<hour>02<minute>", from a day on "1<day>01<hour>02<minute>"
std::string FormatTimeStr2WithDays(int64 seconds);  // "01:02", from a day on "1<day> 01:02"
std::string FormatSec(int32 seconds);               // "62:05"
std::string FormatOnlyMs(int32 milliseconds);       // "01:05.030"
std::string FormatMs(int32 milliseconds);           // "01:05:030"
std::string FormatMs(int32 milliseconds, int32 decimals);  // 1 or 2, otherwise 3; what comes after is cut off
std::string FormatTimeStrWithFormat(int64 unixSeconds, const std::string& format);  // on the server's calendar

// Number of the day; daily things are new when it changes.
int32 Convert2DayIndex(int64 unixSeconds);      // on the server's calendar
int32 Convert2DayIndex_CCT(int64 unixSeconds);  // at UTC+8

// Some attributes are kept per mille and shown in per cent.
// Keys of the language table: "EwtHp", "EwpHead".
std::string GetAttributeName(Proto::CS::EquipWashType type);
std::string GetWearPosName(Proto::Com::EquipWearPos position);
std::string SetValToStringType(int32 value, Proto::CS::EquipWashType type);
std::string SetValToStringType(float value, Proto::CS::EquipWashType type, bool percentSign);

// Amounts, large ones in units of the player's language.
std::string ChangeCurrencyByW(int32 amount);
std::string ChangeCurrencyEn(int32 amount);

std::string GetQueueText(const ServerInfo* server);  // how long the login queue will take; empty when nobody waits

// For the log.
std::string ToStr(const Proto::Com::RoleAttrLayer& layer);
std::string ToStr(const Proto::CS::BattleHpMpInfo& info);

}  // namespace Ex

namespace ExPoint {
std::string ToStr(const Proto::CS::Point& point);  // "<1, 2, 3>"
}
