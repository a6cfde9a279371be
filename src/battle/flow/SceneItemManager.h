#pragma once
#include <vector>

#include "core/Singletons.h"

class EntitySceneDropItem;

// Items on the ground. Each is asked every frame whether the hero has come near.
class SceneItemManager final : public BehaviorSingleton<SceneItemManager> {
 public:
  void AddDropEntity(Handle<EntitySceneDropItem> item) { dropEntities_.push_back(item); }
  void RemoveDropEntity(Handle<EntitySceneDropItem> item) { std::erase(dropEntities_, item); }

  void Update() override;

 private:
  std::vector<Handle<EntitySceneDropItem>> dropEntities_;
};
