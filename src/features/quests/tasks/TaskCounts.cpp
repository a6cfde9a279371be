/*
 * Packs an id and a condition into one integer key, keeps a running number for each kind of task,
 * and turns those numbers into records for the server. In a key, id 3 with condition 5 gives 3 *
 * 1048576 + 5 = 3145733.
 */
#include "com/com_task.pb.h"
#include "data/Formatting.h"
#include "features/quests/tasks/TaskInfo.h"

int32 RecDailyTask::DayIndex() const { return Ex::Convert2DayIndex(taskTime); }

// A condition of 2^20 or more runs into the id.
int32 BuildKey(int32 taskId, int32 condition) { return taskId << 20 | condition; }
int32 BuildKey(const Proto::Com::TaskInfo& task) { return BuildKey(task.task_id(), task.task_condition()); }
int32 BuildKey(const TaskInfo& task) { return BuildKey(task.taskType, task.taskCondition); }

// The first count of a kind is stored as it is. After that, a stored 5 and a new 3 give 5 with
// isBest and 8 without.
void TaskCounts::Count(int32 type, int32 count, bool isBest) {
  auto* known = counts.Find(type);
  if (!known)
    counts[type] = count;
  else
    *known = isBest ? std::max(*known, count) : *known + count;
}

std::vector<Proto::Com::TaskInfo> TaskCounts::Report(int32 type, const TaskList& tasks) const {
  std::vector<Proto::Com::TaskInfo> report;
  for (auto& task : tasks) {
    if (task->taskType != type) continue;
    auto& record = report.emplace_back();
    record.set_task_id(type);
    record.set_task_condition(task->taskCondition);
    // Counts are kept by kind, so listed tasks of one kind with different conditions all report
    // the same number.
    record.set_task_data(counts.Or(type));
  }
  return report;
}
