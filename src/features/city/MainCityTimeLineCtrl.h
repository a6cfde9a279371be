#pragma once
#include <array>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Animator;

// On the city's object "TimeLine": its cutscenes and set pieces.
class MainCityTimeLineCtrl final : public Component {
 public:
  static inline Handle<MainCityTimeLineCtrl> Instance;  // absent outside of the city

  Handle<Animator> tree;                                  // under which the hero sleeps
  Handle<SceneObject> Book_obj;                           // from which the levels are chosen
  Handle<SceneObject> Book_timeline, BookShot_timeline;   // it opens: the first time, and later
  std::array<Handle<SceneObject>, 10> FragmentTimelines;  // by area
  Handle<Animator> blackAnimated_Gold_eff;                // the chest of the gold
  Handle<SceneObject> JieSuan_Boss_BaoZha_eff;            // it bursts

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
