#include "com/com_role.pb.h"
#include "net/NetDataMgr.h"

void NetDataMgr::UpdateRoleAttrInLvUp() { NOT_BUILT; }
Proto::Com::RoleAttrLayer NetDataMgr::RoleAttrInfo() const { NOT_BUILT; }
Shared<Proto::Com::RoleAttrInfo> NetDataMgr::GetAttrInfoByJob(int32 jobId) { NOT_BUILT; }
bool NetDataMgr::CheckCampRewardRedPoint() { NOT_BUILT; }
void NetDataMgr::HandleRoleAttackInfo(Shared<Proto::CS::RoleAttrInfosRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleRoleAttackChange(Shared<Proto::CS::RoleAttrInfoTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleRoleSocialInfoTrap(Shared<Proto::CS::RoleSocialInfoTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCommonEventTrap(Shared<Proto::CS::RoleCommonEventTrap> trap) { NOT_SHOWN; }
void NetDataMgr::HandleRoleGetAttrLayerByJobRes(Shared<Proto::CS::RoleGetAttrLayerByJobRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleRoleSwitchCamp(int32 camp) { NOT_BUILT; }
void NetDataMgr::HandleRoleGetCampDayGiftRes(const Map<int32, int32>& gift, int64 time) { NOT_BUILT; }
void NetDataMgr::HandelGetSaviorSacrificeGiftRes(const Map<int32, int32>& gift) { NOT_BUILT; }
void NetDataMgr::HandleSwitchDifficultyRes(Shared<Proto::CS::SwitchDifficultyRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleUnlockJobTrap(Shared<Proto::CS::UnlockJobTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleRoleSwitchCityRes(Shared<Proto::CS::RoleSwitchCityRes> reply) { NOT_BUILT; }
int32 NetDataMgr::FightLevel() { NOT_BUILT; }
int32 NetDataMgr::GetEquipAndRuneFightLevel(const Map<uint64, Shared<RoleBagItemVo>>& pieces) { NOT_BUILT; }
int32 NetDataMgr::GetEquipFightVal(const Map<uint64, Shared<RoleBagItemVo>>& pieces) { NOT_BUILT; }
int32 NetDataMgr::GetSoulCoreFightLevel() { NOT_BUILT; }
int32 NetDataMgr::GetSoulCoreFightForce() { NOT_BUILT; }
int32 NetDataMgr::GetRuneFightVal(const Map<uint64, Shared<RoleBagItemVo>>& pieces) { NOT_BUILT; }
