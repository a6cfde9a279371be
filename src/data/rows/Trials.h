#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

const std::vector<int32>& Groupids(const Data::WarriorTrialBattlearea& row);  // where each boss of the area appears

struct BuffWeight {
  int32 buff;
  int32 weight;
};
const std::vector<BuffWeight>& BuffList(const Data::WarriorTrialShop& row);  // what the store draws from
