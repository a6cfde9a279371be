#pragma once
#include <string>
#include <vector>

#include "lang/FieldList.h"
#include "lang/Map.h"
#include "net/records/WebRecBase.h"

// A season of the offline god challenge.
struct RecRankSeason : WebRecBase {
  int32 RankId = 0;  // its type above, its index below
  int32 DisplayRankIndex = 0;
  int64 RankStart = 0, RankEnd = 0;  // seconds since 1970, server time
  int32 MaxFreeTimes = 0;
  std::vector<int32> ActiveLvIdArr;  // its instances

  void BackSeasonInfo(const RecRankSeason& season) {  // the same season, without records
    RankId = season.RankId;
    DisplayRankIndex = season.DisplayRankIndex;
    RankStart = season.RankStart;
    RankEnd = season.RankEnd;
    MaxFreeTimes = season.MaxFreeTimes;
    ActiveLvIdArr = season.ActiveLvIdArr;
  }

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("RankId", RankId)("DisplayRankIndex", DisplayRankIndex)("RankStart", RankStart)("RankEnd", RankEnd);
    f("MaxFreeTimes", MaxFreeTimes)("ActiveLvIdArr", ActiveLvIdArr);
  }
};
