#pragma once
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/NamedEnum.h"

// Texts of tables and editor files as values. What cannot be read is logged and counts as 0.
namespace CommonUtil {

using Report = void (*)(const char* what, std::string_view text);
void LogError(const char* what, std::string_view text);

int32 ParseName(const EnumNames& names, std::string_view text, Report report = LogError);

// The report hears of whatever can't be read.
template <class T>
T Read(std::string_view text, Report report) {  // an enumeration, by exact name
  return static_cast<T>(ParseName(NamesOf(T()), text, report));
}
template <>
int32 Read(std::string_view text, Report report);
template <>
float Read(std::string_view text, Report report);
template <>
bool Read(std::string_view text, Report report);
template <>
uint64 Read(std::string_view text, Report report);

// The same, logged as an error. An empty text is no error where a number is wanted.
template <class T>
T Parse(std::string_view text) {
  constexpr bool isNumber = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;
  return isNumber && text.empty() ? T() : Read<T>(text, LogError);
}
template <>
Vector3 Parse(std::string_view text);  // "1,2,3"

template <class T>
std::vector<T> ParseToArray(std::string_view text, char separator);  // int32 or float

Vector3 GetPosBySplit(std::string_view text, std::string_view separators);  // any of these characters

}  // namespace CommonUtil
