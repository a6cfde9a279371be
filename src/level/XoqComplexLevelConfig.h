#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"

class EntityBase;

// The level as its file describes it.
class XoqComplexLevelConfig {
 public:
  static Ptr<XoqComplexLevelConfig> Instance() { return Singleton<XoqComplexLevelConfig>::Instance(); }

  Handle<SceneObject> hero;

  std::vector<Handle<SceneObject>> GetGroupPosByID(int32 groupID) { NOT_BUILT; }  // spawn points
  void LoadEnemyCameraXmlInPlayer(const std::string& enemyCamera, Handle<EntityBase> entity) { NOT_BUILT; }
};
