#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// At the tip of a blade: the light that it leaves in the air when it is fast, as far as its hilt, the object above.
class BladeSweep final : public Component {
 public:
  float time = 0.16f;  // s until it has faded
  Color color{0.1f, 0.68f, 0.86f, 1};
  void Fields(FieldList& f) override { f("time", time, Optional)("color", color, Optional); }
};
