#include "data/DataManager.h"

#include "data/DropRecords.h"
#include "features/items/ItemShowVo.h"

Ptr<const std::vector<DataMgr::DropGroupData>> DataManager::getDropGroupById(int32 id) { NOT_BUILT; }
Ptr<const std::vector<DataMgr::DropGroupData>> DataManager::getDropGroupByIdAndRank(int32 id, int32 rank) { NOT_BUILT; }
Ptr<DataMgr::DropWeightDataGroup> DataManager::GetDropWeightGroupDataById(int32 id) { NOT_BUILT; }
Ptr<DataMgr::DropWeightDataGroup> DataManager::GetDropWeightRankGroupDataById(int32 id) { NOT_BUILT; }
Ptr<Data::DropWeightGroup> DataManager::GetDropWeightGroupById(int32 id) { NOT_BUILT; }
std::vector<ItemShowVo> DataManager::GetDropListByGroupID(int32 dropGroupId) { NOT_BUILT; }
Ptr<const std::vector<DataMgr::DropItem>> DataManager::GetFirstDropItems(int32 instanceId, int32 jobId) { NOT_BUILT; }
Ptr<const std::vector<DataMgr::DropItem>> DataManager::getFirstDropItemData(int32 instanceId, int32 jobId) {
  NOT_BUILT;
}
Ptr<const std::vector<DataMgr::DropItem>> DataManager::GetBrokenItem(int32 equipId, int32 roleJob,
                                                                     int32 difficultyMode) {
  NOT_BUILT;
}
std::vector<DataMgr::DropItem> DataManager::GetWashCostDropItemData(int32 equipLevel, int32 quality) { NOT_BUILT; }
std::vector<DataMgr::DropItem> DataManager::GetStrengCostDropItemData(Ptr<Data::StrengConsum> row) { NOT_BUILT; }
