/*
 * Keeps the counts of the day and reports each change to the server. InitData takes over the
 * server's record, adds what only this side knows and makes sure that the login is counted. Record
 * needs that record, the task list and the server's time, and does nothing without them.
 */
#include "features/quests/DailyTaskManager.h"

#include "account/ProxyUser.h"
#include "account/SmallRequests.h"
#include "com/com_task.pb.h"
#include "data/Formatting.h"
#include "features/quests/soldier/SoliderTaskScreen.h"
#include "net/send/Tasks.h"
#include "ui/GameUIRoots.h"

void DailyTaskManager::InitData(const Proto::Com::DailyTaskInfo& record) {
  // The former counts are set aside, as Record below already works on the new data.
  const auto known = std::exchange(taskData, DailyTaskData());
  taskData->DayIndex = record.day_index();
  taskData->Take(record.tasks());
  // On the same day the higher count wins: with 5 here and 3 on the server, 5 is recorded as a
  // best, not added to make 8. Counts of another day are dropped.
  if (known && known->DayIndex == taskData->DayIndex)
    for (auto& [kind, count] : known->counts)  // what was told to a line that had just broken
      if (count > taskData->counts.Or(kind)) Record(DailyTaskType{kind}, count, true);
  taskData->counts.Or(static_cast<int32>(DailyTaskType::GAME_LOGIN)) ? FetchTasks() : RecordLogin();  // a new day
}

void DailyTaskManager::FetchTasks(Action<> then) {
  auto user = ProxyUser::Instance();
  // A list of today is used as it is, and then runs at once instead of after a reply.
  if (user->RecTaskDaily && user->RecTaskDaily->DayIndex() == Ex::Convert2DayIndex(user->ServerTime())) return then();
  ReqDailyTask request;
  request.ReqSuccessCallback = [then](const Shared<RecDailyTask>& list) {
    ProxyUser::Instance()->RecTaskDaily = list;
    then();
  };
  request.ReqFailedCallback = [then](int32) { then(); };
  request.HttpRequest();
}

void DailyTaskManager::RecordLogin() {
  // Record ignores the login while there is no task list, so the list is fetched first.
  FetchTasks([] {
    Instance()->Record(DailyTaskType::GAME_LOGIN, 1, true);
    if (GameUIRoots::Get<SoliderTaskScreen>()) CClientSendMessage::SendDailyTaskReq();
  });
}

void DailyTaskManager::Record(DailyTaskType type, int32 count, bool needUpdate) {
  auto user = ProxyUser::Instance();
  if (!taskData || !user->RecTaskDaily || !user->IsServerTimeKnown()) return;
  const int32 today = Ex::Convert2DayIndex(user->ServerTime());
  // Stores today and compares the former day in one step. At a change of day the counts are
  // cleared before the new one is added.
  if (std::exchange(taskData->DayIndex, today) != today) {
    taskData->counts.clear();
    FetchTasks();
  }
  const auto kind = static_cast<int32>(type);
  taskData->Count(kind, count, needUpdate);
  CClientSendMessage::SendUpdateDailyTaskReq(today, taskData->Report(kind, user->RecTaskDaily->taskLst));
}
