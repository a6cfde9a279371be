/*
 * Turns the compact texts of the drop tables into lists of items, counts and weights. This takes
 * two steps: a drop group names weight groups and their chances, and a weight group names items
 * and their weights. Parsed texts stay in static memos keyed by the text itself, so rows with
 * equal text share one result and callers get pointers into a memo, not copies. Nothing is drawn
 * here; the weights and their sum are for the caller to draw with.
 */
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/data_drop_group.pb.h"
#include "data/data_drop_weight_group.pb.h"
#include "data/data_drop_weight_grouprank.pb.h"
#include "data/data_drop_weightrank.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_refresh.pb.h"
#include "data/data_streng_consum.pb.h"
#include "data/rows/Texts.h"
#include "features/items/ItemShowVo.h"

// ---- Texts of the tables

namespace {

using DataMgr::DropGroupData;
using DataMgr::DropItem;
using DataMgr::DropWeightData;
using DataMgr::DropWeightDataGroup;
using DataMgr::DropWeightItem;

// The numbers of a part that has so many of them; none for any other part.
std::vector<int32> NumbersOf(const std::string& part, char separator, size_t least, size_t most) {
  // One more number than separators: "1001$2$40" has two "$" and so three numbers. The length is
  // settled before parsing, so callers can index the result up to `least` once they know it isn't
  // empty.
  const auto count = static_cast<size_t>(std::count(part.begin(), part.end(), separator)) + 1;
  return count < least || count > most ? std::vector<int32>() : Ex::SplitToListInt(part, separator);
}

// "3001$5000;3002$10000": weight groups and their chances.
const std::vector<DropGroupData>& DropGroup(const std::string& text) {
  // Static because getDropGroupById and getDropGroupByIdAndRank hand out the address of what it
  // returns.
  static Memo<std::vector<DropGroupData>> groups;
  return groups(text, [](const std::string& text) {
    std::vector<DropGroupData> lines;
    for (auto& part : Split(text, ';'))
      if (auto line = NumbersOf(part, '$', 2, 2); !line.empty()) lines.push_back({line[0], line[1]});
    return lines;
  });
}

// Item, count and perhaps the largest count, as they follow each other from `at` on.
DropWeightItem ItemAt(const std::vector<int32>& numbers, size_t at, bool hasMaximum) {
  return {numbers[at], numbers[at + 1], hasMaximum ? numbers[at + 2] : 0};
}

// "1001$2$5$40": two to five of item 1001, with weight 40.
std::optional<DropWeightData> ForAllJobs(const std::string& text) {
  const auto numbers = NumbersOf(text, '$', 3, 4);
  if (numbers.empty()) return std::nullopt;
  DropWeightData entry;
  entry.IsUseDefault = true;
  // The weight is last in both lengths. "1001$2$40" is two of item 1001 with maximum 0 and weight
  // 40; with a fourth number, the third one is the maximum.
  entry.Weight = numbers.back();
  entry.DefaultDropItem = ItemAt(numbers, 0, numbers.size() == 4);
  return entry;
}

// "1&1001&1,2&1002&1&3,30": an item for each job, then their common weight.
DropWeightData ForEachJob(const std::vector<std::string>& parts) {
  DropWeightData entry;
  entry.Weight = Ex::SplitToListInt(parts.back(), ',').at(0);
  // Stops before the last part, which is the weight read above. A job's part of the wrong length
  // is passed over, yet the entry and its weight stay.
  for (size_t i = 0; i + 1 < parts.size(); i++) {
    const auto numbers = NumbersOf(parts[i], '&', 3, 4);
    if (!numbers.empty() && !entry.JobDropItems.Add(numbers[0], ItemAt(numbers, 1, numbers.size() == 4)))
      Give("a job twice in a drop: " + parts[i]);
  }
  return entry;
}

const DropWeightDataGroup& WeightGroup(const std::string& text) {
  static Memo<DropWeightDataGroup> groups;
  return groups(text, [](const std::string& text) {
    DropWeightDataGroup group;
    for (auto& part : Split(text, ';')) {
      const auto parts = Split(part, ',');
      // A comma tells the two forms apart. ForEachJob has no empty answer, so the check below
      // concerns the other form.
      auto entry = parts.size() > 1 ? ForEachJob(parts) : ForAllJobs(part);
      if (!entry) continue;
      // Adds up the kept entries alone, so that the sum agrees with DataList:
      // "1001$2$40;1002$1$60" gives 100, and a malformed third part would leave it at 100.
      group.SumWeight += entry->Weight;
      group.DataList.push_back(std::move(*entry));
    }
    return group;
  });
}

}  // namespace

// ---- Drop groups

Ptr<const std::vector<DropGroupData>> DataManager::getDropGroupById(int32 id) {
  auto row = _DropGroupList.First<&Data::DropGroup::id>(id);
  return row ? &DropGroup(row->probability()) : nullptr;
}
Ptr<const std::vector<DropGroupData>> DataManager::getDropGroupByIdAndRank(int32 id, int32 rank) {
  // An id can have several rows, for different ranks. Both ends belong to a range, and the first
  // fitting row wins where ranges overlap.
  for (auto row : _DropGroupRankList.All<&Data::DropWeightrank::id>(id))
    if (row->start() <= rank && rank <= row->end()) return &DropGroup(row->probability());
  return nullptr;
}
Ptr<const DropWeightDataGroup> DataManager::GetDropWeightGroupDataById(int32 id) {
  // Takes the last row of the id, while GetDropWeightGroupById takes the first; they agree as long
  // as the id isn't repeated.
  auto row = dropWeightGroupList.Last<&Data::DropWeightGroup::id>(id);
  return row ? &WeightGroup(row->weight()) : nullptr;
}
Ptr<const DropWeightDataGroup> DataManager::GetDropWeightRankGroupDataById(int32 id) {
  auto row = dropWeightRankGroupList.Last<&Data::DropWeightGrouprank::id>(id);
  return row ? &WeightGroup(row->weight()) : nullptr;
}
Ptr<Data::DropWeightGroup> DataManager::GetDropWeightGroupById(int32 id) {
  return dropWeightGroupList.First<&Data::DropWeightGroup::id>(id);
}

std::vector<ItemShowVo> DataManager::GetDropListByGroupID(int32 dropGroupId) {
  std::vector<ItemShowVo> items;
  auto lines = getDropGroupById(dropGroupId);
  if (!lines) return items;
  // Lists what can drop, not how much: counts are given as 1, chances are ignored, and an item
  // named by several entries appears several times.
  for (const DropGroupData& line : *lines) {
    auto group = GetDropWeightGroupDataById(line.WeightId);
    if (!group) continue;
    for (const DropWeightData& entry : group->DataList) {
      if (entry.IsUseDefault) items.push_back({entry.DefaultDropItem.Id, 1});
      for (auto& [job, item] : entry.JobDropItems) items.push_back({item.Id, 1});
    }
  }
  return items;
}

// ---- Rewards and costs

std::vector<DropItem> DataManager::getFirstDropItemData(int32 instanceId, int32 jobId) {
  std::vector<DropItem> items;
  auto instance = GetInstByIdByJob(instanceId, jobId, -1);
  if (!instance) return items;
  for (auto& part : Split(instance->first_drop(), ';'))
    if (auto item = NumbersOf(part, '$', 2, 2); !item.empty()) items.emplace_back(item[0], item[1]);
  return items;
}

Ptr<const std::vector<DropItem>> DataManager::GetBrokenItem(int32 equipId, int32 roleJob, int32 difficultyMode) {
  // Keyed by the text and not by the piece, so pieces that break into the same things share a
  // list.
  static Memo<std::vector<DropItem>> memo;
  auto equip = GetEquipInfo(equipId, roleJob, difficultyMode);
  if (!equip) return nullptr;
  return &memo(equip->equip_broke(), [](const std::string& text) {
    std::vector<DropItem> items;
    for (auto& part : Split(text, ';')) {
      const auto fields = Split(part, ',');  // item and count; what follows says nothing
      if (fields.size() < 2) continue;
      // Joins just the first two fields again, so that later ones are never parsed as numbers:
      // "1001,5,x" becomes item 1001 with count 5.
      const auto item = Ex::SplitToListInt(fields[0] + "," + fields[1], ',');
      items.emplace_back(item[0], item[1], false);
    }
    return items;
  });
}
