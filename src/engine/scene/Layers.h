#pragma once
#include "lang/Types.h"

// Scene objects stand on one of 32 layers; a mask has a bit for each. These are the engine's own.
class Layers {
 public:
  static constexpr int32 kIgnoreRaycast = 2;
  static constexpr int32 kUI = 5;
  static constexpr int32 kEverything = -1;

  static constexpr int32 Mask(int32 layer) { return static_cast<int32>(1u << (static_cast<uint32>(layer) & 31)); }
};
