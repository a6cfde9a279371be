// A dead hero comes back.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_login.pb.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

void EntityPlayerMain::ResetEntity() {
  EntityPlayerBase::ResetEntity();
  ClearFight();
  // Another hero can be reset too, and the panel mustn't react to him, so it is fetched for the
  // main player alone.
  auto panel = AppGlobal::m_MainPlayer.Get() == this ? GameUIRoots::Get<FightUICommonPanel>() : nullptr;
  if (panel && roleInfo->BInBSStatus()) panel->SwitchNormal(1);  // without energy it would never end
  roleInfo->ResetData();
  ChangeMotionState(MotionState::IDLE);
}

// Ends what the fight has left on the hero: buffs, the skill in use and the rage form. The message
// carries this hero, so that its listeners can tell whose form has to end.
void EntityPlayerMain::ClearFight() {
  m_ActorCtrl->buffController->FinishAllBuffers();
  m_ActorCtrl->skillUseCtrl->Reset();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBSImmediately, 0, this);
}

void EntityPlayerMain::RespawnPvp(float per) {
  // Without a relay no call goes out, and the hero stays as he is.
  if (IsRelayed()) m_NetworkRoleServer->JXSendRespawnPvpServerRpc(per);
}

// The return in a duel. It differs from RespawnPvpLocal in refreshing the main player's panel, in
// the fair attributes and in the energy that Revive hands out.
void EntityPlayerMain::RespawnPvpNotReal(float per) {
  ClearFight();
  roleInfo->ResetDataTTOB();
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>(); panel && AppGlobal::m_MainPlayer.Get() == this) {
    if (roleInfo->BInBSStatus()) panel->SwitchNormal(1);
    panel->LoadRole3killIcon(0);
    panel->RefreshSkilllinkInfo();
  }
  Revive(per, true);
}

void EntityPlayerMain::RespawnPvpLocal(float per) {
  ClearFight();
  roleInfo->ResetDataTTOB();
  Revive(per, false);
}

// Revives the hero with the attributes that the room has of his player.
void EntityPlayerMain::Revive(float per, bool isDuel) {
  // The room keeps its players by client id, so the owner of the network object leads to the
  // hero's data. Without an entry he isn't revived, and his motion doesn't change.
  auto member = GameNetPortal::Instance()->ConnectPlayerDic.Or(m_NetworkRoleServer->OwnerClientId());
  if (!member) {
    Logger::Error(LoggerChannel::PVP_CHANNEL, "A player's data are missing");
    return;
  }
  Logger::Debug(LoggerChannel::PVP_CHANNEL, "Data of player " + member->UserName);
  if (auto record = member->mOtherRoleInfoRes) {
    if (isDuel)
      InitRoleByPVPNotRealRevive(*record);
    else
      InitRoleByTTOBRevive(record);
    // Follows the attributes, which have to be those of the new life first. A per of 0.25 passes
    // 0.25 to SetHP and, in a duel, 0.75 to SetEnergy: whoever returns with less health gets more
    // energy.
    roleInfo->SetHP(per);
    if (isDuel) roleInfo->EnergyLogic()->SetEnergy(1 - per);
  } else {
    Logger::Error(LoggerChannel::PVP_CHANNEL, "Another player's hero can't be read");
  }
  ChangeMotionState(MotionState::IDLE);
  // Sound and panel belong to this device, so the return of another hero ends here.
  if (AppGlobal::m_MainPlayer.Get() != this) return;
  SoundManager::PlayAll3DSound();  // his death has silenced the place
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ShowInstanceRankMainPlayerDeadTips();
}

void EntityPlayerMain::InitRoleByPVPNotRealRevive(const Proto::CS::OtherRoleInfoRes& role) {
  // The fair mode is what sets this apart from InitRoleByTTOBRevive, which arms the hero without
  // naming a mode.
  MemberHeroes::Arm(*this, role, PvpAttrType::PvpFairAttrMode);
  if (AppGlobal::isJustCliect()) Store()->UpdateRoleAttrs();
}

void EntityPlayerMain::InitRoleByTTOBRevive(Shared<Proto::CS::OtherRoleInfoRes> role) {
  MemberHeroes::Arm(*this, *role);
  if (AppGlobal::isJustCliect()) Store()->UpdateRoleAttrs();
}
