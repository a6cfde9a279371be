/*
 * Passes the movement of an entity's animation on to its CharacterController instead of setting
 * the position directly. Create puts one component on the entity's object or reuses the one there,
 * OnAnimatorMove then moves and turns the body, and Remove ends that, at once or after a delay.
 */
#include "player/moves/RootControl.h"

#include "battle/entity/player/EntityPlayerBase.h"
#include "core/Logger.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "features/session/NetPlayerManager.h"
#include "player/MotionState.h"

void RootControl::Create(Handle<EntityBase> entity, float speed) {
  if (!entity || !entity->m_EntityGo) return;
  auto control = entity->m_EntityGo->Get<RootControl>();
  if (!control) {
    control = entity->m_EntityGo->Add<RootControl>();
    Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "Root control begins");
  }
  control->speed = speed;
  control->owner = entity;
}

void RootControl::Remove(Handle<EntityBase> entity, int32 delay) {
  if (delay > 0) return TimerBehaviour::After(static_cast<float>(delay) / 1000, [entity] { Remove(entity); });
  if (!entity || !entity->m_EntityGo) return;
  auto control = entity->m_EntityGo->Get<RootControl>();
  if (!control) return;
  DestroyNow(control);
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "Root control ends");
}

// Another player's body is in the way.
bool RootControl::hitHeroInSync() const {
  const auto hero = owner.As<EntityPlayerBase>();
  if (!hero || !NetPlayerManager::IsSync) return false;
  const bool isWalking =
      hero->CurrentMotionState == MotionState::WALKING || hero->CurrentMotionState == MotionState::BS_WALK;
  // Looks one unit ahead from one unit above his position; a walking hero isn't held up.
  return !isWalking &&
         Physics::Raycast({owner->GetPos() + Vector3::up, owner->GetForward()}, 1, TagManager::NetHeroLayerMask);
}

void RootControl::OnAnimatorMove() {
  const auto animator = object->Get<Animator>();
  const auto body = object->Get<CharacterController>();
  // A blocked hero doesn't turn either, since the whole step is dropped.
  if (!animator || !body || hitHeroInSync()) return;
  const Vector3 way = animator->deltaPosition;
  // speed stretches the way alone; the turn below stays as animated.
  body->Move(Vector3{way.x, 0, way.z} * speed);
  object->SetRotation(Quaternion::Euler(object->EulerAngles() + animator->deltaRotation.EulerAngles()));
}
