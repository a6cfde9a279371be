#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/NamedEnum.h"
#include "lang/Numbers.h"

// Reading the texts that stand in tables.
namespace Ex {

// What can't be read gives the other value.
int32 ParseInt(std::string_view text, int32 otherwise = 0);
float ParseFloat(std::string_view text, float otherwise = 0);
bool ParseBool(std::string_view text, bool otherwise = false);  // "True" and "False" in any case
uint64 ParseUlong(std::string_view text, uint64 otherwise = 0);
// "1,2,3". With too few numbers the other value; a part that is none counts as 0.
Vector3 ParseVector3(std::string_view text, Vector3 otherwise = {});
Vector2 ParseVector2(std::string_view text, Vector2 otherwise = {});

// Strict: one part that is no number, or an unknown name, and the step is given up.
std::vector<int32> SplitToListInt(std::string_view text, char separator);
template <NamedEnum E>
E Convert(std::string_view name) {
  auto value = ParseEnum<E>(name);
  if (!value) Give("unknown name: " + std::string(name));
  return *value;
}

}  // namespace Ex
