#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

bool HasPassed(const Role& role, int32 level, int32 difficulty);
int32 HighestFloor(const Role& role, int32 level, int32 difficulty);  // passed; 0: none

// A level that is known well is played without the hero.
int32 Sweep(Session& session, const Proto::CS::InstanceSweepReq& request, Proto::CS::InstanceSweepRes& reply);
int32 ResetEntries(Session& session, const Proto::CS::InstanceResetCountReq& request,
                   Proto::CS::InstanceResetCountRes& reply);

}  // namespace local
