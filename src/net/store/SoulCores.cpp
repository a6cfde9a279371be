#include <algorithm>

#include "battle/entries/EntryMgr.h"
#include "data/data_soulcore.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "ui/RedPointManager.h"

void NetDataMgr::SetSoulCoresCost(bool updateLevel) {
  SoulCoresCost = 0;
  for (auto& [id, place] : SoulCoresOnSkills())
    if (auto core = SoulCoreBagitems().Or(id); core && core->sData)
      SoulCoresCost += std::max(core->sData->cost() - EntryMgr()->soulNeedLess, 0);
  if (updateLevel) NOT_BUILT;
  auto marks = RedPointManager::Instance();
  marks->CheckEquipSoulCoreCanAdvanced();
  marks->CheckEquipSoulCoreCanUpgrade();
  marks->CheckEquipSoulCoreCanLvUp();
}

// ---- Not built yet

void NetDataMgr::HandleSoulCoreBagRefresh(Shared<SoulcoreBagInfoRes> reply) { NOT_BUILT; }
int32 NetDataMgr::CurrentSoulCoreBagNum() { NOT_BUILT; }
bool NetDataMgr::IsSoulCoreBagFull() { NOT_BUILT; }
Shared<SoulCoreItemVo> NetDataMgr::GetSoulCoreBagItemVoById(int32 id) { NOT_BUILT; }
int32 NetDataMgr::GetSoulCoreNumById(int32 dataId) { NOT_BUILT; }
bool NetDataMgr::IsHaveSoulCore(int32 dataId) { NOT_BUILT; }
Shared<SoulCoreItemVo> NetDataMgr::GetSoulCoreInBagByLayer(int32 layer) { NOT_BUILT; }
bool NetDataMgr::IsSoulCoreWearInSkillById(int32 id) { NOT_BUILT; }
bool NetDataMgr::IsSoulCoresOnSkillsByDataid(int32 dataId) { NOT_BUILT; }
Shared<SoulCoreLinkInfo> NetDataMgr::GetSoulCoreWearInSkillByLayer(int32 dataId, int32 layer) { NOT_BUILT; }
Shared<SoulCoreLinkInfo> NetDataMgr::GetSoulCoreSkilllinkItemVoByPos(int32 link, int32 position, int32 slot) {
  NOT_BUILT;
}
std::vector<Shared<SoulCoreInfo>> NetDataMgr::EquipedSoulcore() { NOT_BUILT; }
bool NetDataMgr::IsSoulCorelectedById(int32 id) { NOT_BUILT; }
bool NetDataMgr::IsSoulCoreMatchableSoulSkill(int32 id, int32 leaf) { NOT_BUILT; }
bool NetDataMgr::IsSoulCoreCanFetter(int32 id) { NOT_BUILT; }
int32 NetDataMgr::SoulCoresCostMax() { NOT_BUILT; }
int32 NetDataMgr::GetSoulCoreCostMax(int32 level) { NOT_BUILT; }
int32 NetDataMgr::SoulNeedLess() { NOT_BUILT; }
bool NetDataMgr::IsSoulCoreCostFull() { NOT_BUILT; }
int32 NetDataMgr::GetSoulCoreCost(const std::vector<Ptr<Data::Soulcore>>& cores) { NOT_BUILT; }
void NetDataMgr::UpdateSoulCoresOnSkillsTolevel() { NOT_BUILT; }
void NetDataMgr::UpdateSoulCoreItemsTolevel() { NOT_BUILT; }
int32 NetDataMgr::GetSoulCoreCountByBagType(SoulCoreBagShowType type, SoulCoreSortType sort) { NOT_BUILT; }
std::vector<Shared<SoulCoreItemVo>>& NetDataMgr::GetSoulCoreItems(SoulCoreBagShowType type) { NOT_BUILT; }
Shared<SoulCoreItemVo> NetDataMgr::GetSoulCoreInfoByPos(int32 row, int32 column, SoulCoreBagShowType type,
                                                        int32 cellsPerRow) {
  NOT_BUILT;
}
void NetDataMgr::HandleRoleSoulCoreEquip() { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreUnequip() { NOT_BUILT; }
void NetDataMgr::HandleRoleSoulCoreExchange(const std::vector<Shared<SoulCoreLinkInfo>>& places) { NOT_BUILT; }
void NetDataMgr::ChangeSoulCoreInfo(Shared<SoulCoreLinkInfo> select, Shared<SoulCoreLinkInfo> target) { NOT_BUILT; }
void NetDataMgr::ConfirmSoulCoresFetter(const SoulCoreItemVo& core) { NOT_BUILT; }
void NetDataMgr::GetYokeList(std::vector<Ptr<Data::Yoke>>& yokes) { NOT_BUILT; }
void NetDataMgr::CheckTakeOffSoulCore() { NOT_BUILT; }
