#pragma once
#include <vector>

#include "engine/scene/Maths.h"

struct XoqTrapItemDataArea {
  Vector3 deltaPos;  // in the trap's frame
  float radius = 0;
};

// Where a trap of a level hurts, and how.
struct XoqTrapItemData {
  Vector3 position;
  Quaternion rotation;
  int32 hurtID = 0;
  std::vector<XoqTrapItemDataArea> dataArea;
};
