#pragma once
#include "core/Singletons.h"

enum class DailyTaskType : int32 {
  GAME_LOGIN = 1,
  LEVEL = 2,
  ENDLESS = 5,
  SENIOR_DODGE = 7,
  COMBO = 8,
  FIRE = 10,
  ICE,
  GHOST = 13,
  WIN_BOSS1,
  WIN_BOSS2,
  WIN_BOSS3,
  WIN_BOSS4,
  WIN_BOSS5,
  WIN_BOSS6,
  WIN_BOSS7,
  WIN_BOSS8,
  WIN_BOSS9,
  SESS_1,
  SESS_2,
  SESS_3,
  SESS_4,
  SESS_5,
  SESS_6,
  SESS_7,
  FENJIE = 36,  // pieces broken down
  GET_WEAPON,
  GET_FIRE_GEM = 39
};

// Counts for the tasks of the day.
class DailyTaskManager {
 public:
  static Ptr<DailyTaskManager> Instance() { return Singleton<DailyTaskManager>::Instance(); }
  void Record(DailyTaskType type, int32 count, bool needUpdate) { NOT_SHOWN; }
};
