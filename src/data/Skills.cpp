#include "data/DataManager.h"

void DataManager::loadSkillHurtData() { NOT_BUILT; }
void DataManager::loadSkillUpgradeData() { NOT_BUILT; }
const Map<int32, Ptr<Data::SkillHurt>>& DataManager::skillHurtDatas() { NOT_BUILT; }
const Map<int32, Ptr<Data::SkillUpgrade>>& DataManager::SkillUpgradeDatas() { NOT_BUILT; }
const Map<int32, Ptr<Data::SkillUpgrade>>& DataManager::SkillUpgradeDatas_hammer() { NOT_BUILT; }
Ptr<Data::SkillHurt> DataManager::getSkillHurtOrigin(int32 hurtId) { NOT_BUILT; }
Ptr<Data::SkillHurt> DataManager::checkHurtDatasRun(Ptr<Data::SkillHurt> row) { NOT_BUILT; }
Ptr<Data::SkillHurt> DataManager::GetSkillHurt(int32 hurtId, int32 skillLevel) { NOT_BUILT; }
Ptr<Data::SkillUpgrade> DataManager::GetSkillUpgradeOrigin(int32 skillId) { NOT_BUILT; }
Shared<Data::SkillUpgrade> DataManager::checkUpgradeDatasRun(Ptr<Data::SkillUpgrade> row) { NOT_BUILT; }
Shared<Data::SkillUpgrade> DataManager::GetSkillUpgrade(int32 skillId, int32 level) { NOT_BUILT; }
Shared<Data::SkillUpgrade> DataManager::GetSkillUpgrade(int32 roleId, int32 jobSign, int32 skillType, int32 level) {
  NOT_BUILT;
}
Shared<Data::SkillUpgrade> DataManager::GetSkillUpgradeBySkillIndex(int32 roleId, int32 skillType, int32 skillIndex) {
  NOT_BUILT;
}
std::vector<Shared<Data::SkillUpgrade>> DataManager::GetSkillUpgradesById(int32 skillId) { NOT_BUILT; }
Shared<Data::SkillUpgrade> DataManager::GetSkillUpgradeOrigin_hammer(Ptr<Data::SkillUpgrade> skill) { NOT_BUILT; }
Ptr<Data::SkillUpgrade> DataManager::GetSkillUpgradeOrigin_hammerById(int32 id) { NOT_BUILT; }
std::string DataManager::GetSkillIconByID(int32 skillId) { NOT_BUILT; }
std::vector<int32> DataManager::GetSkillHurtIdsBySKillId(int32 skillId) { NOT_BUILT; }
int32 DataManager::GetGetSkillUpgradeBySkillHurtId(int32 hurtId) { NOT_BUILT; }
Ptr<Data::SkillTreeHurt> DataManager::GetSkillTreeHurt(int32 id, int32 level) { NOT_BUILT; }
Ptr<Data::SkillTreeUpgrade> DataManager::GetSkillTreeUpgrade(int32 id, int32 level) { NOT_BUILT; }
int32 DataManager::GetRealHurtNum(const std::string& value, int32 skillLevel) { NOT_BUILT; }
void DataManager::ClearUpdatedSkillHurtData() { NOT_BUILT; }
void DataManager::ClearUpdatedSkillUpgateData() { NOT_BUILT; }
void DataManager::UpdateSkillHurtData(int32 id, bool active, int32 leafLevel) { NOT_BUILT; }
void DataManager::updateOneSkillHurtData(int32 hurtId, Ptr<Data::SkillTreeHurt> change, bool active, int32 leafLevel) {
  NOT_BUILT;
}
void DataManager::UpdateSkillUpgateData(int32 id, bool active, int32 leafLevel) { NOT_BUILT; }
void DataManager::UpdateSkillOpenData(int32 id, bool active) { NOT_BUILT; }
Ptr<Data::SkillOpen> DataManager::getSkillOpenOrigin(int32 id) { NOT_BUILT; }
Ptr<Data::SkillOpen> DataManager::checkSkillOpenDatasRun(Ptr<Data::SkillOpen> row) { NOT_BUILT; }
Ptr<Data::SkillOpen> DataManager::GetSkillOpen(int32 id) { NOT_BUILT; }
int32 DataManager::GetSkillOpenLvByID(int32 id) { NOT_BUILT; }
int32 DataManager::GetSkillOpenStoryLvByID(int32 id) { NOT_BUILT; }
bool DataManager::IsSkillOpen(int32 id) { NOT_BUILT; }
