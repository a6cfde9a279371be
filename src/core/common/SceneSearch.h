#pragma once
#include <string>
#include <string_view>

#include "engine/scene/SceneObject.h"

namespace CommonUtil {

// From a root, with or without "/" before it. Only what is active is found.
Handle<SceneObject> Find(std::string_view path);
// The same, and after that roots by their name, inactive ones too.
Handle<SceneObject> FindHiddenRoot(std::string_view name);
std::string GetTransPath(Handle<SceneObject> node);  // "root/child"

// By name or path, depth first. What is inactive counts below the first level anyway.
Handle<SceneObject> FindTransform(Handle<SceneObject> root, std::string_view name, bool ignoreActive);
// Nothing when the object found right under the root has the excluded name.
Handle<SceneObject> FindTransformExclude(Handle<SceneObject> root, std::string_view name, std::string_view excluded);

}  // namespace CommonUtil
