/*
 * Holds what fighters have in common: place, points and hit areas of the model, grabs, target
 * locks, effects and shadows. A grab begins with the attacker's startGrab; ProcessGrab, called on
 * the one struck, weighs block, grab type and the rules for heroes before he is held, and LetGo
 * undoes it. The holder's GrabEntity records who is held. Effects are listed here so that they can
 * be slowed or ended with their entity.
 */
#include "battle/entity/EntityBase.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/RoleActionData.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/Logger.h"
#include "core/TagManager.h"
#include "core/common/SceneSearch.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/EffectPrefabCtrl.h"
#include "player/MotionState.h"

static constexpr auto kFighting = LoggerChannel::FIGHTING_CHANNEL;

bool EntityBase::SetIsRobot(bool robot, const std::vector<std::string>& param) {
  if (robot == IsRobot) return false;
  IsRobot = robot;
  return true;
}

void EntityBase::BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos, bool ignoreInvincible,
                          int32 reduceByEmission, bool isGrabSkill) {
  if (!attacker) Give("a hit without an attacker");
  if (!sh) Give("a hit without its row");
}

void EntityBase::SetBeBlockName(std::string beBlock, std::string block) {
  beBlockAnimName = std::move(beBlock);
  blockAnimName = std::move(block);
}

void EntityBase::ClearAllGloablStrValue() {
  mGlobalStrValue.clear();
  m_sTimerValueInfo.clear();
}

// --- place ---

void EntityBase::SetPosition(Vector3 pos, Vector3 forward) {
  // Remembered even without a model, so that ResetPos can apply the pose once there is one.
  initPos_ = pos;
  initForward_ = forward;
  ResetPos();
}

void EntityBase::ResetPos() {
  if (!m_EntityGo) return;
  m_EntityGo->SetPosition(initPos_);
  m_EntityGo->SetForward(initForward_);
}

void EntityBase::SetPosition(const ServerPoint& point) {
  // Leaves initPos_ alone: a later ResetPos goes back to the pose set before, not to this point.
  GetUnitInfo()->SetPosition(point);
  if (m_EntityGo) m_EntityGo->SetPosition(point.OnyraPosition());
}

void EntityBase::SetFaceDir(const ServerAngle& angle) {
  GetUnitInfo()->SetServerAngle(angle);
  if (m_EntityGo) m_EntityGo->SetRotation(angle.rotation);
}

void EntityBase::SetLookAt(Vector3 point) {
  // Brought to the entity's own height, so that it turns without tilting up or down.
  point.y = m_EntityGo->Position().y;
  m_EntityGo->LookAt(point);
}

void EntityBase::SetHeroYPosInScene(Handle<SceneObject> place) {
  Logger::Warn(kFighting, "The hero stands on " + (place ? place->name : std::string()));
  heroYPosInScene_ = place;
}

// Tries 36 directions in steps of 10 degrees, beginning straight ahead. If 0 and 10 are blocked
// and 20 is free, the result lies r away at 20 degrees. Zero stands for no free direction as well
// as for no model.
Vector3 EntityBase::GetEmptyPosition(float r) const {
  if (!m_EntityGo) return Vector3::zero;
  for (int32 angle = 0; angle < 360; angle += 10) {
    const auto turn = Quaternion::Euler(0, static_cast<float>(angle), 0);
    if (LookAround(m_EntityGo, turn, r)) return m_EntityGo->Position() + turn * m_EntityGo->Forward() * r;
  }
  return Vector3::zero;
}

bool EntityBase::LookAround(Handle<SceneObject> controller, Quaternion eulerAnger, float distance) {
  // No layers are named, so the ray isn't limited to walls.
  return !Physics::Raycast({controller->Position(), eulerAnger * controller->Forward()}, distance);
}

// Looks for a floor only in state 1. On failure pos is zero, so the result must be checked before
// pos is used.
bool EntityBase::HitCollider(int32 state, Vector3& pos) const {
  pos = Vector3::zero;
  if (state != 1) return false;
  // Starts one unit above the entity and is one unit long, so an upright entity finds only a floor
  // at its own height or up to one unit above.
  const Ray down{m_EntityGo->Position() + Vector3::up, -m_EntityGo->Up()};
  auto floor = Physics::Raycast(down, 1, TagManager::FloorLayerMask);
  if (!floor) return false;
  // Slightly above the floor: a floor at height 2 gives 2.08.
  pos = floor->point + Vector3::up * 0.08f;
  return true;
}

void EntityBase::MoveTransform(Vector3 v) {
  // Only a downward move looks for the floor. Landing replaces the whole move of this frame, its
  // sideways part included.
  Vector3 floor;
  if (v.y < 0 && HitCollider(1, floor))
    m_EntityGo->SetPosition(floor);
  else
    m_EntityGo->Translate(v * Time::deltaTime);
}

// --- points and areas of the model ---

Handle<SceneObject> EntityBase::GetVirtualPoint(const std::string& name) const {
  auto point = VirtualPoints.Or(name);
  return point ? point : GetTransform();
}

Handle<SceneObject> EntityBase::GetBip001Pos() const {
  auto bone = m_EntityGo->FindBelow(BIP_POINT);
  return bone ? bone : GetVirtualPoint(BIP_POINT);
}

Handle<SceneObject> EntityBase::EmissionLockPoint() const {
  // The first of the three that the model has wins, in this order.
  for (const char* name : {"emissionlock1", "emissionlock2", "emissionlock3"})
    if (auto point = VirtualPoints.Or(name)) return point;
  return nullptr;
}

Vector3 EntityBase::EmissionLockPostion() const {
  if (auto point = EmissionLockPoint()) return point->Position();
  // A model without lock points is aimed at 1.5 units above its place.
  return GetPos() + Vector3::up * 1.5f;
}

Handle<SceneObject> EntityBase::EmissionLockTransform() const {
  auto point = EmissionLockPoint();
  // Falls back to the bone; null if there is neither a lock point nor a model.
  return point || !m_EntityGo ? point : m_EntityGo->FindBelow(BIP_POINT);
}

void EntityBase::OpenColliderArea(const std::string& name, bool isOpen, bool isAll) {
  for (auto& area : ColliderAreaDatas)
    if (isAll || area->name == name) area->SetActive(isOpen);
}

void EntityBase::ClearAttackAreaPoints() {
  AttackAreaPoints.clear();
  AttackCubeAreaPoints.clear();
}

void EntityBase::CombineEntity(Handle<EntityBase> entity) {
  // The mark is set in the part's own list before the copy is made, so both name this entity as
  // the one hit. SeparateEntity sets it back.
  for (auto& sphere : entity->GetHitAreaDatas) {
    sphere.entity = this;
    GetHitAreaDatas.push_back(sphere);
  }
  for (auto& [name, point] : entity->VirtualPoints)
    if (!VirtualPoints.Add(name, point)) Logger::Error(kFighting, "Two virtual points share the name " + name);
  entity->GetUnitInfo()->actionData()->entity = this;
}

void EntityBase::SeparateEntity(Handle<EntityBase> entity) {
  for (auto& sphere : entity->GetHitAreaDatas) {
    sphere.entity = entity;
    // The copies are recognised by their parent, since their entity field names the whole.
    std::erase_if(GetHitAreaDatas, [&](auto& own) { return own.parent == sphere.parent; });
  }
  for (auto& [name, point] : entity->VirtualPoints) VirtualPoints.erase(name);
  entity->GetUnitInfo()->actionData()->entity = entity;
}

// --- grabs ---

bool Hold(Handle<EntityBase> holder, EntityPlayerMain& hero) {
  // Cleared first, so that one start of a grab makes one attempt to hold a hero.
  holder->startGrab = false;
  holder->GrabEntity = &hero;
  hero.SendEventLocal(StateEventType::FSM_EVENT_BEGRAB, {"BEGRAB", holder});
  // The hero's state machine has the last word. The event must take effect within the call,
  // because its outcome is read right here; if he isn't in GRAB, the holder's record is taken
  // back.
  const bool isHeld = hero.CurrentMotionState == MotionState::GRAB;
  if (!isHeld) holder->GrabEntity = nullptr;
  if (isHeld && holder.As<EntityMonsterNormal>()) holder->SendEvent(StateEventType::FSM_EVENT_BEGRAB, {"GRAB"});
  return isHeld;
}

void LetGo(Handle<EntityBase> holder) {
  const auto held = holder ? holder->GrabEntity : nullptr;
  if (!held) return;
  // Sent while GrabEntity is still set, so whatever handles the event can still find who was held.
  held->SendEvent(StateEventType::FSM_EVENT_BEGRAB, {"UNGRAB"});
  if (auto monster = held.As<EntityMonsterNormal>()) monster->m_ActorCtrl->additiveMove->EndGrab(holder);
  holder->GrabEntity = nullptr;  // in a room also of a hero who couldn't be held
}

// True means that the entity is now held. The refusals made here leave startGrab set, so a later
// hit of the same grab may still succeed.
bool EntityBase::ProcessGrab(Handle<EntityBase> attacker) {
  if (!attacker || !attacker->startGrab) return false;
  auto unit = GetUnitInfo();
  // A block costs both sides: it is broken, but the grab fails for this hit.
  if (unit->IsBlocking && unit->blockType != UnitBlockType::None) {  // the kind outlives the block
    SendEvent(StateEventType::FSM_EVENT_BLOCK_BREAK);
    attacker->SendEvent(StateEventType::FSM_EVENT_GRAB_BREAK_BLOCK);
    return false;
  }
  if (unit->grabType == UnitGrabType::GrabBreak) attacker->SendEvent(StateEventType::FSM_EVENT_BREAK_GRAB);
  // Relies on the order of the enum: each type up to and including UnGrabable refuses.
  if (unit->grabType <= UnitGrabType::UnGrabable || isFrozen) return false;

  const Handle<EntityBase> self = this;
  if (auto hero = self.As<EntityPlayerMain>()) {
    // Of several it holds whom it aims at, though his player may see it later than the others.
    const auto aim = attacker->LockTarget();
    // If the attacker aims at A and strikes both A and B, B is refused here, so that A can be
    // held.
    if (aim && aim != self && BattleLogicManager::Instance()->IsStruck(aim, attacker)) return false;
    // Each game strikes its own hero first: in a room the host says who is held.
    auto room = AppGlobal::isInPvp ? hero->m_NetworkRoleServer : nullptr;
    return room ? room->HoldForAll(attacker) : Hold(attacker, *hero);
  }
  // Others than heroes aren't asked whether they were caught: the hold stands at once. The GRAB
  // event goes to an attacker that is a normal monster, not to a hero.
  attacker->startGrab = false;
  attacker->GrabEntity = this;
  if (attacker.As<EntityMonsterNormal>()) attacker->SendEvent(StateEventType::FSM_EVENT_BEGRAB, {"GRAB"});
  if (auto monster = self.As<EntityMonsterNormal>()) {
    SendEvent(StateEventType::FSM_EVENT_BEGRAB, {"BEGRAB"});
    monster->m_ActorCtrl->additiveMove->HandleGrab(attacker);
  }
  return true;
}

// --- locks ---

void EntityBase::SetLockTarget(Handle<EntityBase> target) {
  // With both flags set, any request ends in no target; with only one of them, the request is
  // granted.
  lockTarget_ = lockLockTarget && closeLock ? nullptr : target;
}

void EntityBase::StartSpLock(int32 chooseType) {
  // The target is set before the flag, otherwise closeLock would turn it into none. EndSpLock
  // clears the flag first for the same reason.
  SetLockTarget(BattleLogicManager::Instance()->ChooseTarget(this, chooseType));
  lockLockTarget = true;
}

void EntityBase::EndSpLock(Handle<EntityBase> newTarget) {
  lockLockTarget = false;
  SetLockTarget(newTarget);
}

// --- effects and shadows ---

void EntityBase::AddEffect(Handle<EffectPrefabCtrl> effect) {
  // Each addition sweeps out effects that are gone or have lost their role, which keeps the list
  // from growing.
  std::erase_if(effectCtrls_, [](auto& old) { return !old || !old->role; });
  effectCtrls_.push_back(effect);
}

// From here on by position, backwards: an effect that ends may take others with it.
void EntityBase::RemoveEffect(const std::string& effectName) {
  for (size_t i = effectCtrls_.size(); i-- > 0;) {
    // If the effect at 4 takes three others with it, one is left: positions 3, 2 and 1 are skipped
    // and 0 is still looked at.
    if (i >= effectCtrls_.size()) continue;
    const auto effect = effectCtrls_[i];
    // Entries whose effect is gone don't stop here, so they are removed along with the named ones.
    if (effect && effect->effectName != effectName) continue;
    // Taken out before it is finished, as finishing may change the list and make the position
    // wrong.
    effectCtrls_.erase(effectCtrls_.begin() + static_cast<std::ptrdiff_t>(i));
    if (effect) effect->finishEffect(false);
  }
}

void EntityBase::ClearEffect() {
  // Worked through from a local list, so that changes to effectCtrls_ while effects finish can't
  // disturb the loop.
  const auto effects = std::move(effectCtrls_);
  effectCtrls_.clear();
  for (size_t i = effects.size(); i-- > 0;)
    if (effects[i]) effects[i]->finishEffect(false);
}

void EntityBase::SetEffectSpeed(float speed) {
  // The loop below uses each entry unchecked, so the dead ones must go first.
  std::erase_if(effectCtrls_, [](auto& effect) { return !effect; });
  for (size_t i = effectCtrls_.size(); i-- > 0;) effectCtrls_[i]->SetSpeed(speed);
}

void EntityBase::UpdateShadowVisible(SHADOWTYPE type) {
  // Water and the visibility flag overrule the wanted type, and both shadows go off.
  if (IsInWater || !isShadowVisible) type = SHADOWTYPE::NONE;
  const bool isProjector = type == SHADOWTYPE::PROJECTOR && ProjectorShadowGO;
  // A projector shadow that the entity lacks is replaced by the plane, so at most one of the two
  // is on.
  const bool isPlane = type == SHADOWTYPE::PLANE || (type == SHADOWTYPE::PROJECTOR && !ProjectorShadowGO);
  if (ProjectorShadowGO) ProjectorShadowGO->SetActive(isProjector);
  if (PlaneShadowGO) PlaneShadowGO->SetActive(isPlane);
}

void EntityBase::SetShadowVisible(bool visible) {
  isShadowVisible = visible;
  // The flag only permits a shadow; its kind comes from the active world.
  UpdateShadowVisible(AppGlobal::ActiveGameWrold->ShadowType());
}

void EntityBase::SetPlaneShadowScale(float scale) {
  if (PlaneShadowGO) PlaneShadowGO->localScale = Vector3::one * scale;
}
