#include <algorithm>

#include "account/ProxyUser.h"
#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "net/NetDataMgr.h"

// ---- Areas of the city

Shared<Proto::Com::AreaInfo> NetDataMgr::AreaInfo() const {
  if (!RoleBaseInfo) return nullptr;
  return {RoleBaseInfo, RoleBaseInfo->mutable_maincityareainfo()};
}
static bool Has(const google::protobuf::RepeatedField<int32>& areas, int32 area) {
  return std::find(areas.begin(), areas.end(), area) != areas.end();
}
bool NetDataMgr::AreaIsUnlock(int32 area) {
  auto info = AreaInfo();
  return info && Has(info->areaunlock_infos(), area);
}
void NetDataMgr::HandleAreaInfoRes(Shared<Proto::CS::AreaRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGetAreaGift(Shared<Proto::CS::GetActiveAreaGiftRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGetAreaChest(Shared<Proto::CS::GetAreaChestRes> reply) { NOT_BUILT; }
void NetDataMgr::AreaActiveMainCity() { NOT_BUILT; }
void NetDataMgr::AreaInfoActive(int32 area) { NOT_BUILT; }
void NetDataMgr::RefreshMainCityArea(int32 area) { NOT_SHOWN; }
void NetDataMgr::CreatNPC(int32 area) { NOT_BUILT; }
void NetDataMgr::PlayTimeLine(int32 area, Action<> actionOnComplete) { NOT_SHOWN; }
void NetDataMgr::UpdateWealthArea() { NOT_SHOWN; }
void NetDataMgr::UpdateWealthCoins() { NOT_SHOWN; }
Handle<SceneObject> NetDataMgr::GetWealthArea() { NOT_BUILT; }
void NetDataMgr::ShowSpoil(const Data::Treasure& row) { NOT_SHOWN; }
void NetDataMgr::CreatFashionAndPass() { NOT_SHOWN; }
void NetDataMgr::CreateHookAndPass() { NOT_SHOWN; }
void NetDataMgr::ShowHookRewardTips(Handle<SceneObject> parent) { NOT_SHOWN; }
bool NetDataMgr::CheckAccumulateHookRewards(int32 hours) { NOT_BUILT; }
int64 NetDataMgr::GetChapterHookTime(int64 start) {
  constexpr int64 kMinute = 60;
  const int64 most = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::ChapterHookTimeLimit, "0")) * kMinute;
  return std::clamp<int64>(ProxyUser::Instance()->ServerTime() - start, 0, most);
}
void NetDataMgr::StartHookTimeCountRoutine() { NOT_BUILT; }
void NetDataMgr::HandleTreeProgressInfoRes(Shared<Proto::CS::GetTreeProgressInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleUnlockTreeProgressRes(Shared<Proto::CS::UnlockTreeProgressRes> reply) { NOT_BUILT; }
bool NetDataMgr::AlreadyKnownNPC(int32 id) { NOT_BUILT; }
void NetDataMgr::MeetNPC(int32 id) { NOT_BUILT; }
