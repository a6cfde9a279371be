#include "com/com_quest.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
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
