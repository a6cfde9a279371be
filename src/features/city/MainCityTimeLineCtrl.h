#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Animator;

// On the city's object "TimeLine": its cutscenes and set pieces.
class MainCityTimeLineCtrl final : public Component {
 public:
  static inline Handle<MainCityTimeLineCtrl> Instance;  // absent outside of the city

  Handle<Animator> tree;  // under which the hero sleeps

  Routine Load() {
    NOT_SHOWN;
    co_return;
  }
  Routine LoadDrawCard() {  // what the guild camp shares with the city
    NOT_SHOWN;
    co_return;
  }
  void Awake() override { Instance = this; }
};
