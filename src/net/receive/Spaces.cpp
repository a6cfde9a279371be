/*
 * Feeds what happens in a shared space, such as moves, hits, states and arrivals, to
 * NetPlayerManager. The four functions here drop their message unless IsSync is set, and the two
 * for movement also leave out the player's own hero, who has already moved locally. Moves also
 * serve to measure the connection. The other rows go straight to a manager's method, so no test of
 * IsSync is made for them here.
 */
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_handbook.pb.h"
#include "cs/cs_pvp.pb.h"
#include "cs/cs_space.pb.h"
#include "features/session/NetPlayerManager.h"
#include "net/NetStatistics.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Before there is a main player this gives 0, so the comparisons below then filter out only a role
// with the id 0.
uint64 Hero() { return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->roleInfo->FightObjId : 0; }

// Only while the server keeps the world in step. The own hero's moves come back too: they tell how long that takes.
void HandlerMoveNotifyRes(const CNetRecvMsg& msg) {
  // Out of step the body isn't even unpacked. Both that case and a missing body end as null, so
  // one test covers them.
  auto move = NetPlayerManager::IsSync ? msg.GetMsgData<MoveRly>() : nullptr;
  if (!move) return;
  // Measured before the return code and the role are looked at, since a refused move or the hero's
  // own still shows the delay. If Hero() is 7, a move of role 7 counts here and goes no further,
  // while one of role 8 also moves that player.
  NetStatistics::OnRecvPingMessage(*move);
  if (msg.nRetCode == 0 && move->role_id() != Hero()) NetPlayerManager::S2CPlayerMove(move);
}
void HandlerMoveStopNotifyRes(Shared<MoveStopRly> stop) {
  // Without the test of the role, the late echo of the hero's own stop would be applied to a hero
  // who may be walking again.
  if (NetPlayerManager::IsSync && stop->role_id() != Hero()) NetPlayerManager::S2CPlayerMoveStop(stop);
}
void HandlerHitEventNotifyRes(Shared<HitEvent> hit) {
  // Hits and states aren't filtered by role, so those that concern the own hero pass as well.
  if (NetPlayerManager::IsSync) NetPlayerManager::S2CPlayerHit(hit);
}
void HandlerStateNotifyRes(Shared<StateRly> state) {
  if (NetPlayerManager::IsSync) NetPlayerManager::S2CPlayerState(state);
}

}  // namespace

std::span<const Handler> SpaceHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Space, CC_SpaceEnterRes, Into<&NetPlayerManager::S2CEnterWorld>, Silent},
      {CT_Space, CC_SpaceLeaveRes, Into<&NetPlayerManager::S2CPlayerLeave>, Silent},
      {CT_Space, CC_SpaceBattleRolesTrap, Into<&NetPlayerManager::S2CBattleRolesTrap>, Silent},
      {CT_Space, CC_SpaceBattleMonstersTrap, Into<&NetPlayerManager::S2CCreateMonster>, Silent},
      {CT_Space, CC_PVP_Move, By<HandlerMoveNotifyRes>, Anyway},
      {CT_Space, CC_PVP_Stop, Into<HandlerMoveStopNotifyRes>, Silent},
      // What these tell comes by the others.
      {CT_Space, CC_SpaceRelayRly, Told<Nothing>, Silent},
      {CT_Space, CC_PVP_Skill, Told<Nothing>, Silent},
      {CT_Space, CC_PVP_HitEvent, Into<HandlerHitEventNotifyRes>, Silent},
      {CT_Space, CC_PVP_State, Into<HandlerStateNotifyRes>, Silent},
      {CT_Space, CC_PVP_SceneAction, Into<&NetPlayerManager::S2CSceneAction>, Silent},
      {CT_Space, CC_PVP_RebornTrap, Into<&NetPlayerManager::S2CPlayerReborn>, Silent},
      {CT_Space, CC_PVP_HpChange, Into<&NetPlayerManager::S2CPropertyChange>, Silent},
      {CT_Space, CC_PVP_RobotChange, Into<&NetPlayerManager::S2CRobotChange>, Silent},
      {CT_Space, CC_SpaceTickTrap, Into<&NetDataMgr::HandleCOGSpaceTickTrap>},
      {CT_Space, CC_SpaceBattleHpMpTrap, Into<&NetPlayerManager::S2CBattleHpmpTrap>, Silent},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
