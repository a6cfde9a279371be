#pragma once
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

class EntitySceneObj;

// What falls to the ground in a battle scene, from whom, and who picks it up.
class SceneDropingManager final : public BehaviorSingleton<SceneDropingManager> {
 public:
  static inline int32 treasureInInstance = 0;
  static inline int32 treasureOpenCount = 0;

  Vector3 bossDiePosition;
  std::vector<Shared<Proto::Com::InstanceDropItem>> guildPlunderDropList;
  std::vector<Shared<Proto::Com::InstanceDropItem>> exDropItem, allDropItemList;

  void InitDropping() { NOT_BUILT; }  // for a new level
  void BrokenObjDrop(Handle<EntitySceneObj> object);
  void DropBoom(const std::vector<Proto::Com::InstanceDropItem>& items, Vector3 position, bool isSettle) { NOT_BUILT; }
};
