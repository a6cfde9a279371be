#include "com/com_instance.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "net/NetDataMgr.h"

Shared<Proto::Com::InstanceInfo> NetDataMgr::GetInstInfo(int32 instance, int32 difficulty) {
  auto* chapters = DictInstInfos.Find(static_cast<Proto::CS::InstanceType>(difficulty));
  if (!chapters) return nullptr;
  auto chapter = chapters->Or(DataManager::Instance()->GetChapterIdById(instance, difficulty));
  if (!chapter) return nullptr;
  for (auto& info : *chapter->mutable_instance_list())
    if (info.instance_id() == instance) return {chapter, &info};
  return nullptr;
}

bool NetDataMgr::IsInstancePass(int32 instance, int32 difficulty) {
  if (instance == 0) return true;
  auto info = GetInstInfo(instance, difficulty);
  return info && info->pass_star() > 0;
}
