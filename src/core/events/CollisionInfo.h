#pragma once
#include "engine/physics/Physics.h"

// Data of events about a hit.
struct CollisionInfo {
  RaycastHit Hit;
};
