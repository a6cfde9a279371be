#pragma once
#include <vector>

#include "lang/Lang.h"

namespace local {

// What waits in a role's levels today, besides what always does.
struct LevelEvents {
  struct Place {
    int32 type = 0;  // RandomEventType
    int32 difficulty = 1, level = 0, spot = 1;
    void Fields(FieldList& f) { f("type", type)("difficulty", difficulty)("level", level)("spot", spot); }
  };
  int32 day = 0;
  std::vector<Place> places;
  Map<int32, int32> plots;  // how much of its story somebody in the chaos has told, by monster
  Map<int32, int64> activities;  // levels that are open for some minutes, since when, ms: by their rows
  void Fields(FieldList& f) { f("day", day)("places", places)("plots", plots)("activities", activities); }
};

}  // namespace local
