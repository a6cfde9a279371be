#include "data/DataManager.h"

void DataManager::loadSoundData() { NOT_BUILT; }
const Map<int32, Ptr<Data::SoundCfg>>& DataManager::soundDatas() { NOT_BUILT; }
Ptr<Data::SoundCfg> DataManager::GetSound(const std::string& name) { NOT_BUILT; }
Ptr<Data::SoundCfg> DataManager::GetSound(int32 id) { NOT_BUILT; }
Ptr<Data::SoundCfg> DataManager::GetUISound(int32 uiId) { NOT_BUILT; }
Ptr<Data::SceneSoundCfg> DataManager::GetSceneSoundByInstanceId(int32 id) { NOT_BUILT; }
Ptr<Data::SceneSoundCfg> DataManager::GetSceneSoundBySceneId(int32 id) { NOT_BUILT; }
Ptr<Data::WorldmapSoundCfg> DataManager::GetWorldmapSoundByWorldChapterId(int32 worldId, int32 chapterId) { NOT_BUILT; }
std::string DataManager::GetWorldmapSoundByWorldChapterDiff(int32 worldId, int32 chapterId, int32 difficulty) {
  NOT_BUILT;
}
Ptr<Data::MosterSoundCfg> DataManager::GetMosterSoundById(int32 id) { NOT_BUILT; }
Ptr<Data::EffectCfg> DataManager::GetEffect(const std::string& name) { NOT_BUILT; }
Ptr<Data::EffectCfg> DataManager::GetEffect(int32 id) { NOT_BUILT; }
const Rows<Data::Treasure>& DataManager::GetWealthTreasureDatas() { NOT_BUILT; }
Ptr<Data::Treasure> DataManager::GetWealthTreasureById(int32 id) { NOT_BUILT; }
const Rows<Data::Coin>& DataManager::GetWealthCoinDatas() { NOT_BUILT; }
Ptr<Data::TreasureUpDown> DataManager::GetTreasureUpDown(TreasureUpDownType type) { NOT_BUILT; }
int32 DataManager::GetTreasureUpDownNum(TreasureUpDownType type) { NOT_BUILT; }
int32 DataManager::GetTreasureChange(TreasureUpDownType type, int32 difference) { NOT_BUILT; }
const Rows<Data::LevelBuilding>& DataManager::GetLevelBuildingList() { NOT_BUILT; }
Rows<Data::LevelBuilding> DataManager::GetLevelBuildingListByType(const std::vector<LevelBuildingType>& types) {
  NOT_BUILT;
}
Ptr<Data::LevelBuilding> DataManager::GetLevelBuildingById(int32 id) { NOT_BUILT; }
Ptr<Data::GuildDynamic> DataManager::GetDynamicDataByType(int32 type) { NOT_BUILT; }
const Rows<Data::GmButton>& DataManager::GetGMButtons() { NOT_BUILT; }
std::string DataManager::GetGMButtonSets(int32 id) { NOT_BUILT; }
