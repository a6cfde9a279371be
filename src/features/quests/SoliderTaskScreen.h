#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// A book with the tasks of the day and those that add up over an activity.
class SoliderTaskScreen : public ScreenBase {
 public:
  void HandleDailyTaskInfo(const Proto::Com::DailyTaskInfo& record) { NOT_SHOWN; }
  void HandleAddupTaskInfo(const Proto::Com::AddupTaskInfo& record) { NOT_SHOWN; }
  void HandleReceiveTask(bool status) { NOT_SHOWN; }
};
