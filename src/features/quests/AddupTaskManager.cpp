/*
 * Keeps counts for one activity period and sends each change to the server with the tasks it bears
 * on.
 */
#include "features/quests/AddupTaskManager.h"

#include "account/ProxyUser.h"
#include "com/com_task.pb.h"
#include "net/send/Tasks.h"

void AddupTaskManager::InitData(const Proto::Com::AddupTaskInfo& record) {
  taskData = AddupTaskData();
  taskData->StartTime = record.start_time();
  taskData->EndTime = record.end_time();
  taskData->Take(record.tasks());
}

void AddupTaskManager::Record(AddupTaskType type, int32 count, bool needUpdate) {
  auto user = ProxyUser::Instance();
  auto list = user->RecTaskAddup;
  // Counts are dropped until the first record, the task list and the server's time are all there.
  if (!taskData || !list || !user->IsServerTimeKnown()) return;
  const int64 start = list->addupTaskStartTime, end = list->addupTaskEndTime;
  // Another period means another activity, so its counts begin at nothing.
  if (start != taskData->StartTime || end != taskData->EndTime) {
    taskData->StartTime = start;
    taskData->EndTime = end;
    taskData->counts.clear();
  }
  if (!list->IsOpen(user->ServerTime())) return;
  const auto kind = static_cast<int32>(type);
  // Here count is the number of a bit, not an amount: 5 adds 32 to the mask, and seeing it again
  // changes nothing. 37 falls on the same bit, as 37 % 32 is 5.
  if (type == AddupTaskType::EVALUATE)
    taskData->counts[kind] |= static_cast<int32>(1u << (static_cast<uint32>(count) % 32));
  else
    taskData->Count(kind, count, needUpdate);
  CClientSendMessage::SendUpdateAddupTaskReq(start, end, taskData->Report(kind, list->taskLst));
}
