#pragma once
#include "Forward.h"
#include "features/quests/tasks/TaskInfo.h"
#include "ui/Screen.h"

class SoliderTaskContentControl;
class SoliderTaskScreenControl;

enum class TASK_TYPE : int32 { DAILY, ADDUP };

// A book with the tasks of the day and those that add up over an activity, two on each spread.
class SoliderTaskScreen final : public Screen<SoliderTaskScreenControl> {
 public:
  using Status = Shared<Proto::Com::TaskInfo>;
  void FetchTask(TASK_TYPE _taskType);  // turns to those

  // ---- From the servers
  void HandleDailyTaskInfo(const Proto::Com::DailyTaskInfo& _info);
  void HandleAddupTaskInfo(const Proto::Com::AddupTaskInfo& _info);
  void HandleReceiveTask(bool _status);

  void OnLoadSuccess() override;
  void OnClickedSystemHelp() override;
  void OnClose() override;
  void Update() override;

 private:
  struct Tab {
    TaskList tasks;
    Map<int32, Status> status;  // by the key of its task
    int32 spread = 0;
  };
  template <class Tasks>
  void TakeStatus(TASK_TYPE type, const Tasks& tasks);
  Tab& Of(TASK_TYPE type) { return tabs_[static_cast<size_t>(type)]; }
  int32 Spreads();

  void FetchDaily();
  void FetchAddup();
  void CheckAddup();  // there are times without them
  void ShowTab(TASK_TYPE type);
  void ShowBook();
  void ShowPage(Handle<SoliderTaskContentControl> page, int32 task);
  void ShowBookmarks();
  void SetInFlip(bool on);
  struct InFlip;
  Routine OpenBook();
  void TurnTo(int32 spread) { StartRoutine(Flip(spread)); }
  Routine Flip(int32 spread);
  void OnDragPanel(Vector2 delta);
  void Claim(const Proto::Com::TaskInfo& claim);
  void CountDown();

  TASK_TYPE curTaskType = TASK_TYPE::DAILY;
  Tab tabs_[2];
  int32 waitTagCounter = 2;  // answers before it opens
  int32 dailyTaskIndex = 0;  // the server's day
  int64 addupStartTime = 0, addupEndTime = 0;
  bool bHaveDrag = false;  // a page has been turned since the press
  bool bIsInFlip = false;
  TASK_TYPE receiveTaskType = TASK_TYPE::DAILY;
  Status receiveTaskInfo;  // claimed last; absent before
};
