#pragma once
#include "localserver/Session.h"

namespace local {

void DecideByParting(House& house, const Parting& parting);  // a player who leaves an open duel has lost it

}  // namespace local
