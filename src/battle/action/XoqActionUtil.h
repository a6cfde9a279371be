#pragma once
#include <string_view>

#include "engine/scene/SceneObject.h"
#include "lang/NamedEnum.h"

// Chores of everything that actions do.
namespace XoqActionUtil {

// What cannot be read is only warned about and counts as 0.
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

// All particles of an object and of everything below it.
void playParticles(Handle<SceneObject> root);
void SetParticlesSpeed(Handle<SceneObject> root, float speed);

}  // namespace XoqActionUtil
