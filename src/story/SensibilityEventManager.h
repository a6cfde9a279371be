#pragma once
#include "core/Singletons.h"

// How the people of the city feel about the hero, and what comes of it.
class SensibilityEventManager {
 public:
  static Ptr<SensibilityEventManager> Instance() { return Singleton<SensibilityEventManager>::Instance(); }

  void Init() { NOT_BUILT; }  // for a new scene
  void MainCityTriggerSensilityEvent() { NOT_BUILT; }  // the hero comes home
  bool CheckSensibilityCds(int32 id) { NOT_BUILT; }
  bool CheckRole_JobCds(int32 id);  // -1: every job
};
