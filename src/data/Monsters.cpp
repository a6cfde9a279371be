#include "data/DataManager.h"

Ptr<Data::MonsterProperty> DataManager::GetMonsterProperty(int32 id) { NOT_BUILT; }
Rows<Data::MonsterProperty> DataManager::GetMonsterListById(int32 type) { NOT_BUILT; }
Ptr<Data::MonsterValue> DataManager::GetMonsterValue(int32 level) { NOT_BUILT; }
Ptr<Data::MonsterEndurance> DataManager::GetMonsterEndurance(int32 id) { NOT_BUILT; }
Ptr<Data::MonsterFeature> DataManager::GetMonsterFeature(int32 feature) { NOT_BUILT; }
Ptr<Data::ExlevelMonstervalue> DataManager::GetExlevelMonstervalueByLevel(int32 extraLevel) { NOT_BUILT; }
Ptr<Data::HardmodeExlevel> DataManager::GetHardmodeExlevelById(int32 hardMode) { NOT_BUILT; }
Ptr<Data::HardmodeExlevel> DataManager::GetHardmodeExlevelByTopLevel(int32 topLevel) { NOT_BUILT; }
std::pair<std::string, std::string> DataManager::GetHardModeIconName(int32 hardMode, bool withBackground) { NOT_BUILT; }
std::string DataManager::GetHardModeTextColor(int32 hardMode) { NOT_BUILT; }
std::string DataManager::GetHardModeNameWithColor(int32 hardMode) { NOT_BUILT; }
std::string DataManager::GetHardModeEffectPath(int32 hardMode) { NOT_BUILT; }
Ptr<Data::Battle> DataManager::GetBattleInfo(int32 battleId, int32 level) { NOT_BUILT; }
Ptr<Data::Foe> DataManager::GetFoeItem(int32 foeId) { NOT_BUILT; }
Ptr<Data::Foe> DataManager::GetFoeByMonsterID(int32 monsterId) { NOT_BUILT; }
Ptr<Data::FoeTag> DataManager::GetFoeTag(int32 foeTag) { NOT_BUILT; }
Rows<Data::Foe> DataManager::GetBattleFoeInfoList(int32 battleId, int32 level) { NOT_BUILT; }
void DataManager::GetBattleFoeInfoList(int32 battleId, int32 level, const Action<Ptr<Data::Foe>>& take) { NOT_BUILT; }
Ptr<Data::Collection> DataManager::GetBattleDropPos(int32 collectionId) { NOT_BUILT; }
Ptr<Data::BossWarning> DataManager::GetBossWarningByID(const std::string& id) { NOT_BUILT; }
