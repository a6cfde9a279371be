#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class EntityPlayerBase;
class UnitBaseInfo;

namespace CClientSendMessage {

// Spaces of the server that several players share.
void SendWorldEnterReq(Proto::CS::SpaceType type, bool netSimulator);  // simulated ones stay here
void SendWorldExitReq(bool netSimulator);
void SendMyRoleMoveNet(const UnitBaseInfo& actor, Vector3 start, Vector3 target);
void SendMyRoleUpdateMove(const UnitBaseInfo& actor, Vector3 position);
void SendMyRoleMoveStop(const UnitBaseInfo& actor, Vector3 place, Vector3 eulerAngles, Proto::CS::MoveStopType type);
// Whether they were sent: what another client's hero does, that client tells.
bool SendMyStartSkill(EntityPlayerBase& hero, Proto::CS::SkillType type, int32 skill,
                      const std::vector<int32>& parameters = {});
bool SendMyState(EntityPlayerBase& hero, int32 state, const std::vector<int32>& parameters = {});
void SendHPMaxReq(uint64 role);  // how much health that one has at most

}  // namespace CClientSendMessage
