#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

Handle<SceneObject> FirstSpawnPoint(int32 groupID);  // absent: the level has no such group

// The spawn points of a group of the level, each with a size: who stands at one of them is reached by messages.
class SpawnAreas {
 public:
  explicit SpawnAreas(int32 groupID);
  bool IsEmpty() const { return points_.empty(); }
  bool Hold(Vector3 place) const;

 private:
  std::vector<Handle<SceneObject>> points_;
};
