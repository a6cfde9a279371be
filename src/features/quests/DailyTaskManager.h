#pragma once
#include "core/Singletons.h"

enum class DAILY_TASK_TYPE : int32 {
  LEVEL = 2,
  ENDLESS = 5,
  WIN_BOSS1 = 14,
  WIN_BOSS2,
  WIN_BOSS3,
  WIN_BOSS4,
  WIN_BOSS5,
  WIN_BOSS6,
  WIN_BOSS7,
  WIN_BOSS8,
  WIN_BOSS9
};

// Counts for the tasks of the day.
class DailyTaskManager {
 public:
  static Ptr<DailyTaskManager> Instance() { return Singleton<DailyTaskManager>::Instance(); }
  void Record(DAILY_TASK_TYPE type, int32 count, bool needUpdate) { NOT_SHOWN; }
};
