/*
 * Tells the server's shared spaces what heroes do: enter, leave, walk, stop, start skills and
 * change state. Each message goes through the net process layer on CT_Space and is sent Quietly().
 * Positions pass through OnWire, and skills and states take their common part from DeedOf. Leaving
 * and skills name the space by the store's m_CurrentSpaceID, so that must be set before they are
 * called.
 */
#include "net/send/Spaces.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_pvp.pb.h"
#include "cs/cs_space.pb.h"
#include "engine/scene/Time.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/NetStatistics.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

Point OnWire(ServerPoint at) {
  Point point;
  point.set_x(at.x);
  point.set_y(at.y);
  point.set_z(at.z);
  return point;
}
// Goes by way of ServerPoint, so whatever that constructor does to coordinates applies to every
// Vector3 sent from here.
Point OnWire(Vector3 at) { return OnWire(ServerPoint(at)); }

// Where a hero stands and looks, and what it does there.
template <class Deed>
Deed DeedOf(EntityPlayerBase& hero, const std::vector<int32>& parameters) {
  // Has to come first: position and angle below are read from roleInfo, not from the hero, and
  // could otherwise be those of an earlier moment.
  hero.UpdatePositionInfo();
  Deed deed;
  deed.set_role_id(hero.roleInfo->FightObjId);
  deed.set_angle(hero.roleInfo->GetAngle());
  deed.set_roll_angle(hero.roleInfo->GetAngle());
  *deed.mutable_target_point() = OnWire(hero.roleInfo->GetPosition());
  deed.mutable_exc_param()->Assign(parameters.begin(), parameters.end());
  return deed;
}

// Reached through Global, so all calls share one counter. Only SendMyRoleMoveNet uses it up;
// position updates and stops carry no number.
struct Moves {
  uint64 next = 0;  // sequence number
};

}  // namespace

void CClientSendMessage::SendWorldEnterReq(SpaceType type, bool netSimulator) {
  if (netSimulator) return;
  SpaceEnterReq request;
  request.set_space_type(type);
  *request.mutable_entry_point() = OnWire(AppGlobal::m_MainPlayer->GetPos());
  Ask(GetNetProcessLayer(), CT_Space, CC_SpaceEnterReq, request, Quietly());
}
void CClientSendMessage::SendWorldExitReq(bool netSimulator) {
  if (netSimulator) return;
  SpaceLeaveReq request;
  // Read at the moment of sending: call this before the store's space id is changed.
  request.set_space_id(Store()->m_CurrentSpaceID);
  Ask(GetNetProcessLayer(), CT_Space, CC_SpaceLeaveReq, request, Quietly());
}
void CClientSendMessage::SendMyRoleMoveNet(const UnitBaseInfo& actor, Vector3 start, Vector3 target) {
  MoveRly request;
  request.set_role_id(actor.FightObjId);
  request.set_time(static_cast<float>(Time::RealtimeSinceStartup()));
  // Post-increment: the first move is sent with 0, the next with 1.
  request.set_seqno(Global<Moves>().next++);
  // The way always has two points, and their order gives the direction: start, then target.
  for (Vector3 point : {start, target}) *request.add_way() = OnWire(point);
  Ask(GetNetProcessLayer(), CT_Space, CC_PVP_Move, request, Quietly());
  // Gets the very message that was sent, with the same time and seqno.
  NetStatistics::OnSendPingMessage(request);
}
void CClientSendMessage::SendMyRoleUpdateMove(const UnitBaseInfo& actor, Vector3 position) {
  MoveUpdateRly request;
  request.set_role_id(actor.FightObjId);
  *request.mutable_targetpoint() = OnWire(position);
  Ask(GetNetProcessLayer(), CT_Space, CC_PVP_MoveUpdate, request, Quietly());
}
// The angles travel as a Point too, so they take the same path through ServerPoint as the place
// does.
void CClientSendMessage::SendMyRoleMoveStop(const UnitBaseInfo& actor, Vector3 place, Vector3 eulerAngles,
                                            MoveStopType type) {
  MoveStopRly request;
  request.set_role_id(actor.FightObjId);
  *request.mutable_point() = OnWire(place);
  *request.mutable_angle() = OnWire(eulerAngles);
  request.set_stoptype(type);
  Ask(GetNetProcessLayer(), CT_Space, CC_PVP_Stop, request, Quietly());
}
bool CClientSendMessage::SendMyStartSkill(EntityPlayerBase& hero, SkillType type, int32 skill,
                                          const std::vector<int32>& parameters) {
  // Leaves before DeedOf, so a mirror's position info isn't refreshed here either.
  if (hero.IsMirror()) return false;
  auto start = DeedOf<SkillRly>(hero, parameters);
  // Mind the fields: the type goes into skill_id, the caller's skill number into skill_info.
  start.set_skill_id(type);
  start.set_skill_info(skill);
  RelayRly request;
  request.set_space_id(Store()->m_CurrentSpaceID);
  // The skill is packed as a whole message with its own codes and becomes the data of a relay
  // request for the current space. SendMyState sends its message directly instead.
  request.set_data(NetProcessLayer::GenNetMessageBuf(CT_Space, CC_PVP_Skill, start));
  Ask(GetNetProcessLayer(), CT_Space, CC_SpaceRelayRly, request, Quietly());
  return true;
}
bool CClientSendMessage::SendMyState(EntityPlayerBase& hero, int32 state, const std::vector<int32>& parameters) {
  if (hero.IsMirror()) return false;
  auto request = DeedOf<StateRly>(hero, parameters);
  request.set_state_id(state);
  Ask(GetNetProcessLayer(), CT_Space, CC_PVP_State, request, Quietly());
  return true;
}
void CClientSendMessage::SendHPMaxReq(uint64 role) {
  HPMaxReq request;
  request.set_role_id(role);
  Ask(GetNetProcessLayer(), CT_Space, CC_HP_MaxReq, request, Quietly());
}
