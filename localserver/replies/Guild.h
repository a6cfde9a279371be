#pragma once
#include "localserver/Session.h"

namespace local {

void LeaveGuild(House& house, uint64 role);  // by his own will, or with his hero; the others are told
void EndGuilds(House& house);                // the season in which they have been active

}  // namespace local
