#include "data/DataManager.h"

Ptr<Data::JobChange> DataManager::GetJobChangeByIDJOB(int32 job, int32 style) { NOT_BUILT; }
Ptr<Data::JobChange> DataManager::GetJobChangeById(int32 jobId) { NOT_BUILT; }
Ptr<Data::RoleInit> DataManager::GetRoleInitByRoleJob(int32 roleJob, int32 style) { NOT_BUILT; }
Ptr<Data::RoleInit> DataManager::GetRoleInitByRoleJob(int32 roleJob) { NOT_BUILT; }
Ptr<Data::RoleInit> DataManager::GetRoleInitDataByJobId(int32 jobId) { NOT_BUILT; }
Ptr<Data::RoleSPStateInfo> DataManager::GetRoleSPStateInfo(int32 roleId, int32 statusId, int32 style) { NOT_BUILT; }
Ptr<Data::RoleSPstate> DataManager::GetRoleSPstate(int32 roleId, int32 statusId, int32 nextStatusId, int32 style) {
  NOT_BUILT;
}
Ptr<Data::RoleSPstate> DataManager::GetLastRoleSPstate(int32 roleId, int32 statusId, int32 lastStatusId, int32 style) {
  NOT_BUILT;
}
Ptr<Data::RoleBSstate> DataManager::GetRoleBSstate(int32 roleId, int32 style) { NOT_BUILT; }
Ptr<Data::RoleHurtAnim> DataManager::GetRoleHurtAnim(int32 roleId, int32 roleStatus, int32 attackType, bool inAir,
                                                     int32 style) {
  NOT_BUILT;
}
Ptr<Data::RoleRollstate> DataManager::GetRoleRollState(int32 roleId, int32 roleStatus, int32 style) { NOT_BUILT; }
Ptr<Data::RoleProperty> DataManager::GetRoleProperty(int32 jobId, int32 style, int32 level) { NOT_BUILT; }
Ptr<Data::RoleProperty> DataManager::GetRoleProperty(int32 jobId, int32 level) { NOT_BUILT; }
Ptr<Data::RoleExlvProperty> DataManager::GetRoleExlvProperty(int32 jobId, int32 style) { NOT_BUILT; }
Ptr<Data::RoleStatusToughness> DataManager::GetRoleStatusTough(int32 jobId, int32 status, int32 style) { NOT_BUILT; }
Ptr<Data::RoleWeaponAnim> DataManager::GetWeaponAnim(int32 roleId, const std::tuple<int32, int32, int32>& transition,
                                                     int32 style, const std::string& animName) {
  NOT_BUILT;
}
std::string DataManager::GetDefaultSlot(Proto::Com::EquipWearPos wearPos, int32 jobId, int32 style) { NOT_BUILT; }
Ptr<Data::RoleResource> DataManager::GetRoleResource(int32 id, int32 style) { NOT_BUILT; }
const Rows<Data::RoleResource>& DataManager::GetRoleResourceList() { NOT_BUILT; }
const std::vector<int32>& DataManager::GetRoleResourceEffects(int32 resourceId) { NOT_BUILT; }
Ptr<Data::RoleResourceMaterial> DataManager::GetRoleResourceMatl(int32 roleId) { NOT_BUILT; }
bool DataManager::IsIncludeJob(int32 job, int32 jobs) { NOT_BUILT; }
int32 DataManager::GetCampByProperty_id(int32 monsterId) { NOT_BUILT; }
Ptr<Data::CharacterCreate> DataManager::GetCharacterCreateByid(int32 id) { NOT_BUILT; }
Ptr<Data::Rolecombatinfo> DataManager::GetRoleCombatinfoByid(int32 monsterId) { NOT_BUILT; }
Ptr<Data::Rolecombatinfo> DataManager::GetRoleCombatinfo(int32 roleId, int32 job, int32 camp) { NOT_BUILT; }
Ptr<Data::RolecombatReward> DataManager::GetRolecombatReward(int32 level) { NOT_BUILT; }
const Rows<Data::Recommend>& DataManager::GetRecommendList() { NOT_BUILT; }
Ptr<Data::Recommend> DataManager::GetRecommendById(int32 id) { NOT_BUILT; }
Rows<Data::RecommendFunc> DataManager::GetRecommendFuncListByIndex(int32 index) { NOT_BUILT; }
Ptr<Data::RecommendFunc> DataManager::GetRecommendFuncById(int32 id) { NOT_BUILT; }
Ptr<Data::SelectionTarget> DataManager::GetSelectionTargetById(int32 id) { NOT_BUILT; }
Ptr<Data::RoleUpgrade> DataManager::GetRoleUpgrade(int32 id) { NOT_BUILT; }
int32 DataManager::GetMaxLevel() { NOT_BUILT; }
Ptr<Data::LevelRatio> DataManager::GetLevelRatioByLevel(int32 level) { NOT_BUILT; }
Ptr<Data::TopLevel> DataManager::GetTopLevel(int32 level) { NOT_BUILT; }
int32 DataManager::MaxTopLevel() { NOT_BUILT; }
Ptr<Data::TopAvailableTree> DataManager::GetTopAvailableTree(int32 id) { NOT_BUILT; }
const Rows<Data::TopAvailableTree>& DataManager::GetTopAvailableTreeAll() { NOT_BUILT; }
Ptr<Data::TopAvailable> DataManager::GetTopAvailableByid(int32 id) { NOT_BUILT; }
Rows<Data::TopAvailable> DataManager::GetTopAvailableByTreeid(int32 treeId) { NOT_BUILT; }
Rows<Data::TopAvailable> DataManager::GetTopAvailableByShowHome(int32 treeId) { NOT_BUILT; }
int32 DataManager::GetTopAvailableTreeMaxLevel(int32 treeId) { NOT_BUILT; }
std::array<std::array<Ptr<Data::TopAvailable>, 4>, 4> DataManager::GetTopAvailablePosByTreeid(int32 treeId) {
  NOT_BUILT;
}
Ptr<Data::TopAvailableUpgrade> DataManager::GetTopAvailableUpgrade(int32 treeId, int32 level) { NOT_BUILT; }
Ptr<Data::TopAvailableUpgrade> DataManager::GetTopAvailableUpgradeByEntryid(const std::string& entryId) { NOT_BUILT; }
Ptr<Data::RolePower> DataManager::GetRolePowerInfo() { NOT_BUILT; }
Ptr<Data::LevelSoulpower> DataManager::GetLevelSoulPowerByCurrentSP(int32 fightForce) { NOT_BUILT; }
Ptr<Data::LevelPartpower> DataManager::GetLevelPartPowerById(int32 id) { NOT_BUILT; }
Ptr<Data::CritLevel> DataManager::GetCritLevelByLv(int32 level, int32 extraLevel) { NOT_BUILT; }
Rows<Data::RoleKilledAction> DataManager::GetRoleKilledAction(int32 roleId) { NOT_BUILT; }
Rows<Data::RoleQteAction> DataManager::GetRoleQteAction(int32 roleId) { NOT_BUILT; }
Ptr<Data::RoleQteAction> DataManager::GetRoleQteAction(int32 roleId, int32 id) { NOT_BUILT; }
Ptr<Data::RoleRiding> DataManager::GetRoleRidingAction(int32 roleId, int32 monsterId) { NOT_BUILT; }
Ptr<Data::FlyingHurt> DataManager::GetFlyingHurt(int32 id) { NOT_BUILT; }
Ptr<Data::Buffer> DataManager::GetBuffer(int32 buffId, int32 level) { NOT_BUILT; }
int32 DataManager::GetBufferNeedValue(int32 buffId, int32 level) { NOT_BUILT; }
Ptr<Data::Buffer> DataManager::GetBufferByValue(int32 buffId, int32 value) { NOT_BUILT; }
Ptr<Data::BufferFunction> DataManager::GetBufferFunctionByID(int32 id) { NOT_BUILT; }
Ptr<Data::MonsterMechanismBuff> DataManager::GetMechanismBufferByID(int32 buffId) { NOT_BUILT; }
Ptr<Data::ExceptResist> DataManager::GetExceptResist(ELEMENT_RESIST_TYPE element, ELEMENT_RESIST_STATUS status,
                                                     int32 value) {
  NOT_BUILT;
}
Ptr<Data::ExceptBase> DataManager::GetExceptBase(int32 id) { NOT_BUILT; }
