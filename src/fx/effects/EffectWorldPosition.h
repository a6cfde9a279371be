#pragma once
#include "engine/scene/SceneObject.h"

// Stays with a part of itself that it leaves behind in the scene.
class EffectWorldPosition final : public Component {
 public:
  Handle<SceneObject> TargetTransform;

  void Start() override {
    if (!TargetTransform) return;
    TargetTransform->SetParent(nullptr);
    Destroy(TargetTransform, 5);
    isStarted_ = true;
  }
  void LateUpdate() override {
    if (isStarted_ && TargetTransform) object->SetPosition(TargetTransform->Position());
  }
  void Fields(FieldList& f) override { f("TargetTransform", TargetTransform, Optional); }

 private:
  bool isStarted_ = false;
};
