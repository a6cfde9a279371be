#pragma once
#include "engine/scene/Component.h"

// The choice of a ranked level for a new room.
class CreateRoomInfoInstanceRank : public Component {
 public:
  static inline int32 targetDifficult = 0, targetInstance = 0;  // that it begins with
};
