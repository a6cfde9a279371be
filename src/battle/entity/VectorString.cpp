/*
 * Splits text at its bars and divides by 100: "150|0|-50|-1" gives (1.5, 0, -0.5) and direction
 * -1.
 */
#include "battle/entity/VectorString.h"

#include "core/ex/Parse.h"

Vector3 ParseVectorString(std::string_view text, int32* direc) {
  const auto parts = Split(text, '|');
  if (direc) *direc = parts.size() == 4 ? Ex::ParseInt(parts[3]) : 1;
  if (parts.size() < 3) return {};
  return Vector3{Ex::ParseFloat(parts[0]), Ex::ParseFloat(parts[1]), Ex::ParseFloat(parts[2])} / 100;
}
