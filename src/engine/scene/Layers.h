#pragma once
#include <string_view>

#include "lang/Types.h"

// Scene objects stand on one of 32 layers; a mask has a bit for each.
class Layers {
 public:
  static constexpr int32 kIgnoreRaycast = 2, kUI = 5;
  static constexpr int32 kEverything = -1;

  static int32 Find(std::string_view name);  // -1 for an unknown one
  static constexpr int32 Mask(int32 layer) { return static_cast<int32>(1u << (static_cast<uint32>(layer) & 31)); }
};
