// The book of daily tasks. The web service lists them, and this theme keeps how far a role is with them. Their rewards
// are fetched by the client: see Bag.cpp.
#include "localserver/replies/TaskBook.h"

#include "com/com_task.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_task.pb.h"
#include "features/quests/DailyTaskManager.h"
#include "localserver/Reply.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Leftovers.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

// A row is known by its type and count together, since LEVEL stands here twice, with 2 and with 5.
// Both also go into the key that progress is kept under, so after a change of either the old
// progress is no longer found. Rewards are read as item:count, with ';' between them.
struct Task {
  DailyTaskType type;
  int32 count;
  const char *reward, *seasonReward;
};
constexpr Task kTasks[] = {
    {DailyTaskType::GAME_LOGIN, 1, "1001:1000", "1000:5"}, {DailyTaskType::LEVEL, 2, "1001:2000;2001:2", "1000:10"},
    {DailyTaskType::COMBO, 15, "1001:1500", "9001:2"},     {DailyTaskType::SENIOR_DODGE, 3, "1001:1500", "9001:2"},
    {DailyTaskType::FENJIE, 1, "2001:3", "2002:1"},        {DailyTaskType::LEVEL, 5, "1000:10", "1138:5"},
};

std::string KeyOf(const Proto::Com::TaskInfo& task) {
  return "task/" + std::to_string(task.task_id()) + "/" + std::to_string(task.task_condition());
}
// The two rewards of a task have a key each, so claiming one leaves the other open.
std::string ClaimOf(const Proto::Com::TaskInfo& task, bool isOfSeason) {
  return KeyOf(task) + (isOfSeason ? "/season" : "/claimed");
}

// Nothing is kept as a list: each task is put together from kTasks and from what is noted under
// its keys for today. The result is a copy, which later notes don't change.
Proto::Com::DailyTaskInfo StateOf(Role& role) {
  const int32 today = Number(Span::Day);
  Proto::Com::DailyTaskInfo state;
  state.set_day_index(today);
  for (auto& row : kTasks) {
    auto& task = *state.add_tasks();
    task.set_task_id(static_cast<int32>(row.type));
    task.set_task_condition(row.count);
    task.set_task_data(static_cast<int32>(Bought(role, KeyOf(task), today)));
    task.set_accept1(Bought(role, ClaimOf(task, false), today) > 0);
    task.set_accept2(Bought(role, ClaimOf(task, true), today) > 0);
  }
  return state;
}

int32 Show(Session& session, DailyTaskRes& reply) {
  *reply.mutable_daily_task() = StateOf(*session.Role());
  return 0;
}

// Null for a task that isn't in the table, which keeps made-up ids of a client from being noted or
// claimed.
const Task* Find(const Proto::Com::TaskInfo& task) {
  for (auto& row : kTasks)
    if (static_cast<int32>(row.type) == task.task_id() && row.count == task.task_condition()) return &row;
  return nullptr;
}

int32 TakeProgress(Session& session, const UpdateDailyTaskReq& request, UpdateDailyTaskRes&) {
  const int32 today = Number(Span::Day);
  // The answer is still 0: counts sent just after midnight are dropped without an error, or they
  // would go to the new day.
  if (request.dayindex() != today) return 0;  // it was late
  // The client sends its whole count, not an addition. Here -3 becomes 0 and 5000 becomes 1000.
  for (auto& task : request.daily_tasks())
    if (Find(task)) Note(*session.Role(), KeyOf(task), std::clamp(task.task_data(), 0, 1000), today);
  return 0;
}

int32 Claim(Session& session, const ReceiveDailyTaskReq& request, ReceiveDailyTaskRes& reply) {
  const int32 today = Number(Span::Day);
  Role& role = *session.Role();
  auto& task = request.task();
  // The accept2 of the request chooses the season's reward, here and again where the goods are
  // read.
  const std::string claim = ClaimOf(task, task.accept2());
  const Task* row = Find(task);
  // The row is checked before anything relies on it: once it is found, the condition that the
  // client sent equals the row's count, so progress is measured against the table. A refusal is
  // told by the status, and the reply's code stays 0.
  reply.set_status(request.dayindex() == today && row && !Bought(role, claim, today) &&
                   Bought(role, KeyOf(task), today) >= task.task_condition());
  if (!reply.status()) return 0;
  // The note is what refuses a second claim on the same day.
  Note(role, claim, 1, today);
  Promise(role, ReadGoods(task.accept2() ? row->seasonReward : row->reward, ';', ':'));
  return 0;
}

}  // namespace

RecDailyTask DailyTasks() {
  RecDailyTask list;
  list.taskTime = UnixTime();
  // The same table feeds StateOf, so the type and condition of each task agree in both lists.
  for (auto& row : kTasks) {
    auto& task = list.taskLst.emplace_back(MakeShared<TaskInfo>());
    task->taskType = static_cast<int32>(row.type);
    task->taskCondition = row.count;
    task->taskReward = row.reward;
    task->taskReward4Passport = row.seasonReward;
  }
  return list;
}

// Both LEVEL tasks grow with one level. After one level today, each goes from 1 to 2: the task for
// 2 is done, and the one for 5 needs 3 more.
void CountLevelOfTheDay(Role& role) {
  const auto state = StateOf(role);
  for (auto& task : state.tasks())
    if (task.task_id() == static_cast<int32>(DailyTaskType::LEVEL))
      Note(role, KeyOf(task), task.task_data() + 1, Number(Span::Day));
}

// Rewards of an earlier day that weren't claimed then.
void LeaveTaskBook(Role& role, Leftovers& left) {
  for (auto& row : kTasks) {
    Proto::Com::TaskInfo task;
    task.set_task_id(static_cast<int32>(row.type));
    task.set_task_condition(row.count);
    auto known = role.purchases.Find(KeyOf(task));
    // Passed over are tasks never begun, those noted for today, which can still be claimed in the
    // usual way, and those that fell short.
    if (!known || known->span >= Number(Span::Day) || known->count < row.count) continue;
    // Claims are looked up and noted under the day of the progress, not today. If LEVEL 2 was done
    // yesterday and only its plain reward claimed, 1000:10 is left over, and a second call finds
    // both claimed.
    const int32 day = known->span;
    for (bool isOfSeason : {false, true}) {
      const std::string claim = ClaimOf(task, isOfSeason);
      if (Bought(role, claim, day)) continue;
      Note(role, claim, 1, day);
      left.Add(ReadGoods(isOfSeason ? row.seasonReward : row.reward, ';', ':'));
    }
  }
}

void TellDailyTasks(Session& session) {
  DailyTaskTrap news;
  *news.mutable_daily_task() = StateOf(*session.Role());
  session.Send(CT_DailyTask, CC_DailyTaskTrap, news);
}

// The handlers use session.Role() without a check, so they belong under Stage::Role.
std::vector<Replies> TaskBookReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_DailyTask, CC_DailyTaskReq, Show},
               {CT_DailyTask, CC_UpdateDailyTaskReq, TakeProgress},
               {CT_DailyTask, CC_ReceiveDailyTaskReq, Claim},

               // No activity has tasks that add up.
               {CT_AddupTask, CC_AddupTaskReq, kDone},
               {CT_AddupTask, CC_UpdateAddupTaskReq, kDone},
           }}};
}

}  // namespace local
