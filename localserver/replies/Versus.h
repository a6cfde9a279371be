#pragma once
#include "localserver/Session.h"

namespace local {

// As the game of one of the two says.
void BeginDuel(House& house, const std::string& room, uint64 host, uint64 fighter);
void DecideByParting(House& house, const Parting& parting);  // a player who leaves an open duel has lost it

}  // namespace local
