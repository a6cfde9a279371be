#pragma once
#include "core/Singletons.h"

enum class AddupTaskType : int32 {
  EVALUATE = 4,
  POT,
  QTE = 7,
  SENIOR_DODGE = 9,
  GHOST = 11,
  ENDLESS = 19,
  VS_BOSS1,
  GEM_LAY = 22,
  COLLECT
};

// Counts for the tasks that add up over an activity.
class AddupTaskManager {
 public:
  static Ptr<AddupTaskManager> Instance() { return Singleton<AddupTaskManager>::Instance(); }
  void Record(AddupTaskType type, int32 count, bool needUpdate = false) { NOT_SHOWN; }
};
