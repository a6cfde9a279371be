#pragma once
#include "Forward.h"
#include "lang/Lang.h"

namespace local {

class Session;

// What a role has done against gods. Quick runs belong to a season.
struct Gods {
  int32 season = 0, rewardedRuns = 0;
  Map<int32, int32> best;  // ms, by level
  void Fields(FieldList& f) { f("season", season)("rewardedRuns", rewardedRuns)("best", best); }

  const Session* offered = nullptr;  // has been shown helpers since the last battle
  int32 level = 0;                   // matched last
  bool isMatching = false;
  std::string lastReport;  // should it come again, it gets the same answer
  Shared<Proto::CS::COGOfflineRewardTrap> lastReward;
};

}  // namespace local
