/*
 * Keeps the role's quests in step with the server and answers what is running, acceptable or done.
 * A full reply replaces the lists; later messages add, mark, update or remove entries in the list
 * that the quest's type selects. Running entries point into the messages that brought them, so a
 * change is written there. Committing a story, branch, activity or daily quest moves it from its
 * running list to the completed ids, from which the next story quest is found. Tasks of the
 * soldier page stay apart, as copies in maps, and tutorial events go out through
 * MessageDispatcher.
 */
#include "app/AppGlobal.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "com/com_task.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_quest.pb.h"
#include "cs/cs_task.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_quest.pb.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/GuideTypes.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/sevendays/SevenDayPartyScreen.h"
#include "features/quests/soldier/SoliderTaskScreen.h"
#include "features/quests/tasks/TaskScreen.h"
#include "features/session/InCity.h"
#include "net/NetDataMgr.h"
#include "story/PlotManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

using namespace Proto::CS;
using Proto::Com::PendingQuestInfo;
using enum Proto::Com::TaskType;

// ---- Tasks: a story task at a time, branch, activity and daily ones

namespace {

using Tasks = std::vector<Shared<PendingQuestInfo>>;

// Gives the end of the list for an unknown id, which callers must test before they use the result.
auto Find(Tasks& tasks, int32 id) {
  return std::ranges::find_if(tasks, [id](auto& task) { return task->data_id() == id; });
}

// Adds tasks of a message, which live as long as that.
template <class Message, class List>
void Append(Tasks& tasks, const Shared<Message>& message, List* received) {
  for (auto& task : *received) tasks.push_back({message, &task});
}
template <class Message, class List>
void Take(Tasks& tasks, const Shared<Message>& message, List* received) {
  // Letting go of the old entries also frees their message, unless somebody still holds one of
  // them.
  tasks.clear();
  Append(tasks, message, received);
}

// A quest without a table row is of no type, so the answer is false.
bool IsOfType(const PendingQuestInfo& task, Proto::Com::TaskType type) {
  auto row = DataManager::GetTaskById(task.data_id());
  return row && row->type() == type;
}

}  // namespace

// Daily and Huoyue quests have lists of their own. All other types, TaskType_None included, share
// mLstTaskInDoing, so a reader who wants one of them must still filter by type.
const Tasks& NetDataMgr::TasksInDoing(Proto::Com::TaskType type) const {
  if (type == TaskType_Daily) return mLstDailyTaskInDoing;
  return type == TaskType_Huoyue ? mLstHuoyeInDoing : mLstTaskInDoing;
}
// Lets readers and writers share one choice of list. Casting const away is sound because the store
// comes in as non-const.
static Tasks& TasksOf(NetDataMgr& store, int32 type) {
  return const_cast<Tasks&>(store.TasksInDoing(static_cast<Proto::Com::TaskType>(type)));
}

void NetDataMgr::HandleQuestGetRes(Shared<GetQuestRes> reply) {
  TaskCompleteIds.assign(reply->completed_quest_ids().begin(), reply->completed_quest_ids().end());
  mLstCompleteDailyTaskIds.assign(reply->completed_daily_quest_ids().begin(), reply->completed_daily_quest_ids().end());
  mLstCanAcceptTaskIds.assign(reply->acceptable_quest_ids().begin(), reply->acceptable_quest_ids().end());
  Take(mLstTaskInDoing, reply, reply->mutable_pending_quest_infos());
  Take(mLstDailyTaskInDoing, reply, reply->mutable_pending_daily_quest_infos());
  Take(mLstHuoyeInDoing, reply, reply->mutable_pending_active_degree_quest_infos());
  // Keeps the first story quest and drops later ones, since exchange gives false once and true
  // from then on. Other types stop at the first test and don't touch the flag: of story 11, branch
  // 25 and story 12, just 12 goes.
  bool hasStory = false;
  std::erase_if(mLstTaskInDoing,
                [&](auto& task) { return IsOfType(*task, TaskType_Story) && std::exchange(hasStory, true); });
}

void NetDataMgr::HandleTaskAccepted(Shared<AcceptQuestTrap> trap) {
  // One type holds for the whole trap, so all its quests go to the same list.
  Append(TasksOf(*this, trap->task_type()), trap, trap->mutable_pending_quest_info());
}
void NetDataMgr::HandleQuestAcceptChangeTrap(Shared<QuestAcceptChangeTrap> trap) {
  mLstCanAcceptTaskIds.assign(trap->acceptable_quest_ids().begin(), trap->acceptable_quest_ids().end());
}

// Completed means here that the goals are met: the quest stays in its running list, where
// IsTaskCanCompleted finds the flag, until HandleTaskCommit takes it out. Quests that aren't
// running are passed over without a dialog.
void NetDataMgr::HandleTaskCompleted(Shared<CompleteQuestTrap> trap) {
  for (auto& done : trap->trap()) {
    auto& tasks = TasksOf(*this, done.type());
    auto task = Find(tasks, done.data_id());
    if (task == tasks.end()) continue;
    (*task)->set_is_completed(true);
    PlotManager::CheckTaskCompletedDialog(done.data_id());
  }
}

void NetDataMgr::HandleTaskCommit(Shared<CommitQuestRes> reply) {
  const int32 id = reply->trap().data_id();
  auto row = DataManager::GetTaskById(id);
  // The tip and the prizes are for the city, and for quests that have a completion condition; the
  // bookkeeping below runs regardless.
  if (row && IsInCity() && row->complete_cond_type0() != 0) {
    Tip("UITaskHaveComplete", {GetUIText(row->name())});
    for (auto [item, count] : TaskScreen::Prizes(*row)) UISuspendTextMgr::PushItemGetTipText(item, count);
  }
  // Without a table row the type is TaskType_None, which leads to the main list. An entry found
  // there stays and adds no completed id, as neither test below holds for it.
  const int32 type = row ? row->type() : TaskType_None;
  auto& tasks = TasksOf(*this, type);
  if (auto task = Find(tasks, id); task != tasks.end()) {
    const bool isOfMain = type == TaskType_Story || type == TaskType_Branch || type == TaskType_Activity;
    if (isOfMain) TaskCompleteIds.push_back(id);
    if (type == TaskType_Daily) mLstCompleteDailyTaskIds.push_back(id);
    // Comes after the ids are noted, as erasing makes the iterator invalid. A Huoyue quest stays
    // in its list after the commit.
    if (isOfMain || type == TaskType_Daily) tasks.erase(task);
    // Sent just for a quest that was running, so a commit that finds no entry starts no tutorial
    // step.
    TriggerGuideEvent(GuideStartType::GuideStartType_TaskId, std::to_string(id));
  }
  if (auto party = GameUIRoots::Get<SevenDayPartyScreen>()) party->RefreshContent();
}

void NetDataMgr::HandleTaskInfoChange(Shared<QuestInfoTrap> trap) {
  auto& tasks = TasksOf(*this, trap->type());
  // Progress is matched by type and parameter together, and the whole condition is replaced. A
  // change that matches no kept condition is ignored, not added.
  if (auto task = Find(tasks, trap->data_id()); task != tasks.end())
    for (auto& kept : *(*task)->mutable_conds())
      for (auto& change : trap->conds())
        if (change.type() == kept.type() && change.param() == kept.param()) kept = change;
  // Goes out even if the quest wasn't found; the event carries no id, so listeners have to look at
  // the quests themselves.
  TriggerGuideEnd(GuideEndType::GuideEndType_TaskCanCommit, 0);
}

int32 NetDataMgr::GetStoryTaskStartLevel(int32 quest) { return DataManager::GetTaskById(quest)->accept_cond_val1(); }
Ptr<Data::Quest> NetDataMgr::GetMinUndoTaskId() {
  int32 last = 0;  // branches stand in the same list
  // The highest completed story id counts as the latest, so story ids must grow along the story.
  // With 11 and 12 done and branch 25 as well, the search goes on from 12; with none done, from 0.
  for (const int32 id : TaskCompleteIds)
    if (auto row = DataManager::GetTaskById(id); row && row->type() == TaskType_Story) last = std::max(last, id);
  return DataManager::GetNextStoryTaskById(last);
}
// Story quests without a completion condition aren't counted, just as HandleTaskCommit shows no
// tip for them.
int32 NetDataMgr::GetCompletedStoryTaskNum(int32 chapterIndex) {
  return static_cast<int32>(std::ranges::count_if(TaskCompleteIds, [&](int32 id) {
    auto row = DataManager::GetTaskById(id);
    return row && row->type() == TaskType_Story && row->chapter_index() == chapterIndex &&
           row->complete_cond_type0() != 0;
  }));
}
// Works on a copy, so filtering leaves the store's list whole; the entries themselves are still
// shared with it.
Tasks NetDataMgr::GetInDoingTaskIds(Proto::Com::TaskType type) {
  Tasks tasks = TasksInDoing(type);
  std::erase_if(tasks, [type](auto& task) { return !IsOfType(*task, type); });
  return tasks;
}
// Gives null when no such quest is running, which includes quests already committed and removed.
Shared<PendingQuestInfo> NetDataMgr::GetTaskPendingById(int32 id, Proto::Com::TaskType type) const {
  for (auto& task : TasksInDoing(type))
    if (task->data_id() == id) return task;
  return nullptr;
}
bool NetDataMgr::IsTaskCanAccept(int32 taskId) const { return Has(mLstCanAcceptTaskIds, taskId); }
bool NetDataMgr::IsTaskCanCompleted(int32 taskId, Proto::Com::TaskType type) const {
  return std::ranges::any_of(TasksInDoing(type),
                             [taskId](auto& task) { return task->data_id() == taskId && task->is_completed(); });
}
// A story or daily quest counts once its id is among the completed ones. Any type also counts from
// the moment its goals are met, while it still waits in the running list to be committed.
bool NetDataMgr::IsTaskCompleted(int32 quest, Proto::Com::TaskType type) {
  return (type == TaskType_Story && Has(TaskCompleteIds, quest)) ||
         (type == TaskType_Daily && Has(mLstCompleteDailyTaskIds, quest)) || IsTaskCanCompleted(quest, type);
}

// Who does something for an NPC can't leave for a fight meanwhile.
bool NetDataMgr::IsDoingTaskContFight(int32 chapter) {
  // True means that the fight is barred, and the player has then been told which task holds him.
  // Chapter 1 is exempt.
  if (chapter == 1 || !IsDoingNpcTask) return false;
  Tip("uiCommonIncomplete", {DoingNpcTaskName});
  return true;
}

// ---- Tutorial events

void NetDataMgr::TriggerGuideEvent(GuideStartType type, const std::string& param) {
  GuideEventInfoVo event;
  event.startType = type;
  event.guideStartParam = param;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::UIGuideNotifyEventStart, 0, event);
}
void NetDataMgr::TriggerGuideEnd(GuideEndType type, float delay) {
  GuideEventInfoVo event;
  event.endType = type;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::UIGuideNotifyEventEnd, delay, event);
}

// The arrival is told first, with the level's id, and then the events whose conditions may have
// come true elsewhere; these carry no parameter. The events go out even when there is no GuideMgr
// yet.
void NetDataMgr::TriggerGuideEventInMainCity() {
  using enum GuideStartType;
  if (GuideMgr::Instance) GuideMgr::Instance->CheckSpecialGuide();
  TriggerGuideEvent(GuideStartType_Enter_MainCity, std::to_string(AppGlobal::nLevelID));
  for (auto type :
       {GuideStartType_ChapterStarNumber, GuideStartType_CheckEquipInBag, GuideStartType_JobAndLevel,
        GuideStartType_FirstOpenBlackMarket, GuideStartType_GhostGodCanLevelUp, GuideStartType_GhostGodCanStarUp})
    TriggerGuideEvent(type, "");
  TriggerGuideEvent(GuideReturnMainScreen, "-1");
}

// ---- Tasks of the day, and those that add up over an activity

template <class Tasks>
static void Keep(Map<int32, Shared<Proto::Com::TaskInfo>>& kept, const Tasks& tasks) {
  kept.clear();
  // Copies, unlike the running quests, so the map doesn't hold on to the message. Of two tasks
  // with the same key the later one stays.
  for (auto& task : tasks) kept[BuildKey(task)] = MakeShared<Proto::Com::TaskInfo>(task);
}
static void ShowReceived(bool status) {
  if (auto book = GameUIRoots::Get<SoliderTaskScreen>()) book->HandleReceiveTask(status);
}

// The page gets the new tasks as an argument before the map is replaced, so it must not read
// DailyTaskStatusMap for them. A trap also sets up DailyTaskManager anew, which the plain reply in
// HandleDailyTaskRes doesn't do.
void NetDataMgr::HandleDailyTaskTrap(Shared<DailyTaskTrap> trap) {
  if (auto book = GameUIRoots::Get<SoliderTaskScreen>()) book->HandleDailyTaskInfo(trap->daily_task());
  Keep(DailyTaskStatusMap, trap->daily_task().tasks());
  DailyTaskManager::Instance()->InitData(trap->daily_task());
}
void NetDataMgr::HandleDailyTaskRes(Shared<DailyTaskRes> reply) {
  if (auto book = GameUIRoots::Get<SoliderTaskScreen>()) book->HandleDailyTaskInfo(reply->daily_task());
  Keep(DailyTaskStatusMap, reply->daily_task().tasks());
}
void NetDataMgr::HandleUpdateDailyTaskRes(Shared<UpdateDailyTaskRes>) {}  // only says that it has come
void NetDataMgr::HandleReceiveDailyTaskRes(Shared<ReceiveDailyTaskRes> reply) { ShowReceived(reply->status()); }

// Follows the daily tasks: page, map and manager on a trap, page and map on a reply.
void NetDataMgr::HandleAddupTaskTrap(Shared<AddupTaskTrap> trap) {
  if (auto book = GameUIRoots::Get<SoliderTaskScreen>()) book->HandleAddupTaskInfo(trap->addup_task());
  Keep(AddupTaskStatusMap, trap->addup_task().tasks());
  AddupTaskManager::Instance()->InitData(trap->addup_task());
}
void NetDataMgr::HandleAddupTaskRes(Shared<AddupTaskRes> reply) {
  if (auto book = GameUIRoots::Get<SoliderTaskScreen>()) book->HandleAddupTaskInfo(reply->addup_task());
  Keep(AddupTaskStatusMap, reply->addup_task().tasks());
}
void NetDataMgr::HandleUpdateAddupTaskRes(Shared<UpdateAddupTaskRes>) {}
void NetDataMgr::HandleReceiveAddupTaskRes(Shared<ReceiveAddupTaskRes> reply) { ShowReceived(reply->status()); }
