#include "data/DataManager.h"

Ptr<Data::SceneCfg> DataManager::GetLevelCfg(int32 id) { NOT_BUILT; }
Ptr<Data::SceneCfg> DataManager::GetLevelCfg(int32 id, int32 level) { NOT_BUILT; }
Ptr<Data::SceneCfg> DataManager::GetLevelCfgByInfoPath(const std::string& path) { NOT_BUILT; }
Rows<Data::SceneCfg> DataManager::GetLevelCfgBySceneName(const std::string& name) { NOT_BUILT; }
int32 DataManager::GetMaincitySceneCfgIdByInstance(int32 instanceId) { NOT_BUILT; }
std::vector<int32> DataManager::GetLevelMonsters(int32 id, int32 level) { NOT_BUILT; }
std::vector<int32> DataManager::GetLevelMonstersAll(int32 id, int32 level) { NOT_BUILT; }
Map<int32, int32> DataManager::GetLevelAllMonsters(int32 id, int32 level) { NOT_BUILT; }
std::vector<int32> DataManager::GetLevelEffects(int32 id, int32 level) { NOT_BUILT; }
std::vector<int32> DataManager::GetLevelOtherEffects(int32 id) { NOT_BUILT; }
std::vector<std::string> DataManager::GetLevelSoundBankInfo(int32 id, int32 level) { NOT_BUILT; }
std::vector<std::string> DataManager::GetMonsterSoundBankInfo(int32 monsterId) { NOT_BUILT; }
Ptr<Data::LoadingsceneTips> DataManager::GetLoadingSceneDataByID(int32 levelId) { NOT_BUILT; }
