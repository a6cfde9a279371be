/*
 * Looks up scene objects, from the scene's roots by path or below a given object by name. A search
 * below an object asks that object's own Find first and then goes down into its children in turn,
 * so the first branch with a match wins. Without a match the handle is null.
 */
#include "core/common/SceneSearch.h"

#include "engine/scene/Scenes.h"

namespace CommonUtil {

Handle<SceneObject> Find(std::string_view path) {
  if (path.empty()) return nullptr;
  return Scenes::Find(path);
}

Handle<SceneObject> FindHiddenRoot(std::string_view name) {
  if (auto active = Find(name)) return active;
  return Scenes::FindRoot(name);
}

std::string GetTransPath(Handle<SceneObject> node) { return node->Path().substr(1); }

Handle<SceneObject> FindTransform(Handle<SceneObject> root, std::string_view name, bool ignoreActive) {
  if (!root) return nullptr;
  auto found = root->Find(name);
  // An inactive match may be refused here without ending the search: the children are tried next.
  if (found && (ignoreActive || found->ActiveSelf())) return found;
  for (SceneObject* child : root->Children())
    if (auto below = FindTransform(child, name, true)) return below;
  return nullptr;
}

Handle<SceneObject> FindTransformExclude(Handle<SceneObject> root, std::string_view name, std::string_view excluded) {
  // A match with the excluded name ends the whole search; the children are not tried for another.
  if (auto found = root->Find(name)) return found->name == excluded ? nullptr : found;
  for (SceneObject* child : root->Children())
    if (auto below = FindTransform(child, name, true)) return below;
  return nullptr;
}

}  // namespace CommonUtil
