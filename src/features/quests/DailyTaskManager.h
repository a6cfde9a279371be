#pragma once
#include "core/Singletons.h"

enum class DailyTaskType : int32 { COMBO = 8, GHOST = 13, GET_WEAPON = 37, GET_FIRE_GEM = 39 };

// Counts for the tasks of a day.
class DailyTaskManager {
 public:
  static Ptr<DailyTaskManager> Instance() { return Singleton<DailyTaskManager>::Instance(); }
  void Record(DailyTaskType type, int32 count, bool needUpdate) { NOT_SHOWN; }
};
