#pragma once
#include "engine/scene/World.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Hands.h"
#include "tests/StarterContent.h"
#include "ui/GameUIRoots.h"

// A test with the game's own top of all widgets, its dialogs open.
class GameUI : public StarterContent {
 public:
  void SetUp() override;
  static void OpenTop();  // the top of all widgets, with its dialogs

  // Opens it and waits until it is there.
  template <class T>
  static Handle<T> Show(ScreenActions actions = {}) {
    GameUIRoots::Open<T>(std::move(actions));
    World::AdvanceFor(0.1f);
    return GameUIRoots::Get<T>();
  }
};
