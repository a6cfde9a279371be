/*
 * Carries a trap from one point to another at even speed, turning it on the way, and hurts the
 * hero who touches it. Init has to come before EnableTrap, since Update reads the points it
 * stores. Both trigger callbacks lead to Touch, which notes in spared_ how long a hero is left
 * alone; Update counts that down.
 */
#include "level/traps/SceneTrapCtrl.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TagManager.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"

void SceneTrapCtrl::Init(Handle<SceneObject> startPoint, Handle<SceneObject> targetPoint, float totalTime,
                         TrapType trapType, int32 hurt) {
  startPoint_ = startPoint;
  targetPoint_ = targetPoint;
  totalTime_ = totalTime;
  trapType_ = trapType;
  hurt_ = hurt;
  object->SetPosition(startPoint->Position());
  object->SetRotation(startPoint->Rotation());
  // With a totalTime of 0 or less, Update skips the whole movement, so it doesn't divide by it
  // either.
  moveSpeed_ = totalTime > 0 ? (targetPoint->Position() - startPoint->Position()) / totalTime : Vector3::zero;
}

void SceneTrapCtrl::EnableTrap(bool enable) {
  isStart_ = enable;
  curTime_ = 0;
}

void SceneTrapCtrl::Update() {
  if (!isStart_ || AreMonstersPaused()) return;
  if (curTime_ < totalTime_) {
    curTime_ += Time::deltaTime;
    object->Translate(moveSpeed_ * Time::deltaTime);
    object->SetRotation(Quaternion::Slerp(startPoint_->Rotation(), targetPoint_->Rotation(), curTime_ / totalTime_));
  }
  for (auto& spared : spared_) spared.value -= Time::deltaTime;
}

void SceneTrapCtrl::OnTriggerEnter(Handle<Collider> other) { Touch(other); }
void SceneTrapCtrl::OnTriggerStay(Handle<Collider> other) {
  // Kill strikes on entering only; the other hurting kinds strike again during a stay, once the
  // second set in Touch has run out.
  if (trapType_ != TrapType::Kill) Touch(other);
}

// In a room each game watches over its own hero.
void SceneTrapCtrl::Touch(Handle<Collider> other) {
  if (trapType_ == TrapType::None || other->object->tag != TagManager::hero) return;
  auto hero = other->Get<ActorCtrl>()->m_OwnerEnity.As<EntityPlayerMain>();
  if (!hero) return;
  float& spared = spared_[hero->roleInfo->FightObjId];
  if (spared > 0) return;
  hero->RunInto(trapType_, hurt_);
  spared = 1;
}
