#pragma once
#include "engine/scene/Maths.h"

struct Ray {
  Vector3 origin;
  Vector3 direction;  // of any length; zero meets nothing
  Vector3 At(float distance) const { return origin + direction.Normalized() * distance; }
};
