#pragma once
#include "localserver/Session.h"

namespace local {

// The best first, with their points: of this season, or of the last one.
std::vector<std::pair<int32, Role*>> NestRanking(House& house, int32 TeamBattles::*score = &TeamBattles::score);
void EndNests(House& house);  // the season of team battles

}  // namespace local
