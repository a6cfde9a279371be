#pragma once
#include "localserver/Session.h"

namespace local {

void SettleDice(Run& run);                                   // those of the last chest can't be thrown again
bool IsCoin(int32 id);                                       // of sacrifice or rescue
void AddBonus(Session& session, std::vector<Goods>& goods);  // that camp and guild give to such coins

}  // namespace local
