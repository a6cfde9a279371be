#pragma once
#include "localserver/Session.h"

namespace local {

struct Leftovers;

void TellChests(Session& session);  // those that the role has won
void LeaveLotteries(Role& role, Leftovers& left);

}  // namespace local
