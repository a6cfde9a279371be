/*
 * Reads the group ids of a battle area and the weighted buffs of a shop, parsing each text once.
 */
#include "data/rows/Trials.h"

#include "core/ex/Pairs.h"
#include "data/data_warrior_trial_battlearea.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "data/rows/Texts.h"

const std::vector<int32>& Groupids(const Data::WarriorTrialBattlearea& row) {
  return Numbers(row.refreshgoupid(), ';');
}

const std::vector<BuffWeight>& BuffList(const Data::WarriorTrialShop& row) {
  static Memo<std::vector<BuffWeight>> memo;
  return memo(row.buff_list(), [](const std::string& text) {  // "buff$weight;buff$weight"
    std::vector<BuffWeight> buffs;
    // Kept as a list rather than a map, so the order stays and pairs with the same buff each keep
    // their own weight.
    for (auto& [buff, weight] : Ex::PairsOf(text, ';', '$')) buffs.push_back({buff, weight});
    return buffs;
  });
}
