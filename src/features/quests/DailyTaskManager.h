#pragma once
#include "core/Singletons.h"

enum class DailyTaskType : int32 { GAME_LOGIN = 1, COMBO = 8, FIRE = 10, ICE, GHOST = 13, SESS_1 = 23, SESS_2, SESS_3, SESS_4, SESS_5, SESS_6, SESS_7 };

// Counts for the tasks of a day.
class DailyTaskManager {
 public:
  static Ptr<DailyTaskManager> Instance() { return Singleton<DailyTaskManager>::Instance(); }
  void Record(DailyTaskType type, int32 count, bool needUpdate) { NOT_SHOWN; }
};
