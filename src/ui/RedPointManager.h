#pragma once
#include "core/Singletons.h"

// The marks that say where there is something to do.
class RedPointManager {
 public:
  static Ptr<RedPointManager> Instance() { return Singleton<RedPointManager>::Instance(); }

  void CheckEquipSoulCoreCanAdvanced() { NOT_SHOWN; }
  void CheckEquipSoulCoreCanUpgrade() { NOT_SHOWN; }
  void CheckEquipSoulCoreCanLvUp() { NOT_SHOWN; }
};
