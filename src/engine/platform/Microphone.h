#pragma once
#include "engine/scene/Routine.h"
#include "lang/Statics.h"

class Microphone {
 public:
  static Microphone& Get() { return Global<Microphone>(); }

  bool isAuthorized = false;
  bool willAllow = false;                    // what the player answers when asked
  Shared<Operation> RequestAuthorization();  // done in the next frame

  bool isOn = false;        // somebody listens
  std::vector<float> said;  // since he last took it: Speech
};
