#pragma once
#include "engine/scene/Listed.h"
#include "engine/scene/Maths.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(LightKind, Sun, Point);

class Light final : public Listed<Light> {
 public:
  LightKind kind = LightKind::Sun;  // shines everywhere along its forward axis, or around itself
  Color color;
  float intensity = 1;
  float range = 10;  // m
  void Fields(FieldList& f) override {
    f("kind", kind, Optional)("color", color, Optional)("intensity", intensity, Optional)("range", range, Optional);
  }
};
