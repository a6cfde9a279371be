#include "data/data_equip.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"

static Map<uint64, Shared<RoleBagItemVo>> ForJob(Map<uint64, Shared<RoleBagItemVo>>& worn, int32 job) {
  Map<uint64, Shared<RoleBagItemVo>> fitting;
  for (auto& [id, piece] : worn)
    if (piece->eData->require_role() == 0 || piece->eData->require_role() == job) fitting[id] = piece;
  return fitting;
}
Map<uint64, Shared<RoleBagItemVo>> NetDataMgr::EquipsOnBodyByJob() { return ForJob(EquipsOnBody(), RoleJobId()); }
Map<uint64, Shared<RoleBagItemVo>> NetDataMgr::FashionsOnBodyByJob() { return ForJob(FashionsOnBody, RoleJobId()); }
void NetDataMgr::UpdateRoleBagEquipsTolevel() { NOT_BUILT; }
Shared<RoleBagItemVo> NetDataMgr::GetRoleEquipByWearPos(int32 wearPos, bool fashion) { NOT_BUILT; }
bool NetDataMgr::IsEquipWearInbody(uint64 itemId) { NOT_BUILT; }
bool NetDataMgr::IsEquipWearInbody(int32 itemDataId) { NOT_BUILT; }
bool NetDataMgr::HaveEquipByWearPos(Proto::Com::EquipWearPos wearPos) { NOT_BUILT; }
Shared<RoleBagItemVo> NetDataMgr::GetEquipInfoByPos(int32 row, int32 column, EquipBagShowType bagShowType,
                                                    int32 gridNumPreRow) {
  NOT_BUILT;
}
bool NetDataMgr::PutOnEquip(uint64 itemId) { NOT_BUILT; }
void NetDataMgr::HandleCastingEvolutionRes(Shared<Proto::CS::CastingEvolutionRes> reply) { NOT_BUILT; }
int32 NetDataMgr::CheckSuitAttr(int32 suitId, std::vector<int32>& missing) { NOT_BUILT; }
bool NetDataMgr::RuneWordsRepeat(int32 word) { NOT_BUILT; }
int32 NetDataMgr::GetActiveRuneWordsCount(int32 word) { NOT_BUILT; }
int32 NetDataMgr::GetStrengLvLimit() { NOT_BUILT; }
void NetDataMgr::HandleEquipPosInfosRes(Shared<Proto::CS::EquipPosInfosRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEquipPosInfoUpdated(Shared<Proto::Com::EquipPosInfo> place) { NOT_BUILT; }
void NetDataMgr::HandleEquipRefineRes(bool success) { NOT_SHOWN; }
void NetDataMgr::HandleEquipStRes(Shared<Proto::CS::StrengEquipRes> reply) { NOT_SHOWN; }
void NetDataMgr::HandleEquipWashAttrRes(Shared<Proto::CS::WashAttrEquipRes> reply) { NOT_SHOWN; }
void NetDataMgr::HandleEquipConfirmWashRes(Shared<Proto::CS::ConfirmWashAttrRes> reply) { NOT_SHOWN; }
void NetDataMgr::GetAttValMaxMin(const RoleBagItemVo& item, int32& most, int32& least,
                                 const Proto::Com::EquipInfo& piece) {
  NOT_BUILT;
}
