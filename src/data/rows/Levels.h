#pragma once
#include <utility>
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

const std::vector<int32>& BattleIDArr(const Data::SceneCfg& row);      // its waves, in the order they are fought
const std::vector<int32>& MonsterGroupIDArr(const Data::Battle& row);  // foes of a wave
std::pair<int32, int32> DifficlutMinMax(const Data::Abyss& row);       // both included
std::vector<int32> GetLevelSoulPowerModuleList(const Data::LevelSoulpower& row);  // its guidance parts
