#pragma once
#include "localserver/Session.h"

namespace local {

void EndFloors(House& house);  // the season of ranked levels

}  // namespace local
