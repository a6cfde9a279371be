#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace Data {
class Instance;
}

namespace local {

struct Goods;

bool HasPassed(const Role& role, int32 level, int32 difficulty);
int32 HighestFloor(const Role& role, int32 level, int32 difficulty);  // passed; 0: none

std::vector<int32> ChestsOf(const Data::Instance& level);
bool IsGoldenChest(int32 id);                                // there for a day
void CollectVictory(Session& session);                       // of a game that ended before it could report it
void SettleDice(Run& run);                                   // those of the last chest can't be thrown again
bool IsCoin(int32 id);                                       // of the camps
void AddBonus(Session& session, std::vector<Goods>& goods);  // of his camp and his guild, to coins

// A level that is known well is played without the hero.
int32 Sweep(Session& session, const Proto::CS::InstanceSweepReq& request, Proto::CS::InstanceSweepRes& reply);
int32 ResetEntries(Session& session, const Proto::CS::InstanceResetCountReq& request,
                   Proto::CS::InstanceResetCountRes& reply);

}  // namespace local
