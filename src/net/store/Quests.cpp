#include "com/com_quest.pb.h"
#include "net/NetDataMgr.h"

bool NetDataMgr::IsTaskCanAccept(int32 taskId) const {
  return std::find(mLstCanAcceptTaskIds.begin(), mLstCanAcceptTaskIds.end(), taskId) != mLstCanAcceptTaskIds.end();
}

bool NetDataMgr::IsTaskCanCompleted(int32 taskId, Proto::Com::TaskType type) const {
  if (type != Proto::Com::TaskType::TaskType_Story) NOT_BUILT;
  return std::any_of(mLstTaskInDoing.begin(), mLstTaskInDoing.end(),
                     [taskId](auto& quest) { return quest->data_id() == taskId && quest->is_completed(); });
}

LevelCheckInfo NetDataMgr::GetLevelCheckState() const { NOT_BUILT; }
