#pragma once
#include "engine/scene/Component.h"

// Marks an effect that content wants to begin later by itself. The effect's own life takes its place.
class PlayParticles final : public Component {
 public:
  bool IsPlayOnAwake = false;
  float delay = 1, fRepeatPlayTimeLen = 10;  // s
  void Fields(FieldList& f) override {
    f("IsPlayOnAwake", IsPlayOnAwake, Optional)("delay", delay, Optional);
    f("fRepeatPlayTimeLen", fRepeatPlayTimeLen, Optional);
  }
};
