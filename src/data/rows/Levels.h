#pragma once
#include <string>
#include <utility>
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

const std::vector<int32>& BattleIDArr(const Data::SceneCfg& row);      // its waves, in the order they are fought
const std::vector<int32>& MonsterGroupIDArr(const Data::Battle& row);  // foes of a wave
std::pair<int32, int32> DifficlutMinMax(const Data::Abyss& row);       // both included
std::vector<int32> GetLevelSoulPowerModuleList(const Data::LevelSoulpower& row);  // its guidance parts

bool IsDailyLevel(int32 type);  // a Proto::CS::InstanceType

// Activities of a chapter open for some minutes after a victory there, and can be entered once. Their own chapters are
// numbered so much above the one that shows them.
inline constexpr int32 kActivityChapters = 10000;
bool IsChapterActivity(const Data::Instance& row);

struct InstanceAt {
  int32 id;
  int32 difficulty;
};
// Instances that must have been passed: "1005;2,1006" is 1005 at difficulty 1 and 1006 at difficulty 2.
const std::vector<InstanceAt>& InstancesToPass(const std::string& text);
