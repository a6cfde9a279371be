/*
 * Cuts the name of a type or function out of __PRETTY_FUNCTION__, whose wording depends on the
 * compiler.
 */
#pragma once
#include <string_view>

// The class's full name with its namespace: "EffectManager", "Data::Foe".
template <class T>
constexpr std::string_view TypeName() {
  std::string_view text = __PRETTY_FUNCTION__;
  // Starts behind the marker's four characters. GCC may list more after a semicolon, while Clang
  // closes with a bracket, so either ends the name.
  size_t begin = text.find("T = ") + 4;
  return text.substr(begin, text.find_first_of(";]", begin) - begin);
}

// "NetDataMgr::HandlerMailList"
template <auto Function>
constexpr std::string_view FunctionName() {
  std::string_view text = __PRETTY_FUNCTION__;
  size_t begin = text.find("Function = ") + 11;
  return text.substr(begin, text.find_first_of(";]", begin) - begin);
}
