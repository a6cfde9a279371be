#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

// By how much ringing a bell changes the level's count of treasures; its image is so many levels above the hero.
int32 TreasureOfBell(int32 levelsAbove);

// Places for the invasion points of a level: somewhere in the circles of their areas, yet not in a row.
class InvasionSpots {
 public:
  Vector3 Next(Handle<SceneObject> area);

 private:
  std::vector<float> taken_;  // x offsets on the unit circle
};
