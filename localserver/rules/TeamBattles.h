#pragma once
#include <vector>

#include "lang/Lang.h"

namespace local {

// What a role has done in team battles: points of a season, and what it got today.
struct TeamBattles {
  int32 season = 0, score = 0, lastScore = 0;  // the last one's
  int32 day = 0;
  int32 activityRewards = 0, storyRewards = 0;
  Map<int32, int32> rewards, scores;  // by kind of nest
  void Fields(FieldList& f) {
    f("season", season)("score", score)("lastScore", lastScore)("day", day)("activityRewards", activityRewards);
    f("storyRewards", storyRewards)("rewards", rewards)("scores", scores);
  }
};

}  // namespace local
