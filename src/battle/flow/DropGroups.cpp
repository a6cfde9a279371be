// What a drop group of the tables gives, drawn anew at each call.
#include "battle/flow/SceneDropingManager.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "engine/scene/Random.h"
#include "net/NetDataMgr.h"

namespace {

// A weighted draw: the roll loses the weight of each entry it passes and stops at the first one
// that is heavier than what is left. With weights 30 and 70, a roll of 45 passes the first, leaves
// 15 and takes the second. The result is null if no entry gives an item for this job.
const DataMgr::DropWeightItem* Draw(const DataMgr::DropWeightDataGroup& group) {
  int32 roll = Random::Range(0, group.SumWeight);
  const int32 job = Store()->RoleJobId();
  for (auto& entry : group.DataList) {
    if (entry.Weight <= roll) {
      roll -= entry.Weight;
      continue;
    }
    if (entry.IsUseDefault) return &entry.DefaultDropItem;
    if (auto* item = entry.JobDropItems.Find(job)) return item;
  }
  return nullptr;
}

void AddOne(std::vector<DataMgr::DropItem>& items, Ptr<const DataMgr::DropWeightDataGroup> group) {
  const auto* item = group ? Draw(*group) : nullptr;
  if (!item) return;
  // The upper bound of the range is exclusive, hence the + 1: a Count of 2 and a MaxCount of 5
  // give 2 to 5. A MaxCount below 1 means exactly Count.
  const int32 count = item->MaxCount >= 1 ? Random::Range(item->Count, item->MaxCount + 1) : item->Count;
  items.push_back(
      {item->Id, ToInt(DataManager::Instance()->GetProportionByItemId(item->Id) * static_cast<float>(count))});
}

}  // namespace

// Each line is rolled for separately, in ten-thousandths: 2500 succeeds one time in four. So the
// list can be empty, or hold the same item twice. Rank 0 reads the tables without ranks.
std::vector<DataMgr::DropItem> SceneDropingManager::DropItemByGroup(int32 groupId, int32 rank) {
  auto tables = DataManager::Instance();
  std::vector<DataMgr::DropItem> items;
  if (groupId == 0) return items;
  auto lines = rank ? tables->getDropGroupByIdAndRank(groupId, rank) : tables->getDropGroupById(groupId);
  if (!lines) return items;
  for (auto& line : *lines)
    if (Random::Range(0, 10000) < line.Probability)
      AddOne(items, rank ? tables->GetDropWeightRankGroupDataById(line.WeightId)
                         : tables->GetDropWeightGroupDataById(line.WeightId));
  return items;
}
