#pragma once
#include "engine/scene/Component.h"

// Slows the hero in shallow water and draws rings around its feet.
class WalkInWaterControl final : public Component {
 public:
  static inline bool IsInWater = false;
};
