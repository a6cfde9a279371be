#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

bool HasPassed(const Role& role, int32 level, int32 difficulty);
int32 HighestFloor(const Role& role, int32 level, int32 difficulty);  // passed; 0: none

std::vector<int32> ChestsOf(const Data::Instance& level);
bool IsGoldenChest(int32 id);           // there for a day
void CollectVictory(Session& session);  // of a game that ended before it could report it

// A level that is known well is played without the hero.
int32 Sweep(Session& session, const Proto::CS::InstanceSweepReq& request, Proto::CS::InstanceSweepRes& reply);
int32 ResetEntries(Session& session, const Proto::CS::InstanceResetCountReq& request,
                   Proto::CS::InstanceResetCountRes& reply);

}  // namespace local
