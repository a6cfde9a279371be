#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {
void KnowAreas(Role& role);  // of the city: those that are new to it are locked
}
