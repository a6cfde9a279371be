#pragma once
#include "localserver/Session.h"

namespace local {

void EndGods(House& house);  // the week of quick runs

}  // namespace local
