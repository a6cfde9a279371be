#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"
#include "net/records/WebRecBase.h"

// A task as a web service lists it.
struct TaskInfo {
  int32 taskType = 0, taskCondition = 0, taskProcess = 0;
  std::string taskReward, taskReward4Passport;  // "1001:5;1002:3"
  Map<int32, int32> RewardMap() const { return Rewards(taskReward); }
  Map<int32, int32> Reward4PassportMap() const { return Rewards(taskReward4Passport); }
  void Fields(FieldList& f) {
    f("taskType", taskType)("taskCondition", taskCondition)("taskProcess", taskProcess);
    f("taskReward", taskReward)("taskReward4Passport", taskReward4Passport);
  }

 private:
  static Map<int32, int32> Rewards(const std::string& text);
};
using TaskList = std::vector<Shared<TaskInfo>>;

// The lists of the web service. Times are seconds since 1970.
struct RecDailyTask : WebRecBase {
  int64 taskTime = 0;
  TaskList taskLst;
  int32 DayIndex() const;  // of the server's calendar
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("taskTime", taskTime)("taskLst", taskLst);
  }
};
struct RecAddupTask : WebRecBase {  // nobody asks for it at present
  int64 addupTaskStartTime = 0, addupTaskEndTime = 0;
  bool lotteryStatus = false;
  int32 lotteryNum = 25;
  TaskList taskLst;
  int32 id = 0, loginCnt = 0, passLevelLimit = 0;
  int32 rewardProcess = 0;                                            // points of the highest box that has been opened
  Map<std::string, Map<std::string, std::string>> taskProcessReward;  // points -> item -> count
  bool IsOpen(int64 time) const { return time >= addupTaskStartTime && time < addupTaskEndTime; }
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("addupTaskStartTime", addupTaskStartTime)("addupTaskEndTime", addupTaskEndTime)("lotteryStatus", lotteryStatus);
    f("lotteryNum", lotteryNum)("taskLst", taskLst)("id", id)("loginCnt", loginCnt)("rewardProcess", rewardProcess);
    f("taskProcessReward", taskProcessReward)("passLevelLimit", passLevelLimit);
  }
};

// Under which a task of those lists and the server's record of it are kept.
int32 BuildKey(int32 taskId, int32 condition);
int32 BuildKey(const Proto::Com::TaskInfo& task);
int32 BuildKey(const TaskInfo& task);

// What the player has done, by kinds of tasks.
class TaskCounts {
 public:
  template <class Tasks>
  void Take(const Tasks& tasks) {
    counts.clear();
    for (auto& task : tasks) counts[task.task_id()] = task.task_data();
  }
  void Count(int32 type, int32 count, bool isBest);  // adds it, or keeps the greater one
  // For the server: a record for each listed task of the kind.
  std::vector<Proto::Com::TaskInfo> Report(int32 type, const TaskList& tasks) const;
  Map<int32, int32> counts;
};
