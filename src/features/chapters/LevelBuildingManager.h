#pragma once
#include "core/Singletons.h"

// Buildings of a level that players visit: which of them stand, and what they give.
class LevelBuildingManager final : public BehaviorSingleton<LevelBuildingManager> {
 public:
  void Init() { NOT_SHOWN; }  // for the level being loaded
  void Awake() override { AwakeDontDestroyOnLoad(); }
};
