/*
 * Sends the requests for daily tasks, AddupTask tasks and achievements. The two task families are
 * built alike: fetching uses Retry(), updating goes out Quietly(), and receiving a reward uses
 * Ask's default wait. Daily tasks are placed by a day index, the others by times.
 */
#include "net/send/Tasks.h"

#include "com/com_achievement.pb.h"
#include "com/com_task.pb.h"
#include "cs/cs_achievement.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_task.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendDailyTaskReq() { Ask(CT_DailyTask, CC_DailyTaskReq, DailyTaskReq(), Retry()); }
void CClientSendMessage::SendUpdateDailyTaskReq(int32 day, const std::vector<Proto::Com::TaskInfo>& tasks) {
  UpdateDailyTaskReq request;
  request.set_dayindex(day);
  // Copies the whole list, so the caller may change its vector afterwards. An empty vector still
  // sends a request, with no tasks in it.
  request.mutable_daily_tasks()->Assign(tasks.begin(), tasks.end());
  Ask(CT_DailyTask, CC_UpdateDailyTaskReq, request, Quietly());
}
void CClientSendMessage::SendReceiveDailyTaskReq(int32 day, const Proto::Com::TaskInfo& task) {
  ReceiveDailyTaskReq request;
  request.set_dayindex(day);
  *request.mutable_task() = task;
  Ask(CT_DailyTask, CC_ReceiveDailyTaskReq, request);
}

void CClientSendMessage::SendAddupTaskReq() { Ask(CT_AddupTask, CC_AddupTaskReq, AddupTaskReq(), Retry()); }
void CClientSendMessage::SendUpdateAddupTaskReq(int64 start, int64 end,
                                                const std::vector<Proto::Com::TaskInfo>& tasks) {
  UpdateAddupTaskReq request;
  request.set_starttime(start);
  request.set_endtime(end);
  request.mutable_addup_tasks()->Assign(tasks.begin(), tasks.end());
  Ask(CT_AddupTask, CC_UpdateAddupTaskReq, request, Quietly());
}
// Carries a single time, unlike the update, which gives the start and the end.
void CClientSendMessage::SendReceiveAddupTaskReq(int64 now, const Proto::Com::TaskInfo& task) {
  ReceiveAddupTaskReq request;
  request.set_curtime(now);
  *request.mutable_task() = task;
  Ask(CT_AddupTask, CC_ReceiveAddupTaskReq, request);
}

void CClientSendMessage::SendUpdateAchievementInfo(
    const std::vector<Shared<Proto::Com::AchievementInfo>>& achievements) {
  AchievementInfoTrap request;
  // Copies what each pointer holds, so no entry may be null.
  for (auto& one : achievements) *request.add_achievement_infos() = *one;
  Ask(CT_Achievement, CC_AchievementInfoUpdate, request, Quietly());
}
