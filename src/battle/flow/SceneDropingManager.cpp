#include "battle/flow/SceneDropingManager.h"

#include "battle/entity/EntitySceneObj.h"
#include "battle/unit/UnitSceneObjInfo.h"

void SceneDropingManager::BrokenObjDrop(Handle<EntitySceneObj> object) {
  if (!object->sceneObjInfo->dropItems.empty()) NOT_BUILT;
}
