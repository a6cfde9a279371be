#pragma once
#include <string>

#include "core/Singletons.h"

// How the people of the city feel about the hero, and what comes of it.
class SensibilityEventManager {
 public:
  static Ptr<SensibilityEventManager> Instance() { return Singleton<SensibilityEventManager>::Instance(); }

  static std::string GetEventSign(const std::string& event) { NOT_BUILT; }  // how it has gone
  static void SensibilityChange(int32 id, const std::string& param, bool tells) { NOT_BUILT; }
  void Init() { NOT_BUILT; }                           // for a new scene
  void MainCityTriggerSensilityEvent() { NOT_BUILT; }  // the hero comes home
  bool CheckSensibilityCds(int32 id) { NOT_BUILT; }
  bool CheckRole_JobCds(int32 id);  // -1: every job
};
