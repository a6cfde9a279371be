/*
 * Fits a monster's model with the components that move, animate and colour it, then gives the
 * monster its turn in every frame. SetEntity has to come before InitCtrl, which passes the owner
 * on to nearly all of them. From then on Update drives the owner's state machine, while the
 * animation reports its progress through OnStateUpdate, so that the owner can play the events of a
 * clip.
 */
#include "battle/mind/ActorMonsterCtrl.h"

#include "audio/SoundManager.h"
#include "audio/SoundVolumeManager.h"
#include "battle/action/AdditiveMove.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_soundCfg.pb.h"
#include "engine/render/Renderer.h"
#include "fx/AboutVFXGhostTrail.h"
#include "fx/AnimCtrl.h"
#include "fx/materials/DissolveCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "player/moves/FlyingHurtCtrl.h"
#include "player/moves/MoveControl.h"
#include "ui/bars/MonsterHpBarManager.h"

void ActorMonsterCtrl::InitCtrl() {
  _moveCtrl = Add<MoveControl>();
  _moveCtrl->theOwner = m_OwnerEnity;
  _moveCtrl->Init(this);
  m_AnimCtrl = Add<AnimCtrl>();
  m_AnimCtrl->InitCtrl(m_OwnerEnity);
  buffController = Add<BuffController>();
  buffController->SetEntity(m_OwnerEnity);
  additiveMove = Add<AdditiveMove>();
  additiveMove->SetEntity(m_OwnerEnity);
  flyingHurtCtrl = Add<FlyingHurtCtrl>();
  flyingHurtCtrl->SetEntity(m_OwnerEnity);
  materialChangeCtrl = Add<MaterialChangeCtrl>();
  materialChangeCtrl->Init(m_OwnerEnity->monsterInfo->roleResource->id());
  // For an isRoleMonster dissolveCtrl stays empty, so ask for it before use.
  if (!m_OwnerEnity->isRoleMonster) {
    dissolveCtrl = Add<DissolveCtrl>();
    dissolveCtrl->skr = object->GetAllBelow<Renderer>();
    dissolveCtrl->InvDissolve();  // or it would stand there for one frame before it appears
  }
  AboutVFXGhostTrailCtrl = Add<AboutVFXGhostTrail>();
  m_AnimCtrl->mecanimStateReset.Add(On<&EnitiyMonsterBase::ResetAnimEvent>(m_OwnerEnity.Get()));
  m_AnimCtrl->mecanimStateUpdate.Add(On<&ActorMonsterCtrl::OnStateUpdate>(this));
}

void ActorMonsterCtrl::SetAIEnable(bool enable) {
  // The change comes before the switch: once the mind is off, Update asks no more links, and the
  // monster would stay in whatever it was doing.
  if (!enable) m_OwnerEnity->ChangeState("standby");
  _aiEnable = enable;
}

void ActorMonsterCtrl::PlaySound(int32 soundID, const std::string& paramName) {
  auto sound = SoundManager::SystemEnable ? DataManager::Instance()->GetSound(soundID) : nullptr;
  if (!sound) return;
  // Made with the first sound and used again for later ones, so a new sound takes over the event
  // of the one before.
  if (!soundPoint_) soundPoint_ = SoundManager::AddSoundPoint(object);
  soundPoint_->SetEvent(SoundManager::AudioPathByGUID(sound->audio_event()));
  soundPoint_->SetVolumeRate(SoundManager::SoundVolumeSetting());  // as it is now
  soundPoint_->SoundPlay();
  if (!paramName.empty()) soundPoint_->SetParameter(paramName);
}

void ActorMonsterCtrl::AddHPBar() {
  const UnitMonsterInfo& unit = *m_OwnerEnity->monsterInfo;
  auto bars = MonsterHpBarManager::Instance();
  // Both are needed: a boss whose row doesn't ask for hp_ui_show gets the normal bar.
  if (unit.monsterProperty->hp_ui_show() && unit.IsBoss())
    bars->AddBossHpBar(m_OwnerEnity);
  else
    bars->AddNormalHpBar(m_OwnerEnity);
}

void ActorMonsterCtrl::Update() {
  const auto isThere = static_cast<bool>(m_OwnerEnity->m_EntityGo);  // not once the battle is being cleared away
  // A paused animation holds up the mind as well, or states would change while the body stands
  // frozen.
  if (isThere && _aiEnable && !m_AnimCtrl->IsPause()) m_OwnerEnity->UpdateXMLFSM();
}

// Loops play their events in every round.
void ActorMonsterCtrl::OnStateUpdate(std::string state, float time) {
  // Only the fraction counts: 2.3 means the third round of a loop, and is passed on as 0.3.
  m_OwnerEnity->UpdateAnimEvent(state, time - std::trunc(time));
}

void ActorMonsterCtrl::OnDestroy() {
  if (!m_OwnerEnity) return;
  m_OwnerEnity->monsterInfo->ToughLogic()->Clear();
  m_OwnerEnity->monsterInfo->SkillLinkLogic()->Clear();
}
