/*
 * Joins a hero's data, motion states, animation and network object behind one set of calls. Each
 * Update runs the state machine first and the hero's data after it. Changes of state are handed to
 * the machine together with the hero, who holds the name of the current state. Animation calls go
 * through m_ActorCtrl and need a model; the cross-fade calls alone test for one.
 */
#include "battle/entity/player/EntityPlayerBase.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "engine/animation/Animator.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/BSFemaleController.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/RootMotioinHandler.h"

EntityPlayerBase::EntityPlayerBase()
    : roleInfo(std::make_unique<UnitRoleInfo>()),
      fsmMotion(std::make_unique<FSMMotion>()),
      CurrentMotionState(MotionState::IDLE) {}
// Defined here because the header only declares FSMMotion and UnitRoleInfo, and a unique_ptr needs
// the full type to delete it.
EntityPlayerBase::~EntityPlayerBase() = default;

Handle<UnitBaseInfo> EntityPlayerBase::GetUnitInfo() const { return roleInfo.get(); }

void EntityPlayerBase::OnLeaveWorld() {
  EntityBase::OnLeaveWorld();
  // Destroys the whole object that carries the AI, not just the component, and then clears the
  // handle so that it isn't used again.
  if (playerAI) Destroy(playerAI->object);
  playerAI = nullptr;
}

void EntityPlayerBase::Update() {
  fsmMotion->UpdateState(*this);
  roleInfo->Update();
}

bool EntityPlayerBase::ChangeMotionState(const std::string& newState, const Args& args) {
  return fsmMotion->ChangeStatus(*this, newState, args);
}

bool EntityPlayerBase::ForceChangeMotionState(const std::string& newState, const Args& args) {
  return fsmMotion->ForceChangeStatus(*this, newState, args);
}

void EntityPlayerBase::SetThisSkill(int32 skillId, int32 status) {
  ThisSkillId = skillId;
  ThisStatus = status;
}

void EntityPlayerBase::ApplyRootMotion(bool apply) {
  if (auto animator = m_ActorCtrl->object->Get<Animator>()) animator->applyRootMotion = false;
}

void EntityPlayerBase::ApplyRootMotionCtrl(bool apply) {
  if (m_ActorCtrl->mRootMotionCtrl) m_ActorCtrl->mRootMotionCtrl->SetRootMotionEnable(apply);
}

void EntityPlayerBase::SetAnimSpeed(float speed) { m_ActorCtrl->m_AnimCtrl->SetSpeed(speed); }
void EntityPlayerBase::SetAbsoluteAnimSpeed(float speed) { m_ActorCtrl->m_AnimCtrl->SetAbsoluteSpeed(speed); }

bool EntityPlayerBase::CrossFadeEnabled() const {
  return m_ActorCtrl && m_ActorCtrl->m_AnimCtrl && m_ActorCtrl->m_AnimCtrl->m_isCrossFadeEnableSelf;
}

void EntityPlayerBase::SetCrossFadeEnabled(bool enabled) {
  // Without a model the setting is dropped, not kept for later.
  if (m_ActorCtrl && m_ActorCtrl->m_AnimCtrl) m_ActorCtrl->m_AnimCtrl->m_isCrossFadeEnableSelf = enabled;
}

bool EntityPlayerBase::IsTwoBladeWeapon() const {
  return BSFController && BSFController->CurWeaponState == WeaponState::TwoBlade;
}

void EntityPlayerBase::TakeBreakReward() {
  auto member = dynamic_cast<EntityPlayerMain*>(this);
  if (auto room = member ? member->m_NetworkRoleServer : nullptr) {
    if (!room->IsHost()) return;  // who decides, and tells
    // In a networked fight only the host gets this far. The amounts are sent before
    // ResetExtraReward below.
    room->HasBrokenClientRpc(roleInfo->ExtraEnergy, roleInfo->ExtraEndurance);
  }
  roleInfo->EnergyLogic()->AddEnergy(static_cast<float>(roleInfo->ExtraEnergy));
  roleInfo->ThisEnduranceSys()->RecoverEndurance(static_cast<float>(roleInfo->ExtraEndurance));
  // Health is a percentage here: 25 becomes 0.25. The cast comes first so that the fraction
  // survives the division.
  roleInfo->RecoverHP(static_cast<float>(roleInfo->ExtraHP) / 100, nullptr);
  roleInfo->ResetExtraReward();
  roleInfo->EntryControl()->OnBreakSkill();
}

void EntityPlayerBase::UpdatePositionInfo() {
  // Place and angle are read from the model, which must exist, and converted to the server's form.
  roleInfo->SetPosition(ServerPoint(m_EntityGo->Position()));
  roleInfo->SetServerAngle(ServerAngle(m_EntityGo->Rotation()));
}
