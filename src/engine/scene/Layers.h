#pragma once
#include <string_view>

#include "lang/Types.h"

// Scene objects stand on one of 32 layers; a mask has a bit for each.
class Layers {
 public:
  static constexpr int32 kIgnoreRaycast = 2, kUI = 5;
  static constexpr int32 kEverything = -1;

  static constexpr int32 Find(std::string_view name) {  // -1 for an unknown one
    for (int32 layer = 0; layer < 32; layer++)
      if (!name.empty() && kNames[layer] == name) return layer;
    return -1;
  }
  static constexpr int32 Mask(int32 layer) { return static_cast<int32>(1u << (static_cast<uint32>(layer) & 31)); }

 private:
  // The project's layers, by number.
  static constexpr std::string_view kNames[32] = {
      // clang-format off
      "Default", "TransparentFX", "Ignore Raycast", "", "Water", "UI", "UI3DObject", "Floor",
      "CameraDec", "Wall", "AirWall", "ClimbDec", "monster", "hero", "NetHero", "FightingArea",
      "RefreshPoint", "TombStone", "Translucent", "shadow_active_object", "Distortion",
      // clang-format on
  };
};
