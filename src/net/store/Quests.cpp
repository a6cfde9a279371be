#include "com/com_quest.pb.h"
#include "net/NetDataMgr.h"

std::vector<Shared<Proto::Com::PendingQuestInfo>>& NetDataMgr::TasksInDoing(Proto::Com::TaskType type) {
  if (type == Proto::Com::TaskType_Daily) return mLstDailyTaskInDoing;
  return type == Proto::Com::TaskType_Huoyue ? mLstHuoyeInDoing : mLstTaskInDoing;
}
Shared<Proto::Com::PendingQuestInfo> NetDataMgr::GetTaskPendingById(int32 id, Proto::Com::TaskType type) {
  for (auto& quest : TasksInDoing(type))
    if (quest->data_id() == id) return quest;
  return nullptr;
}
