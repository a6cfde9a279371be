#include "battle/flow/BattleLogicManager.h"

#include "core/common/SceneSearch.h"

Handle<SceneObject> BattleLogicManager::GetTarget(Handle<SceneObject> root, const std::string& path) {
  const size_t slash = path.find('/');
  if (slash == std::string::npos) return root;
  std::string_view below = std::string_view(path).substr(slash + 1);
  const std::string self = root->name + "/";  // a path may begin with the root itself
  if (below.starts_with(self)) below.remove_prefix(self.size());
  if (auto node = root->Find(below)) return node;
  auto node = CommonUtil::FindTransform(root, below, false);
  return node ? node : root;
}
