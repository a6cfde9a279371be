#include "net/NetDataMgr.h"

void NetDataMgr::LstBagEquipOrderAssistAdd(Shared<RoleBagItemVo> piece) { NOT_BUILT; }
void NetDataMgr::LstBagEquipOrderAssistMultiResolvesAdd(Shared<RoleBagItemVo> piece) { NOT_BUILT; }
void NetDataMgr::LstBagEquipOrderAssistDelete(uint64 id) { NOT_BUILT; }
void NetDataMgr::LstBagEquipOrderAssistSort() { NOT_BUILT; }
void NetDataMgr::LstBagEquipOrderAssistSortById(int32 dataId) { NOT_BUILT; }
bool NetDataMgr::LstBagEquipOrderAssistMultiResolvesRefresh() { NOT_BUILT; }
void NetDataMgr::EquipBagSortByAll() { NOT_BUILT; }
void NetDataMgr::EquipResolveSortByAll() { NOT_BUILT; }
int32 NetDataMgr::SortEquipByLevel(const Shared<RoleBagItemVo>& a, const Shared<RoleBagItemVo>& b) { NOT_BUILT; }
int32 NetDataMgr::SortEquipByQuality(const Shared<RoleBagItemVo>& a, const Shared<RoleBagItemVo>& b) { NOT_BUILT; }
std::vector<Shared<RoleBagItemVo>>& NetDataMgr::GetBagEquipOrdeByType(EquipBagShowType showType) { NOT_BUILT; }
int32 NetDataMgr::GetRoleEquipCountByBagType(EquipBagShowType bagShowType) { NOT_BUILT; }
void NetDataMgr::HandleRoleBagEquipGet(Shared<Proto::CS::GetEquipRes> reply) { NOT_BUILT; }
Shared<Proto::Com::EquipInfo> NetDataMgr::GetEquipInfoById(int32 dataId) { NOT_BUILT; }
void NetDataMgr::ClearNewEquipList() { NOT_BUILT; }
