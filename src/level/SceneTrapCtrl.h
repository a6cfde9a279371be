#pragma once
#include "engine/scene/Component.h"

// A blade or log that travels through a level and hurts the hero on its way.
class SceneTrapCtrl final : public Component {
 public:
  static inline bool IsPause = false;  // none moves
};
