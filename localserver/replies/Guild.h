#pragma once
#include "localserver/Session.h"

namespace local {

void EndGuilds(House& house);  // the season in which they have been active

}  // namespace local
