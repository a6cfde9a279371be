#pragma once
#include <optional>

#include "core/Singletons.h"
#include "features/quests/tasks/TaskInfo.h"

enum class AddupTaskType : int32 {
  GAME_TIME = 1,  // minutes
  RTN_FROM_MAINCITY,
  TIME_IN_MAINCITY,
  EVALUATE,  // bits of the tips that have been seen
  POT,
  HEAVY_ATK,
  QTE,
  LIGHT_ATK,
  SENIOR_DODGE,
  BLOCK_SHIELD,
  GHOST,
  BS,
  USE_WITH_1,
  USE_WITH_2,
  USE_WITH_3,
  USE_WITH_4,
  USE_WITH_5,
  USE_WITH_6,
  ENDLESS,
  VS_BOSS1,
  STRENGTH,
  GEM_LAY,
  COLLECT
};

// Counts for the tasks that add up over an activity, from the server's first record on.
class AddupTaskManager {
 public:
  static Ptr<AddupTaskManager> Instance() { return Singleton<AddupTaskManager>::Instance(); }
  void InitData(const Proto::Com::AddupTaskInfo& record);
  // With needUpdate it is the best of all times, otherwise so many more.
  void Record(AddupTaskType type, int32 count, bool needUpdate = false);

  struct AddupTaskData : TaskCounts {
    int64 StartTime = 0, EndTime = 0;  // s since 1970
  };
  std::optional<AddupTaskData> taskData;
};
