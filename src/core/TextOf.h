/*
 * Picks the conversion at compile time from the type, taking the first branch that fits. The order
 * matters: bool and char are integral types as well, so behind the integral branch true would read
 * "1" and 'A' would read "65".
 */
#pragma once
#include <concepts>
#include <exception>
#include <string>

#include "lang/NamedEnum.h"
#include "lang/Numbers.h"

// How a value reads in logs and joined texts. What is absent gives an empty text.
template <class T>
std::string TextOf(const T& value) {
  if constexpr (std::is_same_v<T, std::nullptr_t>) {
    return "";
  } else if constexpr (std::is_convertible_v<T, const char*>) {
    // Must come before the string_view branch, since a string_view cannot be built from a null
    // pointer.
    const char* text = value;
    return text ? text : "";
  } else if constexpr (std::is_convertible_v<T, std::string_view>) {
    return std::string(std::string_view(value));
  } else if constexpr (std::is_same_v<T, bool>) {
    return value ? "True" : "False";
  } else if constexpr (std::is_same_v<T, char>) {
    return std::string(1, value);
  } else if constexpr (NamedEnum<T>) {
    return NameOf(value);
  } else if constexpr (std::is_enum_v<T>) {
    return std::to_string(static_cast<int64>(value));
  } else if constexpr (std::is_same_v<T, float>) {
    return ToText(value);
  } else if constexpr (std::is_floating_point_v<T>) {
    return Decimals(value, 15);
  } else if constexpr (std::is_integral_v<T>) {
    return std::to_string(value);
  } else if constexpr (std::is_base_of_v<std::exception, T>) {
    return value.what();
  } else if constexpr (requires { std::string_view(value.name); }) {
    return value.name;  // scene objects
  } else {
    // Tests for presence, then converts what is inside: an optional holding false reads "False",
    // an empty one "".
    return value ? TextOf(*value) : "";  // optional values, pointers and handles
  }
}
