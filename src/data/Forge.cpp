#include "data/DataManager.h"

#include "data/DropRecords.h"

std::vector<int32> DataManager::GetCompoundGemTypes() { NOT_BUILT; }
Rows<Data::CompoundGem> DataManager::GetCompoundGemsByType(int32 type) { NOT_BUILT; }
const Rows<Data::CompoundEquip>& DataManager::CompoundEquipList() { NOT_BUILT; }
Ptr<Data::CompoundEquip> DataManager::GetCompoundEquipByEquipId(int32 id) { NOT_BUILT; }
Shared<DataMgr::CompoundData> DataManager::GetCompoundData(Proto::CS::CompoundMode mode, int32 id) { NOT_BUILT; }
Shared<DataMgr::CompoundData> DataManager::getCompoundGemData(int32 id) { NOT_BUILT; }
Shared<DataMgr::CompoundData> DataManager::getCompoundEquipData(int32 id) { NOT_BUILT; }
Ptr<Data::CompoundSoulcore> DataManager::GetCompoundSoulcoreByItemId(int32 id) { NOT_BUILT; }
std::optional<std::vector<DataMgr::DropItem>> DataManager::GetCastingData(Proto::CS::CastingMode mode, int32 id) {
  NOT_BUILT;
}
std::optional<std::vector<DataMgr::DropItem>> DataManager::getCastingData(int32 id) { NOT_BUILT; }
std::optional<std::vector<DataMgr::DropItem>> DataManager::GetLegendFrogeCostData(int32 id) { NOT_BUILT; }
int32 DataManager::GetCastingEvolutionId(int32 equipId) { NOT_BUILT; }
Ptr<Data::LegendFroge> DataManager::GetLegendFrogeDataByID(int32 blueprintId) { NOT_BUILT; }
Ptr<Data::MasterFroge> DataManager::GetMasterFrogeDataByQuality(int32 quality) { NOT_BUILT; }
Ptr<Data::EvolutionFroge> DataManager::GetEvolutionFrog(int32 quality, int32 hardMode) { NOT_BUILT; }
std::optional<std::vector<DataMgr::DropItem>> DataManager::getExLvEvolutionFrogCost(int32 quality, int32 hardMode,
                                                                                    int32 levels) {
  NOT_BUILT;
}
bool DataManager::CheckCanExLvEvolution(int32 hardMode, int32 equipExtraLevel, int32 roleExtraLevel) { NOT_BUILT; }
