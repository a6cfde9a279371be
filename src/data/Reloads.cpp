#include "data/DataManager.h"

#include "engine/scene/Routine.h"

void DataManager::SetDataDifficultyMode(int32 mode) { NOT_BUILT; }
void DataManager::loadDataByDifficultyMode(int32 mode) { NOT_BUILT; }
void DataManager::loadSkillHurtData(const std::string& path) { NOT_BUILT; }
Routine DataManager::loadDataByMonsterSpecil() { NOT_BUILT; }
void DataManager::OnChangeJob(RoleTypeIdEnum job) { NOT_BUILT; }
void DataManager::checkLoadGuideData(RoleTypeIdEnum job) { NOT_BUILT; }
void DataManager::checkLoadTaskData(RoleTypeIdEnum job) { NOT_BUILT; }
Ptr<Data::DifficultyMode> DataManager::GetDifficultyModebyId(int32 id) { NOT_BUILT; }
