#pragma once
#include "engine/scene/Component.h"

// The plate above a player's head.
class PlayerProfile final : public Component {
 public:
  static void SetGlobalShowSwitch(bool show) { sGlobalShowSwitch = show; }
  static inline bool sGlobalShowSwitch = true;  // plates are shown at all
};
