#include "data/DataManager.h"

#include "data/DropRecords.h"

const Rows<Data::SkillTree>& DataManager::GetSkillTree() { NOT_BUILT; }
Ptr<Data::SkillTree> DataManager::GetSkillTreeID(int32 id) { NOT_BUILT; }
Rows<Data::SkillTree> DataManager::GetSkillTreeByJob(int32 jobId) { NOT_BUILT; }
Ptr<Data::SkillTree> DataManager::GetSkillLeafByType(int32 roleId, int32 jobId, int32 skillTab) { NOT_BUILT; }
Ptr<Data::SkillTree> DataManager::GetSkillLeafById(int32 leafId, int32 job, int32 jobSign) { NOT_BUILT; }
std::vector<int32> DataManager::GetSkillLeafidCanChange(int32 jobId) { NOT_BUILT; }
Ptr<Data::SkillTreeHurtDes> DataManager::GetSkillTreeHurtDes(const std::string& name) { NOT_BUILT; }
Ptr<Data::SkillTreeChange> DataManager::GetSkillTreeChangeByOnlyId(int32 id, int32 job, int32 jobSign) { NOT_BUILT; }
Shared<Data::SkillTree> DataManager::SetSkillTreeChangeToSkilltree(Ptr<Data::SkillTreeChange> change) { NOT_BUILT; }
Shared<Data::SkillTree> DataManager::GetSkillTreeByOnlyId(int32 id, int32 job, int32 jobSign) { NOT_BUILT; }
Shared<Data::SkillTree> DataManager::GetSwitchLeafIDByOldLeafID(int32 soulCoreId, int32 roleId, int32 jobSign,
                                                                int32 leafId, int32 starLevel) {
  NOT_BUILT;
}
Ptr<Data::SkillHun> DataManager::GetSkillHunByOldId(int32 soulCoreId, int32 jobId, int32 onlyId) { NOT_BUILT; }
Ptr<Data::SkillHun> DataManager::GetSkillHunByOldSkillId(int32 soulCoreId, int32 jobId, int32 skillId) { NOT_BUILT; }
Ptr<Data::SkillHun> DataManager::GetSkillHunByJob(int32 soulCoreId, int32 jobId) { NOT_BUILT; }
Rows<Data::SkillHun> DataManager::GetSkillHunsByJob(int32 soulCoreId, int32 jobId) { NOT_BUILT; }
Rows<Data::SkillHun> DataManager::GetSkillHunsByRole(int32 soulCoreId, int32 roleId, int32 jobId) { NOT_BUILT; }
Ptr<Data::SkillHun> DataManager::GetSkillHunBySwitchId(int32 soulCoreId, int32 roleId, int32 jobSign,
                                                       int32 switchOnlyId) {
  NOT_BUILT;
}
Ptr<Data::SkillLink> DataManager::GetSkillLink(int32 roleId, int32 jobSign, int32 statusId) { NOT_BUILT; }
Rows<Data::SkillLinkGroup> DataManager::GetSkillLinkGroup(int32 roleId, int32 jobSign, int32 linkGroup) { NOT_BUILT; }
Ptr<Data::SkillChain> DataManager::GetSkillChain(int32 skillPos, int32 skillLink) { NOT_BUILT; }
const Rows<Data::SkillChain>& DataManager::GetSkillChain() { NOT_BUILT; }
bool DataManager::GetSkillPosState(int32 skillPos, int32 skillLink) { NOT_BUILT; }
Ptr<Data::SkillCombo> DataManager::GetSkillComboById(int32 id) { NOT_BUILT; }
Rows<Data::SkillCombo> DataManager::GetSkillCombosByTriggerType(int32 jobId, int32 triggerType, int32 jobSkillType) {
  NOT_BUILT;
}
Ptr<Data::ImprintUpgrade> DataManager::GetImprintUpgrade(int32 id, int32 level) { NOT_BUILT; }
Ptr<Data::ImprintExp> DataManager::GetImprintExp(int32 id, int32 level) { NOT_BUILT; }
std::string DataManager::GetImprintUpgradeText(int32 progress) { NOT_BUILT; }
Ptr<Data::GodEquipDefault> DataManager::GetGodEquipDefault(int32 id, int32 roleId) { NOT_BUILT; }
Ptr<Data::GodEquipDefault> DataManager::GetGodEquipDefaultByJob(int32 roleId, int32 jobId) { NOT_BUILT; }
Ptr<Data::GodSkillDefault> DataManager::GetGodSkillDefault(int32 id, int32 roleId) { NOT_BUILT; }
Ptr<Data::GodSkillDefault> DataManager::GetGodSkillDefaultByJob(int32 roleId, int32 jobId) { NOT_BUILT; }
Ptr<Data::GodSkillDefault> DataManager::GetGodSkillDefaultByJob(int32 jobId) { NOT_BUILT; }
DataMgr::DropItem DataManager::GetSkillUpgreadCostDropItemData(Ptr<Data::SkillTree> leaf, int32 level) { NOT_BUILT; }
DataMgr::DropItem DataManager::GetSkillUpgreadCostDropItemData(Ptr<Data::SkillTree> leaf, int32 level, int32 levels) {
  NOT_BUILT;
}
int32 DataManager::GetUpMAXLevelByDrop(Ptr<Data::SkillTree> leaf, int32 level, int32 itemCount) { NOT_BUILT; }
bool DataManager::CheckSkillTreeCanUp(int32 leafId, int32 levels) { NOT_BUILT; }
