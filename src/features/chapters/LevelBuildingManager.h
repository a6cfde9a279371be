#pragma once
#include "core/Singletons.h"
#include "engine/scene/SceneObject.h"

// Buildings of a level that players visit: which of them stand, and what they give.
class LevelBuildingManager final : public BehaviorSingleton<LevelBuildingManager> {
 public:
  Map<int32, Handle<SceneObject>> levelBuildingGoDic, levelBuildingTriggerGoDic;  // by building

  void Init() { NOT_SHOWN; }  // for the level being loaded
  void DestroyAll() {
    for (auto* objects : {&levelBuildingGoDic, &levelBuildingTriggerGoDic})
      for (auto& [id, object] : std::exchange(*objects, {})) Destroy(object);
  }
  void CreateLevelBuilding(int32 buildingId, Handle<SceneObject> place) { NOT_SHOWN; }
  void EnterBulidingEditState(int32 buildingId) { NOT_SHOWN; }  // the hero stands at it
  void ExitBulidingEditState() { NOT_SHOWN; }
  void Awake() override { AwakeDontDestroyOnLoad(); }
};
