#pragma once
#include "localserver/Session.h"

namespace local {

void EndSouls(House& house);  // the season of those who have sacrificed or rescued most souls

}  // namespace local
