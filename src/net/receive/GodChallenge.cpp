/*
 * Takes the replies and traps of god challenges: rooms, matching, fights, rebirth, invitations and
 * rankings, both online and offline. Many rows are marked Anyway, since the store has to learn of
 * failures as well: their handlers tell the player why, then give the store false or call its
 * method for failure. Only the end of a fight and an offline rebirth reach into the game world
 * itself.
 */
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/MsgConst.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_def.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Replies of rooms say only whether a request has succeeded.
template <void (NetDataMgr::*Take)(bool)>
void HandleOutcome(const CNetRecvMsg& msg) {
  // The store's method is a template argument, so one body serves many rows: code 0 gives it true,
  // any other code shows the dialog and gives it false.
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  (Store().Get()->*Take)(msg.nRetCode == 0);
}

void HandleCOGCreateRoomRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  // The reply is null after a refusal and also when its body can't be read. Both count as failure
  // for the store, but only a refusal shows a dialog here.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<COGCreateRoomRes>() : nullptr;
  Store()->HandleCOGCreateRoomRes(static_cast<bool>(reply), reply);
}
void HandleCOGEnterBattleTrap(const CNetRecvMsg& msg) {
  // Success takes the usual way of an Into row. Failure has a method of its own in the store, as
  // there is no trap to hand over.
  if (msg.nRetCode == 0) return HandleInto<&NetDataMgr::HandleCOGEnterBattleTrap>(msg);
  CommonNetErrorTips(msg);
  Store()->HandleCOGEnterBattleFailed();
}
// Whoever plays by itself stops with the fight.
void HandleCOGRewardTrap(Shared<COGRewardTrap> trap) {
  // The reward is stored before the heroes are stopped.
  Store()->HandleCOGReward(trap);
  for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList) {
    auto hero = entity.As<EntityPlayerMain>();
    // Skips monsters and other entities, for which the cast gives null, and heroes not marked as
    // robots.
    if (!hero || !hero->IsRobot) continue;
    hero->ForceChangeMotionState(MotionState::IDLE);
    // A robot needn't have an AI; it is put to rest all the same.
    if (hero->playerAI) hero->playerAI->EndAI();
  }
}
void HandlerCOGRebornRes(const CNetRecvMsg& msg) {
  // Code 1 counts as reborn just like 0, so it shows no dialog and gives the store true. From 2
  // on, or below 0, it is a refusal.
  const bool isReborn = msg.nRetCode == 0 || msg.nRetCode == 1;
  if (!isReborn) CommonNetErrorTips(msg);
  Store()->HandleCOGRebornResult(isReborn);
}

void HandlerCOGGetEverInvitedListRes(const CNetRecvMsg& msg) {
  // A refusal here is a passing tip, not a dialog to be closed. The store still hears of it, with
  // false and a null reply.
  if (msg.nRetCode != 0) CommonNetErrorTipsEx(msg);
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<COGGetEverInvitedListRes>() : nullptr;
  Store()->HandleCOGInvitedList(static_cast<bool>(reply), reply);
}
void HandlerCOGInvitePlayerImageRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTipsEx(msg);
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<COGInvitePlayerImageRes>() : nullptr;
  // Without a reply the id is 0, and the false beside it says that it means nothing.
  Store()->HandleCOGInvitedPlayerImage(static_cast<bool>(reply), reply ? reply->object_id() : 0);
}

// The hero gets up where it lies.
void HandlerCOGOfflineRebornRes(const CNetRecvMsg&) {
  // The store is told even if there is no hero to raise.
  Store()->HandleCOGOfflineRebornResult();
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero) return;
  // Keeps the place but turns the hero to face forward.
  hero->SetPosition(hero->GetPos(), Vector3::forward);
  hero->ResetEntity();
  // Sent last, so that listeners meet a hero already reset.
  Tell<MsgConst::Msg_PlayerReborn>(hero);
}

// Rankings go to the store as the raw text of the body, which is left to the store to parse. After
// a refusal the store isn't called at all.
template <void (NetDataMgr::*Take)(const std::string&)>
void HandleRanking(const CNetRecvMsg& msg) {
  if (msg.nRetCode == 0) return (Store().Get()->*Take)(msg.Msg_Body1);
  CommonNetErrorTips(msg);
}

}  // namespace

std::span<const Handler> GodChallengeHandlers() {
  // Static, because the returned span only points at the rows and has to outlive the call. The
  // same holds for the tables of the other themes.
  static constexpr Handler handlers[] = {
      {CT_COG, CC_COG_GetInfoRes, Into<&NetDataMgr::HandleCOGGetInfoRes>},
      {CT_COG, CC_COG_CreateRoomRes, By<HandleCOGCreateRoomRes>, Anyway},
      {CT_COG, CC_COG_InviteRes, Told<Nothing>, CommonNetErrorTipsEx},
      {CT_COG, CC_COG_InviteTrap, Into<&NetDataMgr::HandleCOGBeInviteed>},
      {CT_COG, CC_COG_JoinRes, By<HandleOutcome<&NetDataMgr::HandleCOGJoinRes>>, Anyway},
      {CT_COG, CC_COG_StartQuickMatchRes, By<HandleOutcome<&NetDataMgr::HandleCOGQuickMatchRes>>, Anyway},
      {CT_COG, CC_COG_CancelQuickMatchRes, By<HandleOutcome<&NetDataMgr::HandleCOGCancelQuickMatchRes>>, Anyway},
      {CT_COG, CC_COG_EnterBattleTrap, By<HandleCOGEnterBattleTrap>, Anyway},
      {CT_COG, CC_COG_KickRes, By<HandleOutcome<&NetDataMgr::HandleCOGKickRes>>, Anyway},
      {CT_COG, CC_COG_LeaveRes, By<HandleOutcome<&NetDataMgr::HandleCOGLeaveRes>>, Anyway},
      {CT_COG, CC_COG_RoomUpdateTrap, Into<&NetDataMgr::HandleCOGRoomUpdate>},
      {CT_COG, CC_COG_FightingStartTrap, Into<&NetDataMgr::HandleCOGFightingStart>},
      {CT_COG, CC_COG_RewardTrap, Into<HandleCOGRewardTrap>},
      {CT_COG, CC_COG_KickedTrap, Into<&NetDataMgr::HandleCOGBeKicked>},
      {CT_COG, CC_COG_RebornRes, By<HandlerCOGRebornRes>, Anyway},
      {CT_COG, CC_COG_GetEverInvitedListRes, By<HandlerCOGGetEverInvitedListRes>, Anyway},
      {CT_COG, CC_COG_InvitePlayerImageRes, By<HandlerCOGInvitePlayerImageRes>, Anyway},
      {CT_COG, CC_COG_StartBattleServerTrap, Into<&NetDataMgr::HandleCOGBattleStartTrap>},
      {CT_COG_Offline, CC_COG_OfflineCancelQuickMatchRes,
       By<HandleOutcome<&NetDataMgr::HandleCOGOfflineCancelQuickMatchRes>>, Anyway},
      {CT_COG_Offline, CC_COG_OfflineEnterBattleTrap, Told<Nothing>, Silent},
      {CT_COG_Offline, CC_COG_OfflineLeaveRes, By<HandleOutcome<&NetDataMgr::HandleCOGOfflineLeaveRes>>, Anyway},
      {CT_COG_Offline, CC_COG_OfflineRewardTrap, Into<&NetDataMgr::HandleCOGOfflineReward>, Silent},
      {CT_COG_Offline, CC_COG_OfflineRebornRes, By<HandlerCOGOfflineRebornRes>, Silent},
      {CT_COG_Offline, CC_COG_OfflineReceiveRewardTimesRes, Into<&NetDataMgr::HandleCogOffRewardTimesRes>},
      {CT_COG_Offline, CC_COG_TEAM_SEASONRes, Into<&NetDataMgr::HandleCogTeamSEASONRes>},
      {CT_COG_Offline, CC_COG_TEAM_PlayerListRes, Into<&NetDataMgr::HandleCOGTEAMPlayerListRes>},
      {CT_COG_Offline, CC_COG_TEAM_HELPREWARD_Res, Told<Nothing>},
      {CT_COG_OfflineJson, CC_COG_OfflineRankListRes, By<HandleRanking<&NetDataMgr::HandleCOGOfflineRankListRes>>,
       Anyway},
      {CT_COG_OfflineJson, CC_COG_OfflineRankSeasonRes, Told<Nothing>},
      {CT_COG_OfflineJson, CC_COG_OfflineRankRewardRes, By<HandleRanking<&NetDataMgr::HandleCOGOfflineRankRewardRes>>,
       Anyway},
      {CT_COG_OfflineJson, CC_COG_OfflineUpdateRecordRes, Told<Nothing>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
