#pragma once
#include "engine/scene/Component.h"

// Calls one action again and again, in game time.
class InvokeRepeat final : public Component {
 public:
  void Begin(Action<> action, float time, float timeRepeat);
  void End();

 private:
  void InnerAction();
  Action<> repeatingAction_;
};
