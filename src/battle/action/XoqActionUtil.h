#pragma once
#include <string_view>

#include "core/common/Parsing.h"
#include "engine/scene/SceneObject.h"

// Chores of everything that actions do.
namespace XoqActionUtil {

void Warn(const char* what, std::string_view text);

// What cannot be read is only warned about and counts as 0.
template <class T>
T Parse(std::string_view text) {
  return CommonUtil::Read<T>(text, Warn);
}

// All particles of an object and of everything below it.
void playParticles(Handle<SceneObject> root);
void SetParticlesSpeed(Handle<SceneObject> root, float speed);

}  // namespace XoqActionUtil
