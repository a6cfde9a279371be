/*
 * Builds the components of a hero's model and ties them to the hero that owns it. SetEntity has to
 * come first, since InitCtrl hands the owner on and reads its role at the end. After that,
 * animation events and frame updates flow through here into the owner, while key presses leave
 * through KeyActionMap for the skill controllers.
 */
#include "player/ActorCtrl.h"

#include "app/GameAppStateManager.h"
#include "battle/action/AdditiveMove.h"
#include "battle/entity/player/EntityPlayerBase.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/data_role_resource.pb.h"
#include "engine/physics/Collider.h"
#include "fx/AboutVFXGhostTrail.h"
#include "fx/AnimCtrl.h"
#include "fx/WalkInWaterControl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "player/ActorPropChangedCtrl.h"
#include "player/BSSkillUseCtrl.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/moves/FlyingHurtCtrl.h"
#include "player/moves/MoveControl.h"

void ActorCtrl::SetEntity(Handle<EntityBase> entity) { m_OwnerEnity = entity.As<EntityPlayerBase>(); }

void ActorCtrl::InitCtrl() {
  _moveCtrl = Add<MoveControl>();
  _moveCtrl->Init(this);
  m_AnimCtrl = Add<AnimCtrl>();
  m_AnimCtrl->InitCtrl(m_OwnerEnity);
  skillUseCtrl = Add<SkillUseCtrl>();
  skillUseCtrl->SetEnity(m_OwnerEnity);
  bsSkillUseCtrl = Add<BSSkillUseCtrl>();
  bsSkillUseCtrl->SetEntity(m_OwnerEnity);
  femaleSkillUseCtrl = Add<FemaleSkillUseCtrl>();
  femaleSkillUseCtrl->SetEntity(m_OwnerEnity);
  AboutVFXGhostTrailCtrl = Add<AboutVFXGhostTrail>();
  buffController = Add<BuffController>();
  buffController->SetEntity(m_OwnerEnity);
  additiveMove = Add<AdditiveMove>();
  additiveMove->SetEntity(m_OwnerEnity);
  flyingHurtCtrl = Add<FlyingHurtCtrl>();
  flyingHurtCtrl->SetEntity(m_OwnerEnity);
  // Added with the rest so that the handle is valid, but it rests until something enables it.
  flyingHurtCtrl->SetEnabled(false);
  propChangedCtrl = Add<ActorPropChangedCtrl>();
  propChangedCtrl->SetEntity(m_OwnerEnity);
  // In the city these three exist but don't run, so code that holds their handles needs no special
  // case there.
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) {
    skillUseCtrl->SetEnabled(false);
    buffController->SetEnabled(false);
    propChangedCtrl->SetEnabled(false);
  }
  walkInWaterCtrl = Add<WalkInWaterControl>();
  walkInWaterCtrl->Init(m_OwnerEnity);
  RegisterEvent();
  materialChangeCtrl = Add<MaterialChangeCtrl>();
  materialChangeCtrl->Init(m_OwnerEnity->roleInfo->roleResource->id());
}

// The short form of InitCtrl: it sets m_AnimCtrl and leaves the other handles as they are.
// KeyActionMap needs the skill controllers, so it belongs to heroes set up by InitCtrl.
void ActorCtrl::InitSkillPerformanceCtrl() {
  m_AnimCtrl = Add<AnimCtrl>();
  m_AnimCtrl->InitCtrl(m_OwnerEnity);
  RegisterEvent();
}

// Needs m_AnimCtrl, so both ways of setting up call it only after that has been added.
void ActorCtrl::RegisterEvent() {
  m_AnimCtrl->mecanimStateReset.Add(On<&ActorCtrl::OnStateReset>(this));
  m_AnimCtrl->mecanimStateUpdate.Add(On<&ActorCtrl::OnStateUpdate>(this));
}
void ActorCtrl::OnStateReset(std::string state) { m_OwnerEnity->ResetAnimEvent(state); }
void ActorCtrl::OnStateUpdate(std::string state, float time) { m_OwnerEnity->UpdateAnimEvent(state, time); }

void ActorCtrl::Update() {
  // The pause is read through the owner's own m_ActorCtrl, which must therefore be set by the time
  // an owner is given.
  if (m_OwnerEnity && !m_OwnerEnity->m_ActorCtrl->m_AnimCtrl->IsPause()) m_OwnerEnity->Update();
}

// Filled on the first call and then handed out by reference; the actions capture this component.
const Map<int32, Action<>>& ActorCtrl::KeyActionMap() {
  if (!keyActionMap_.empty()) return keyActionMap_;
  // One press calls both controllers, the rage skill first: 'u' runs PlaySkill1 and then
  // PlaySkillHurt. 'j' goes to the rage controller alone.
  auto play = [this](auto rage, auto skill) {
    return Action<>(this, [this, rage, skill] {
      (*bsSkillUseCtrl.*rage)();
      (*skillUseCtrl.*skill)();
    });
  };
  keyActionMap_['u'] = play(&BSSkillUseCtrl::PlaySkill1, &SkillUseCtrl::PlaySkillHurt);
  keyActionMap_['i'] = play(&BSSkillUseCtrl::PlaySkill2, &SkillUseCtrl::PlaySkillBlock);
  keyActionMap_['o'] = play(&BSSkillUseCtrl::PlaySkill3, &SkillUseCtrl::PlaySkillGrab);
  keyActionMap_['j'] = On<&BSSkillUseCtrl::PlayLightAttack>(bsSkillUseCtrl.Get());
  return keyActionMap_;
}

// Fighters that push each other come apart again.
void ActorCtrl::OnCollisionEnter(Handle<Collider> other) {
  // The tag is taken from the root, so a collider on a child object counts as its fighter.
  const std::string& tag = other->object->Root()->tag;
  if (tag != "Monster" && tag != "hero") return;
  other->SetEnabled(false);
  other->SetEnabled(true);
}

void ActorCtrl::OnDestroy() {
  if (!m_OwnerEnity) return;
  m_OwnerEnity->roleInfo->SkillLinkLogic()->Clear();
  m_OwnerEnity->roleInfo->ToughLogic()->Clear();
}
