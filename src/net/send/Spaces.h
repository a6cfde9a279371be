#pragma once
#include "Forward.h"
#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class UnitBaseInfo;

namespace CClientSendMessage {

// Spaces of the server that several players share.
void SendWorldEnterReq(Proto::CS::SpaceType type, bool netSimulator);  // simulated ones stay here
void SendWorldExitReq(bool netSimulator);
void SendMyRoleUpdateMove(const UnitBaseInfo& actor, Vector3 position);
void SendHPMaxReq(uint64 role);  // how much health that one has at most

}  // namespace CClientSendMessage
