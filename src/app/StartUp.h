#pragma once
#include <string>

#include "engine/scene/Component.h"

// From the first frame to the moment when everything is loaded.
class StartUp final : public Component {
 public:
  static Handle<StartUp> Begin();  // in the start scene

  bool isReady = false;
  std::string error;  // why there can be no game

  void Start() override { StartRoutine(Run()); }

 private:
  Routine Run();
};
