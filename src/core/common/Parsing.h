#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/NamedEnum.h"

// Texts of tables and editor files as values. What cannot be read is logged and counts as 0.
namespace CommonUtil {

int32 ParseName(const EnumNames& names, std::string_view text);

template <class T>
T Parse(std::string_view text) {  // an enumeration, by exact name
  return static_cast<T>(ParseName(NamesOf(T()), text));
}
template <>
int32 Parse(std::string_view text);
template <>
float Parse(std::string_view text);
template <>
bool Parse(std::string_view text);
template <>
uint64 Parse(std::string_view text);
template <>
Vector3 Parse(std::string_view text);  // "1,2,3"

template <class T>
std::vector<T> ParseToArray(std::string_view text, char separator);  // int32 or float

Vector3 GetPosBySplit(std::string_view text, std::string_view separators);  // any of these characters

}  // namespace CommonUtil
