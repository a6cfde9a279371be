/*
 * Turns table texts into numbers, flags and vectors. The Parse functions never fail, but fall back
 * to the caller's value, while SplitToListInt gives up the whole list at the first bad part.
 */
#include "core/ex/Parse.h"

#include "lang/Text.h"

int32 Ex::ParseInt(std::string_view text, int32 otherwise) { return ParseNumber<int32>(text).value_or(otherwise); }
float Ex::ParseFloat(std::string_view text, float otherwise) { return ParseNumber<float>(text).value_or(otherwise); }
uint64 Ex::ParseUlong(std::string_view text, uint64 otherwise) { return ParseNumber<uint64>(text).value_or(otherwise); }
bool Ex::ParseBool(std::string_view text, bool otherwise) {
  std::string word = Lower(Trim(text));
  // Words other than these two, "1" and "0" included, give the fallback.
  return word == "true" ? true : word == "false" ? false : otherwise;
}

Vector3 Ex::ParseVector3(std::string_view text, Vector3 otherwise) {
  auto parts = Split(text, ',');
  // Parts beyond the third are ignored. The fallback serves only for too few parts: "1,x,3" gives
  // (1, 0, 3).
  if (parts.size() < 3) return otherwise;
  return {ParseFloat(parts[0]), ParseFloat(parts[1]), ParseFloat(parts[2])};
}
Vector2 Ex::ParseVector2(std::string_view text, Vector2 otherwise) {
  auto parts = Split(text, ',');
  if (parts.size() < 2) return otherwise;
  return {ParseFloat(parts[0]), ParseFloat(parts[1])};
}

std::vector<int32> Ex::SplitToListInt(std::string_view text, char separator) {
  std::vector<int32> numbers;
  // An empty text is a list without numbers, not a mistake.
  if (text.empty()) return numbers;
  for (auto& part : Split(text, separator)) {
    auto number = ParseNumber<int32>(part);
    if (!number) Give("not a list of numbers: " + std::string(text));
    numbers.push_back(*number);
  }
  return numbers;
}
