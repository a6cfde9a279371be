#include "battle/entity/player/EntityPlayerMain.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/action/RoleActionData.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_space.pb.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/SummonedMonster.h"
#include "level/cameras/XoqVirtualLockCamera.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/MoveControl.h"
#include "ui/bars/MonsterHpBarManager.h"

EntityPlayerMain::EntityPlayerMain() : MySpaceRoleInfo(MakeShared<Proto::CS::SpaceRoleInfo>()) {}
EntityPlayerMain::~EntityPlayerMain() = default;

bool EntityPlayerMain::IsRelayed() const { return AppGlobal::isInPvp && m_NetworkRoleServer; }
bool EntityPlayerMain::IsTransformed() const { return BSController && BSController->IsInBS(); }

// How another player's hero takes a blow is told by his own game: he may have dodged it there.
static bool AnswersBlow(StateEventType event) {
  using enum StateEventType;
  return event == FSM_EVENT_HIT || event == FSM_EVENT_BLOCK_SUCCESS || event == FSM_EVENT_SENIOR_DODGE;
}

// The moments at which presses count: everybody's copy hears them from the movement that it plays itself.
static bool IsForPresses(StateEventType event) {
  using enum StateEventType;
  return (event >= STATE_ACTION_EVENT_WAITINPUT_START && event <= STATE_PURSUE_ATTACK_ACTION_START) ||
         (event >= STATE_EVENT_NORMAL_ROLL_INPUT_WAIT && event <= STATE_EVENT_NORMAL_ROLL_INPUT_FINISH);
}

// States that make helpless come to each game from the host, as do their ends.
static bool IsOfState(StateEventType event) {
  return event >= StateEventType::FSM_EVENT_FAINT && event <= StateEventType::FSM_EVENT_FROZEN_FINISH;
}

void EntityPlayerMain::SendEvent(StateEventType stateEvent, const Args& args) {
  if (!IsRelayed()) return SendEventLocal(stateEvent, args);
  if (!m_NetworkRoleServer->IsOwner() && AnswersBlow(stateEvent)) return;
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP) && !IsOfWalking(stateEvent))
    return sendEventPvp(stateEvent, args);
  if (!m_NetworkRoleServer->IsOwner() && stateEvent == StateEventType::STATE_EVENT_ANIMATION_PLAY_END)
    return m_NetworkRoleServer->AwaitEnd();
  if (m_NetworkRoleServer->IsOwner() && !IsForPresses(stateEvent))
    m_NetworkRoleServer->JXSendEventparams(stateEvent, args);
  SendEventLocal(stateEvent, args);  // what follows from it is told after it
}

// In a duel the host decides the order: what the owner sends comes back to it as to everybody. Only where he walks is
// his own affair.
void EntityPlayerMain::sendEventPvp(StateEventType stateEvent, const Args& args) {
  if (stateEvent == StateEventType::FSM_EVENT_BEBLOCK_ATTACK) {  // a guest may see it before his own blow lands
    if (AppGlobal::isServer()) m_NetworkRoleServer->JXSendEventparams(stateEvent, args);
    return;
  }
  const bool isOfMovement = stateEvent == StateEventType::STATE_EVENT_ANIMATION_PLAY_END || IsForPresses(stateEvent);
  const bool isKnown = IsOfState(stateEvent) && !AppGlobal::isServer();
  if (!isOfMovement && !isKnown && m_NetworkRoleServer->IsOwner())
    m_NetworkRoleServer->JXSendEventparams(stateEvent, args);
  else
    SendEventLocal(stateEvent, args);
}

void EntityPlayerMain::SendEventLocal(StateEventType stateEvent, const Args& args) {
  // The closing part of an action counts as idle.
  if (roleInfo->IsInPreIdleArea && stateEvent != StateEventType::STATE_EVENT_ANIMATION_PLAY_END)
    fsmMotion->ForceProcessEvent(*this, IsTransformed() ? MotionState::BS_IDLE : MotionState::IDLE, stateEvent, args);
  else
    fsmMotion->ProcessEvent(*this, stateEvent, args);
}

bool EntityPlayerMain::ForceChangeMotionState(const std::string& newState, const Args& args) {
  if (IsRelayed()) m_NetworkRoleServer->JXForceChangeMotionState(newState, args);
  return ForceChangeMotionStateLocal(newState, args);
}

bool EntityPlayerMain::ForceChangeMotionStateLocal(const std::string& newState, const Args& args) {
  return EntityPlayerBase::ForceChangeMotionState(newState, args);
}

void EntityPlayerMain::SetThisSkill(int32 skillId, int32 status) {
  SetThisSkillLocal(skillId, status);
  if (IsRelayed() && m_NetworkRoleServer->IsOwner()) m_NetworkRoleServer->JXSendSetThisSkilServerRpc(skillId, status);
}

void EntityPlayerMain::UpdateAnimEvent(const std::string& actionName, float normalTime) {
  ActionData()->Update(actionName, normalTime);
}

void EntityPlayerMain::ResetAnimEvent(const std::string& actionName) { ActionData()->Reset(actionName); }

Ptr<RoleActionData> EntityPlayerMain::ActionData() const {
  return IsTransformed() ? roleInfo->BSActionData() : roleInfo->actionData();
}

bool EntityPlayerMain::SetIsRobot(bool isRobot, const std::vector<std::string>& param) {
  if (!EntityPlayerBase::SetIsRobot(isRobot, param)) return false;
  if (isRobot) {
    playerAI = PlayerAIeditor::Create("PlayerAi");
    playerAI->player = this;
    playerAI->LoadXML("/data/xml/PlayerAI/" + param.at(0) + ".xml");
  } else {
    if (auto mind = std::exchange(playerAI, nullptr)) {
      mind->EndAI();  // it is there until the end of the frame
      Destroy(mind->object);
    }
    if (m_ActorCtrl) m_ActorCtrl->_moveCtrl->SetMoveStop();  // with a lost room he has lost his body
  }
  return true;
}

void EntityPlayerMain::OnLeaveWorld() {
  EntityPlayerBase::OnLeaveWorld();
  if (!m_EntityGo) return;
  ClearEffect();
  Destroy(m_EntityGo);
}

void EntityPlayerMain::RepairMotionForward() {
  if (!m_EntityGo) return;
  auto bone = m_EntityGoTemp->Find(HitPoint);
  if (!bone) bone = m_EntityGoTemp->Find(BIP_POINT);
  if (!bone) return;                      // nothing has turned it
  constexpr float kYawOfBone = 132.789f;  // when the model looks straight ahead
  m_EntityGo->RotateAround(m_EntityGo->Position(), Vector3::up, bone->LocalEulerAngles().y - kYawOfBone);
}

void EntityPlayerMain::SetIsFighting(bool fighting) {
  isFighting = fighting;
  if (playerAI) playerAI->SetIsFighting(fighting);
  if (objGrounderIK) objGrounderIK->SetActive(!fighting);
}

bool EntityPlayerMain::UseBlendTree() const {
  return RoleEnduranceView && RoleEnduranceView->EnduranceLogic->CurStatus() != 0 &&
         CurrentMotionState == MotionState::WALKING;
}

void EntityPlayerMain::AISuccessSliderQTE() {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_QTE_Slider_Success, 0);
}
void EntityPlayerMain::StartInterac() { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac, 0); }
void EntityPlayerMain::ShowHpBar() { MonsterHpBarManager::Instance()->AddPlayerHpBar(this); }

void EntityPlayerMain::CreateEntryMonster(const SummonedMonster& monster) {
  if (IsRelayed()) m_NetworkRoleServer->JXCreateEntryMonsterServerRpc(monster);
}

void EntityPlayerMain::CreateEntryMonsterLocal(const SummonedMonster& monster) {
  if (AppGlobal::isServer()) NetworkMonsterServer::Summon(monster);
}

void EntityPlayerMain::SetLockCameraName(Handle<XoqVirtualLockCamera> camera, bool isStart) {
  bool isInUse = camera->object->name == lockCameraName_;
  if (isStart == isInUse) return;
  lockCameraName_ = isStart ? camera->object->name : "";
  UseLockCamera = isStart;
  LockCamera = isStart ? camera : nullptr;
}
