#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

void KnowAreas(Role& role);  // areas of the city that are new to the role are locked

// A role that is in no camp yet keeps the experience for its first one.
void RiseInCamp(Proto::Com::RoleInfo& role, int32 experience);

}  // namespace local
