#pragma once
#include <string>

#include "engine/scene/Component.h"

// Begins the game with its first scene. Its AppInitializer and the states of the application lead on from there; this
// tells the program how far they are.
class StartUp final : public Component {
 public:
  static Handle<StartUp> Begin();

  bool isReady = false;  // everything is loaded
  std::string error;     // why there can be no game

  void Update() override;
};
