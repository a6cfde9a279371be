#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "features/guide/GuideMgr.h"
#include "net/NetDataMgr.h"

const std::vector<Shared<Proto::Com::PendingQuestInfo>>& NetDataMgr::TasksInDoing(Proto::Com::TaskType type) const {
  if (type == Proto::Com::TaskType_Daily) return mLstDailyTaskInDoing;
  return type == Proto::Com::TaskType_Huoyue ? mLstHuoyeInDoing : mLstTaskInDoing;
}
Shared<Proto::Com::PendingQuestInfo> NetDataMgr::GetTaskPendingById(int32 id, Proto::Com::TaskType type) const {
  for (auto& quest : TasksInDoing(type))
    if (quest->data_id() == id) return quest;
  return nullptr;
}

bool NetDataMgr::IsTaskCanAccept(int32 taskId) const {
  return std::find(mLstCanAcceptTaskIds.begin(), mLstCanAcceptTaskIds.end(), taskId) != mLstCanAcceptTaskIds.end();
}
bool NetDataMgr::IsTaskCanCompleted(int32 taskId, Proto::Com::TaskType type) const {
  auto& quests = TasksInDoing(type);
  return std::any_of(quests.begin(), quests.end(),
                     [taskId](auto& quest) { return quest->data_id() == taskId && quest->is_completed(); });
}

void NetDataMgr::TriggerGuideEvent(GuideStartType type, const std::string& param) {
  GuideEventInfoVo event;
  event.startType = type;
  event.guideStartParam = param;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::UIGuideNotifyEventStart, 0, event);
}

// ---- Tutorial rings

void NetDataMgr::HandleGuideInfos(const std::vector<Shared<Proto::Com::GuideInfo>>& guides) {
  std::vector<int32> finished, others;
  for (auto& guide : guides) (guide->finish() ? finished : others).push_back(guide->round());
  if (CurrentGuide.IsDirty(finished)) {
    CurrentGuide.completeRings = std::move(finished);
    CurrentGuide.doingRings = std::move(others);
  }
  GuideMgr::EnableGuide(true);
  CurrentGuide.UpdateCurRing();
}

// ---- Not built yet

void NetDataMgr::HandleQuestGetRes(Shared<Proto::CS::GetQuestRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTaskAccepted(Shared<Proto::CS::AcceptQuestTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleQuestAcceptChangeTrap(Shared<Proto::CS::QuestAcceptChangeTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleTaskCompleted(Shared<Proto::CS::CompleteQuestTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleTaskCommit(Shared<Proto::CS::CommitQuestRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTaskInfoChange(Shared<Proto::CS::QuestInfoTrap> trap) { NOT_BUILT; }
int32 NetDataMgr::GetStoryTaskStartLevel(int32 quest) { NOT_BUILT; }
Ptr<Data::Quest> NetDataMgr::GetMinUndoTaskId() { NOT_BUILT; }
int32 NetDataMgr::GetCompletedStoryTaskNum(int32 chapterIndex) { NOT_BUILT; }
std::vector<Shared<Proto::Com::PendingQuestInfo>> NetDataMgr::GetInDoingTaskIds(Proto::Com::TaskType type) {
  NOT_BUILT;
}
bool NetDataMgr::IsTaskCompleted(int32 quest, Proto::Com::TaskType type) { NOT_BUILT; }
bool NetDataMgr::IsDoingTaskContFight(int32 chapter) { NOT_BUILT; }
void NetDataMgr::TriggerGuideEventInMainCity() { NOT_BUILT; }
void NetDataMgr::SetGuideInfoChange(int32 ring, bool finished, int32 guideId) { NOT_BUILT; }
bool NetDataMgr::CheckNxtGuideStep(const Data::Guide& row, int32& completedRing) { NOT_BUILT; }
void NetDataMgr::ChangeGuideRing(int32 ring, int32 step, int32 guideId, bool finished) { NOT_BUILT; }
void NetDataMgr::ScheduleRing(Ptr<Data::Guide> row, Action<> callback) { NOT_BUILT; }
bool NetDataMgr::checkGuidePre(int32 ring, int32 level) { NOT_BUILT; }
bool NetDataMgr::checkGuidePre(const Data::Guide& row, int32 level) { NOT_BUILT; }
bool NetDataMgr::CheckGuideClose(const Data::Guide& row) { NOT_BUILT; }
bool NetDataMgr::CheckGuideFinish(int32 ring) { NOT_BUILT; }
void NetDataMgr::CheckInterruptGuides() { NOT_BUILT; }
void NetDataMgr::CheckCurrentStepIfInterrupt(Action<> first, Action<> second, Action<> third) { NOT_BUILT; }
bool NetDataMgr::PushNewGuideRing(int32 ring) { NOT_BUILT; }
void NetDataMgr::UpdateGuideInfo(const Map<int32, std::vector<Ptr<Data::Guide>>>& rings) { NOT_BUILT; }
std::vector<Shared<Proto::Com::FriendInfo>> NetDataMgr::FriendPowerList() { NOT_BUILT; }
void NetDataMgr::HandleDailyTaskTrap(Shared<Proto::CS::DailyTaskTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleDailyTaskRes(Shared<Proto::CS::DailyTaskRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleUpdateDailyTaskRes(Shared<Proto::CS::UpdateDailyTaskRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleReceiveDailyTaskRes(Shared<Proto::CS::ReceiveDailyTaskRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleAddupTaskTrap(Shared<Proto::CS::AddupTaskTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleAddupTaskRes(Shared<Proto::CS::AddupTaskRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleUpdateAddupTaskRes(Shared<Proto::CS::UpdateAddupTaskRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleReceiveAddupTaskRes(Shared<Proto::CS::ReceiveAddupTaskRes> reply) { NOT_BUILT; }
