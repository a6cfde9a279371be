/*
 * Joins a monster's attributes in monsterInfo to its state machine in fsmMotion, and passes
 * animation and material calls to the controls of its model. Init starts the machine with the AI
 * file named in the role resource; UpdateXMLFSM then drives it, and events and state changes are
 * forwarded to it. While isPreload is set, updates, events and state changes are dropped, not kept
 * for later. The look methods need m_ActorCtrl to be set.
 */
#include "battle/entity/EnitiyMonsterBase.h"

#include "battle/StateEventType.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "fx/AnimCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"

namespace {

// Takes the id instead of the monster, so it doesn't matter if the monster is gone a frame later.
// Without a property row no message is sent.
Routine MsgStartFight(int32 propertyId) {
  AWAIT(NextFrame());
  if (auto row = DataManager::Instance()->GetMonsterProperty(propertyId))
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MonsterStartFight, 0, row->monster_type());
}

}  // namespace

EnitiyMonsterBase::EnitiyMonsterBase()
    : monsterInfo(std::make_unique<UnitMonsterInfo>()), fsmMotion(std::make_unique<FSMXMLMotion>()) {
  monsterInfo->owner = this;
}
// Defined here because the unique_ptr members need the full types, which the header only declares.
EnitiyMonsterBase::~EnitiyMonsterBase() = default;

Handle<UnitBaseInfo> EnitiyMonsterBase::GetUnitInfo() const { return monsterInfo.get(); }

// Needs roleResource, so the attributes must be filled in first.
void EnitiyMonsterBase::Init() { UseAI(monsterInfo->roleResource->ai_xml()); }
void EnitiyMonsterBase::UseAI(const std::string& aiXML) { fsmMotion->UseAI(aiXML, this); }

void EnitiyMonsterBase::UpdateXMLFSM() {
  if (isPreload) return;
  // The machine goes first, so the attributes are updated under the state it has just reached.
  fsmMotion->UpdateState(this);
  monsterInfo->Update();
}

bool EnitiyMonsterBase::IsDefaultState() const {
  auto state = fsmMotion->GetCurrState();
  // Having no current state counts as not being in the default one.
  return state && state->StateName == fsmMotion->sDefaultStateName;
}
void EnitiyMonsterBase::ChangeState(const std::string& sStateName) {
  if (!isPreload) fsmMotion->ChangeState(this, sStateName);
}
void EnitiyMonsterBase::ChangeDefaultState() { ChangeState(fsmMotion->sDefaultStateName); }

std::string EnitiyMonsterBase::GetCurAnimName() const {
  auto state = fsmMotion->GetCurrState();
  return state ? state->ActionName : "";
}
std::string EnitiyMonsterBase::GetCurStateName() const {
  auto state = fsmMotion->GetCurrState();
  return state ? state->StateName : "";
}
std::string EnitiyMonsterBase::GetCurStateGroupName() const {
  auto state = fsmMotion->GetCurrState();
  return state ? state->StateGroupName : "";
}

void EnitiyMonsterBase::SendEvent(StateEventType stateEvent, const Args& args) {
  if (!isPreload) fsmMotion->ProcessEvent(this, stateEvent, args);
}
void EnitiyMonsterBase::ForceSendEvent(StateEventType stateEvent, const Args& args) {
  if (!isPreload) fsmMotion->ForceProcessStateEvent(this, stateEvent, args);
}

void EnitiyMonsterBase::SetGlobalStrValueBack(const std::string& var, const std::string& val) {
  if (var != Fight) return;
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "Fight state", val);
  // IsFight reads the stored variable, not val, so the new value has to be stored before this
  // call. Each call that finds the monster fighting sends another message. The routine runs on
  // TimerBehaviour, not on the monster.
  if (IsFight()) TimerBehaviour::Instance()->StartRoutine(MsgStartFight(monsterInfo->property_id));
}

void EnitiyMonsterBase::PlayAnim(const std::string& name) { CurAnimCtrl()->Play(name); }
Handle<AnimCtrl> EnitiyMonsterBase::CurAnimCtrl() const { return m_ActorCtrl->m_AnimCtrl; }
void EnitiyMonsterBase::SetAnimSpeed(float speed) { CurAnimCtrl()->SetSpeed(speed); }
void EnitiyMonsterBase::SetAbsoluteAnimSpeed(float speed) { CurAnimCtrl()->SetAbsoluteSpeed(speed); }
void EnitiyMonsterBase::SetWitchTimeSpeed(float speed) { CurAnimCtrl()->SetWitchTimeSpeed(speed); }

void EnitiyMonsterBase::ChangeMaterial(const Data::Buffer& buff) {
  // An id of 0 means that the buff changes no material; ResetMaterial makes the same test, so the
  // two stay paired.
  if (buff.material_id()) m_ActorCtrl->materialChangeCtrl->ChangeMaterial(buff.material_id(), -1);
}
void EnitiyMonsterBase::ResetMaterial(const Data::Buffer& buff) {
  if (buff.material_id()) m_ActorCtrl->materialChangeCtrl->ResetMaterial(buff.material_id());
}
