#pragma once
#include "core/Singletons.h"

enum class DailyTaskType : int32 { COMBO = 8, FIRE = 10, ICE, GHOST = 13 };

// Counts for the tasks of a day.
class DailyTaskManager {
 public:
  static Ptr<DailyTaskManager> Instance() { return Singleton<DailyTaskManager>::Instance(); }
  void Record(DailyTaskType type, int32 count, bool needUpdate) { NOT_SHOWN; }
};
