/*
 * Rounds, prints and parses numbers. Parsing trims the text and must use up all that is left, so
 * half a number counts as none. The printers format into a local buffer and cut the string to the
 * length they arrive at.
 */
#include "lang/Numbers.h"

#include <charconv>
#include <cstdio>

#include "lang/Text.h"

double RoundEven(double value, int digits) {
  double scale = std::pow(10.0, digits);
  double scaled = value * scale;
  // A large value can overflow once scaled, and dividing infinity back would lose it, so it is
  // returned unrounded. NaN leaves here too.
  if (!std::isfinite(scaled)) return value;
  // In the default rounding mode nearbyint sends halves to the even side: 0.125 with 2 digits
  // becomes 12.5, then 12, then 0.12.
  return std::nearbyint(scaled) / scale;
}

std::string ToText(float value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  char text[32];
  int length = std::snprintf(text, sizeof text, "%.7G", static_cast<double>(value));
  return std::string(text, static_cast<size_t>(length));
}

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  text = Trim(text);
  // from_chars accepts no leading plus. "+5" loses it and parses; "+-5" keeps it and so fails.
  if (text.starts_with('+') && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
  T value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(value)) return std::nullopt;  // the words "inf" and "nan"
  return value;
}
// The template's body is visible only here, so a further number type needs its own line to link.
template std::optional<int32> ParseNumber(std::string_view);
template std::optional<int64> ParseNumber(std::string_view);
template std::optional<uint32> ParseNumber(std::string_view);
template std::optional<uint64> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

// The sign comes on top of the digits: Padded(-7, 2) gives "-07". Negating as unsigned also works
// for the smallest int64, which has no positive counterpart.
std::string Padded(int64 value, int digits) {
  char text[32];
  int length =
      std::snprintf(text, sizeof text, "%s%0*llu", value < 0 ? "-" : "", digits,
                    value < 0 ? 0 - static_cast<unsigned long long>(value) : static_cast<unsigned long long>(value));
  return std::string(text, static_cast<size_t>(length));
}

std::string Decimals(double value, int atMost, int atLeast) {
  double scale = std::pow(10.0, atMost);
  double rounded = std::round(value * scale) / scale;
  char text[512];
  // Replaces a negative zero, so that -0.001 with 2 decimals reads "0" and not "-0".
  int length = std::snprintf(text, sizeof text, "%.*f", atMost, rounded == 0 ? 0.0 : rounded);
  // Only decimals are stripped: 2.5 with atMost 3 and atLeast 2 goes from "2.500" to "2.50", while
  // with atMost 0 the zeros of "100" stay.
  for (int zeros = atMost; zeros > atLeast && text[length - 1] == '0'; zeros--) length--;
  if (text[length - 1] == '.') length--;
  return std::string(text, static_cast<size_t>(length));
}
