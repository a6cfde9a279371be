#pragma once
#include "engine/scene/Routine.h"
#include "lang/Statics.h"

class Microphone {
 public:
  static Microphone& Get() { return Global<Microphone>(); }

  bool isAuthorized = false;
  bool willAllow = false;  // what the player answers when asked

  Shared<Operation> RequestAuthorization();  // done in the next frame

  bool isOn = false;
  std::vector<float> heard;  // since somebody has taken it; Speech::kRate samples a second
};
