#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Light final : public Component {
 public:
  Color color;
  float intensity = 1;
  float range = 10;
  void Fields(FieldList& f) override {
    f("color", color, Optional)("intensity", intensity, Optional)("range", range, Optional);
  }
};
