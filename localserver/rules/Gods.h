#pragma once
#include "Forward.h"
#include "lang/Lang.h"

namespace local {

// What a role has done against gods. Quick runs belong to a season.
struct Gods {
  int32 season = 0, rewardedRuns = 0;
  Map<int32, int32> best;  // ms, by level
  void Fields(FieldList& f) { f("season", season)("rewardedRuns", rewardedRuns)("best", best); }

  // Forgotten when the server ends:
  std::vector<uint64> offered;  // helpers, since its login or its last battle: others cost something
  int32 level = 0;              // matched last
  bool isMatching = false;
  int64 since = 0;      // of the battle; Unix time, s
  bool isOver = false;  // reported: should that come again, it gets the same answer
  Shared<Proto::CS::COGOfflineRewardTrap> lastReward;
};

}  // namespace local
