#pragma once
#include <utility>
#include <vector>

#include "lang/Lang.h"

// Rewards, drops and costs.
namespace DataMgr {

struct DropItem {
  DropItem(int32 id, int32 count);  // looks up whether it is equipment
  DropItem(int32 id, int32 count, bool isEquip) : id(id), Count(count), IsEquip(isEquip) {}
  int32 Id() const { return id; }

  int32 id;
  int32 Count;
  bool IsEquip;
  bool ShowResult = true;
};

// What a step takes or gives: item ids and counts, without those that have no count. Each `times` over.
std::vector<DropItem> Costs(std::initializer_list<std::pair<int32, int32>> items, int32 times = 1);

struct DropGroupData {
  int32 WeightId = 0;
  int32 Probability = 0;  // of 10000, drawn for each line by itself
};

struct DropWeightItem {
  int32 Id = 0;
  int32 Count = 0;
  int32 MaxCount = 0;  // above 0 any count from Count to this
};

struct DropWeightData {
  int32 Weight = 0;
  int32 Limit = 0;
  bool IsUseDefault = false;  // one item for all jobs
  DropWeightItem DefaultDropItem;
  Map<int32, DropWeightItem> JobDropItems;  // by job
};

struct DropWeightDataGroup {
  int32 SumWeight = 0;
  std::vector<DropWeightData> DataList;
};

struct CompoundData {
  int32 Id = 0;
  int32 GoldCost = 0;
  int32 Level = 0;
  std::vector<DropItem> Materials;
  int32 random = 0;
};

}  // namespace DataMgr
