#pragma once
#include "engine/scene/Component.h"

// Names the difficulty for a moment.
class HardModeTips : public Component {
 public:
  void ShowHardMode(int32 mode) { NOT_SHOWN; }
};
