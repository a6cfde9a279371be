#include "net/send/Spaces.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_pvp.pb.h"
#include "cs/cs_space.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

Point OnWire(Vector3 at) {
  constexpr float kScale = 100;
  Point point;
  point.set_x(ToInt(at.x * kScale));
  point.set_y(ToInt(at.y * kScale));
  point.set_z(ToInt(at.z * kScale));
  return point;
}

}  // namespace

void CClientSendMessage::SendWorldEnterReq(SpaceType type, bool netSimulator) {
  if (netSimulator) return;
  SpaceEnterReq request;
  request.set_space_type(type);
  *request.mutable_entry_point() = OnWire(AppGlobal::m_MainPlayer->GetPos());
  Ask(GetNetProcessLayer(), CT_Space, CC_SpaceEnterReq, request);
}
void CClientSendMessage::SendWorldExitReq(bool netSimulator) {
  if (netSimulator) return;
  SpaceLeaveReq request;
  request.set_space_id(AppGlobal::NetData()->m_CurrentSpaceID);
  Ask(GetNetProcessLayer(), CT_Space, CC_SpaceLeaveReq, request);
}
void CClientSendMessage::SendMyRoleUpdateMove(const UnitBaseInfo& actor, Vector3 position) {
  MoveUpdateRly request;
  request.set_role_id(actor.FightObjId);
  *request.mutable_targetpoint() = OnWire(position);
  Ask(GetNetProcessLayer(), CT_Space, CC_PVP_MoveUpdate, request);
}
void CClientSendMessage::SendHPMaxReq(uint64 role) {
  HPMaxReq request;
  request.set_role_id(role);
  Ask(GetNetProcessLayer(), CT_Space, CC_HP_MaxReq, request);
}
