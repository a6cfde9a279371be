#pragma once
#include "engine/scene/SceneObject.h"

// Lets the trail of an effect run out after its head has gone.
class EffectDisappearCtrl final : public Component {
 public:
  Handle<SceneObject> Trail, Head;
  float DelayTime = 0;  // s

  void StartDisapple(Action<> ended) {
    if (Head) Head->SetActive(false);
    StartRoutine(WaitForDelay(ended));
  }
  void Fields(FieldList& f) override {
    f("Trail", Trail, Optional)("Head", Head, Optional)("DelayTime", DelayTime, Optional);
  }

 private:
  Routine WaitForDelay(Action<> ended) {
    AWAIT(Seconds(DelayTime));
    if (Head) Head->SetActive(true);  // whole again for the next time
    ended();
  }
};
