#pragma once
#include <optional>
#include <string>
#include <vector>

#include "features/ranks/RankRows.h"
#include "features/ranks/RewardDetailItem.h"
#include "net/StoreRecords.h"

enum class RankType : int32;

// A ranking as its screen shows it.
struct Ranking {
  std::string seasonTime;
  std::vector<RankEntry> rows;
  std::vector<GuildRank> guilds;  // instead, in theirs
  bool isOfGuilds = false;

  int32 place = 0;  // the player's own, and what he has reached
  std::string value;
  std::optional<std::string> layer;
  bool hasOwnRecord = true;  // otherwise no reward is his

  std::vector<RankBand> bands;        // none: places bring nothing
  bool lastBandServesOthers = false;  // who is in none gets what the last one brings
};

// Out of the store; absent while it isn't all there. The entry is that of the menu, from 0.
std::optional<Ranking> RankingOf(RankType type, int32 entry);
