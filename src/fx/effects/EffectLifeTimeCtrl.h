/*
 * Counts its time down every frame and, once that drops below zero, destroys its object if it has
 * been told to.
 */
#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// Destroys its object after a while.
class EffectLifeTimeCtrl final : public Component {
 public:
  float fTimeLen = 0;  // s
  bool bDestroyOnPlayEnd = false;

  void SetLifeTimeLen(float seconds) { fTimeLen = seconds; }
  void SetDestroyOnEnd(bool destroy) { bDestroyOnPlayEnd = destroy; }
  void Update() override {
    fTimeLen -= Time::deltaTime;
    if (fTimeLen >= 0) return;
    // Winds the clock up again, so an object that is kept comes back here after another 100 s and
    // not every frame.
    fTimeLen = 100;
    if (bDestroyOnPlayEnd) DestroyNow(object);
  }
  void Fields(FieldList& f) override {
    f("fTimeLen", fTimeLen, Optional)("bDestroyOnPlayEnd", bDestroyOnPlayEnd, Optional);
  }
};
