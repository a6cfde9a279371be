#pragma once
#include <optional>

#include "core/Singletons.h"
#include "features/quests/tasks/TaskInfo.h"

enum class DailyTaskType : int32 {
  GAME_LOGIN = 1,
  LEVEL,
  TOSA,
  LOL,
  ENDLESS,
  WARRIORTRAIL,
  SENIOR_DODGE,
  COMBO,
  BLOCK_SHIELD,
  FIRE,
  ICE,
  BS,
  GHOST,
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
  KILL_WITH_1,
  KILL_WITH_2,
  KILL_WITH_3,
  KILL_WITH_4,
  KILL_WITH_5,
  KILL_WITH_6,
  FENJIE,  // pieces broken down
  GET_WEAPON,
  STRENGTH_WEAPON,
  GET_FIRE_GEM,
  COG_BOSS
};

// Counts for the tasks of the day, from the server's first record on.
class DailyTaskManager {
 public:
  static Ptr<DailyTaskManager> Instance() { return Singleton<DailyTaskManager>::Instance(); }
  void InitData(const Proto::Com::DailyTaskInfo& record);
  // With needUpdate it is the best of the day, otherwise so many more.
  void Record(DailyTaskType type, int32 count, bool needUpdate);
  void FetchTasks(Action<> then = nullptr);  // those of today, unless they are there; `then` also when none come
  void RecordLogin();                        // today's

  struct DailyTaskData : TaskCounts {
    int32 DayIndex = 0;  // on the server's calendar
  };
  std::optional<DailyTaskData> taskData;
};
