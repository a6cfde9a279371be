#include "data/DataManager.h"

Ptr<Data::FunctionOpen> DataManager::GetFunctionOpen(int32 id) { NOT_BUILT; }
Ptr<Data::FunctionOpen> DataManager::GetFunctionOpen(FunctionType function) { NOT_BUILT; }
bool DataManager::IsFunctionOpen(FunctionType function, std::string& tips) { NOT_BUILT; }
bool DataManager::IsFunctionOpen(FunctionType function) { NOT_BUILT; }
bool DataManager::IsFunctionOpen(int32 function) { NOT_BUILT; }
int32 DataManager::GetFunctionShow(FunctionType function) { NOT_BUILT; }
bool DataManager::IsFunctionShow(FunctionType function) { NOT_BUILT; }
void DataManager::RefreshFunctionOpen() { NOT_BUILT; }
const Map<int32, Ptr<Data::FunctionOpen>>& DataManager::RoleLevelUnlockFuntions() { NOT_BUILT; }
Rows<Data::FunctionOpen> DataManager::GetUnlockFunctionsByRoleLevel(const std::vector<int32>& roleLevels) { NOT_BUILT; }
bool DataManager::IsOpenJob(int32 roleId, int32 jobId) { NOT_BUILT; }
bool DataManager::IsOpenJob(int32 roleId, int32 jobId, std::string& tips) { NOT_BUILT; }
bool DataManager::EquipPosWear_posUnlock(RoleEquipType type) { NOT_BUILT; }
int32 DataManager::ConvertRaidTypeToFuncType(AdventureRaidType raidType) { NOT_BUILT; }
int32 DataManager::GetInstanceMultiSweepOpenLv() { NOT_BUILT; }
int32 DataManager::GetAutoStrengEquipOpenLv() { NOT_BUILT; }
int32 DataManager::GetOneStarSweepOpenLv() { NOT_BUILT; }
int32 DataManager::GetHeroInstanceResetOpenLv() { NOT_BUILT; }
int32 DataManager::GetHeroInstanceSweepOpenLv() { NOT_BUILT; }
int32 DataManager::GetResetWashOpenLv() { NOT_BUILT; }
int32 DataManager::GetMultiRefineOpenLv() { NOT_BUILT; }
const Rows<Data::VersionSwitch>& DataManager::GetAllVersionSwitch() { NOT_BUILT; }
Ptr<Data::VersionSwitch> DataManager::GetVersionSwitchById(int32 id) { NOT_BUILT; }
