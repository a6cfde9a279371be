#pragma once
#include "core/Singletons.h"

enum class AddupTaskType : int32 { POT = 5, QTE = 7, GHOST = 11 };

// Counts for the tasks that add up over an activity.
class AddupTaskManager {
 public:
  static Ptr<AddupTaskManager> Instance() { return Singleton<AddupTaskManager>::Instance(); }
  void Record(AddupTaskType type, int32 count, bool needUpdate = false) { NOT_SHOWN; }
};
