#pragma once
#include "core/Singletons.h"

// Gives a scene the cameras that its level doesn't have itself.
class SeperateSceneCfgManger final : public BehaviorSingleton<SeperateSceneCfgManger> {
 public:
  void InitHeroCameras() { NOT_BUILT; }
};
