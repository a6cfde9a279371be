#pragma once
#include <cmath>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

#include "lang/Abandon.h"
#include "lang/Types.h"

// Whole-number division; the step that divides by zero is given up.
template <class T>
[[gnu::always_inline]] inline T Div(T a, std::type_identity_t<T> b) {
  if (b == 0) Give("division by zero");
  return b == -1 ? static_cast<T>(0 - a) : static_cast<T>(a / b);
}
template <class T>
[[gnu::always_inline]] inline T Mod(T a, std::type_identity_t<T> b) {
  if (b == 0) Give("remainder by zero");
  return b == -1 ? T(0) : static_cast<T>(a % b);
}

// Drops the fraction. Not a number gives 0, out of range the smallest value.
inline int32 ToInt(double value) {
  if (std::isnan(value)) return 0;
  if (value <= -2147483649.0 || value >= 2147483648.0) return std::numeric_limits<int32>::min();
  return static_cast<int32>(value);
}
inline int64 ToLong(double value) {
  if (std::isnan(value)) return 0;
  if (value < -9223372036854775808.0 || value >= 9223372036854775808.0) return std::numeric_limits<int64>::min();
  return static_cast<int64>(value);
}

// Halves go to the even neighbour: 0.5 gives 0, 1.5 and 2.5 give 2.
double RoundEven(double value, int digits = 0);

// Shortest text with up to 7 significant digits, as floats are shown everywhere: "0.1", "1E+10", "-3".
std::string ToText(float value);

// The number that a text holds, and nothing besides blanks around it; absent otherwise. int32, int64, uint32, uint64,
// float and double, always in decimal and with "." as the point.
template <class T>
std::optional<T> ParseNumber(std::string_view text);

// At least so many digits, filled with zeros: Padded(7, 2) gives "07".
std::string Padded(int64 value, int digits);
// At most so many decimals, none that says nothing: Decimals(1.50, 2) gives "1.5". Halves go away from zero.
std::string Decimals(double value, int atMost, int atLeast = 0);
