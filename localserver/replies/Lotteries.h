#pragma once
#include "localserver/Session.h"

namespace local {

struct Leftovers;

void TellChests(Session& session);  // whose prizes the role has
void LeaveLotteries(Role& role, Leftovers& left);
void SettleLotteries(Role& role);

}  // namespace local
