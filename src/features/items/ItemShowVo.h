#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "lang/Types.h"

// An item and how many of it, as an icon shows them.
struct ItemShowVo {
  int32 itemId = 0;
  int32 itemNum = 0;
  friend bool operator==(ItemShowVo, ItemShowVo) = default;
};

namespace CommonUtil {

// Rewards for item icons: "1001$2;1002" is two pieces of 1001 and one of 1002.
std::vector<ItemShowVo> GetItemShowVoListByRewardData(std::string_view text);
std::vector<ItemShowVo> GetItemShowVoListByRewardData(const std::vector<std::string>& entries);
std::vector<ItemShowVo> GetDorpItem(std::string_view text);
// The same, where "2|1001$2" is only for job 2.
std::vector<ItemShowVo> GetItemShowVoListByRewardDataAndJob(std::string_view text, int32 job);

}  // namespace CommonUtil
