/*
 * Turns reward texts into items with counts, splitting at semicolons, then bars for the job, then
 * dollar signs.
 */
#include "features/items/ItemShowVo.h"

namespace CommonUtil {

// Empty parts are dropped, so "1001$$2" reads like "1001$2".
static std::vector<std::string> Filled(std::string_view text, char separator) {
  auto parts = Split(text, separator);
  std::erase(parts, "");
  return parts;
}

static int32 Whole(const std::string& part, const std::string& entry) {
  auto number = ParseNumber<int32>(part);
  // Give must not return, since the number is dereferenced next.
  if (!number) Give("reward entry \"" + entry + "\" is not an item id with a count");
  return *number;
}

std::vector<ItemShowVo> GetItemShowVoListByRewardData(const std::vector<std::string>& entries) {
  std::vector<ItemShowVo> items;
  for (auto& entry : entries) {
    if (entry.empty()) continue;
    auto parts = Filled(entry, '$');
    // A missing count means 1; parts after the second are ignored.
    items.push_back({Whole(parts.at(0), entry), parts.size() > 1 ? Whole(parts[1], entry) : 1});
  }
  return items;
}

std::vector<ItemShowVo> GetItemShowVoListByRewardData(std::string_view text) {
  return GetItemShowVoListByRewardData(Split(text, ';'));
}

std::vector<ItemShowVo> GetDorpItem(std::string_view text) { return GetItemShowVoListByRewardData(text); }

std::vector<ItemShowVo> GetItemShowVoListByRewardDataAndJob(std::string_view text, int32 job) {
  auto entries = Split(text, ';');
  for (auto& entry : entries) {
    // For job 2, "2|1001$2" becomes "1001$2"; for others it becomes empty and is skipped later.
    // Entries without a bar suit every job.
    if (entry.find('|') == std::string::npos) continue;
    auto parts = Filled(entry, '|');
    entry = Whole(parts.at(0), entry) == job ? parts.at(1) : "";
  }
  return GetItemShowVoListByRewardData(entries);
}

}  // namespace CommonUtil
