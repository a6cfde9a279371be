#pragma once
#include "engine/scene/Component.h"

// Launches the emissions of an attack, one after another.
class XoqEmissionGroup final : public Component {
 public:
  static inline bool isPause = false;  // neither groups nor emissions go on
};
