#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// Counts to the end of an effect's life and switches itself off then. Its object stays.
class AutoDestroy final : public Component {
 public:
  float delayTime = 0;  // s
  bool fadout = false;

  void RecycleReset() { SetEnabled(true); }
  void RecycleInit() { SetEnabled(false); }
  void Recycled() {
    time_ = 0;
    SetEnabled(false);
  }
  void Update() override {
    time_ += Time::deltaTime;
    if (time_ >= delayTime) SetEnabled(false);
  }
  void Fields(FieldList& f) override { f("delayTime", delayTime, Optional)("fadout", fadout, Optional); }

 private:
  float time_ = 0;  // s
};

// How long an effect lives.
class VFXData final : public Component {
 public:
  float lifeTime = 0;  // s
  void AutoDestroy() {
    auto timer = object->Add<::AutoDestroy>();
    timer->delayTime = lifeTime;
    timer->fadout = true;
  }
  void Fields(FieldList& f) override { f("lifeTime", lifeTime); }
};
