#pragma once
#include <string>

#include "core/Singletons.h"

// What the hero can touch in a level.
class SceneInteractionManager final : public BehaviorSingleton<SceneInteractionManager> {
 public:
  void PlayAnim(const std::string& name) { NOT_BUILT; }  // of the hero
  void FinishAnimPlay() { NOT_BUILT; }                   // he has done so
};
