#include "lang/Numbers.h"

#include <charconv>
#include <cstdio>

double RoundEven(double value, int digits) {
  double scale = std::pow(10.0, digits);
  double scaled = value * scale;
  if (!std::isfinite(scaled)) return value;
  return std::nearbyint(scaled) / scale;
}

std::string ToText(float value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  char text[32];
  int length = std::snprintf(text, sizeof text, "%.7G", static_cast<double>(value));
  return std::string(text, static_cast<size_t>(length));
}
