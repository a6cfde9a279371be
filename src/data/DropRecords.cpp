#include "data/DropRecords.h"

#include "data/DataManager.h"

DataMgr::DropItem::DropItem(int32 id, int32 count)
    : DropItem(id, count, static_cast<bool>(DataManager::Instance()->GetEquipInfo(id))) {}

std::vector<DataMgr::DropItem> DataMgr::Costs(std::initializer_list<std::pair<int32, int32>> items, int32 times) {
  std::vector<DropItem> costs;
  for (auto [id, count] : items)
    if (count > 0) costs.emplace_back(id, count * times, false);
  return costs;
}
