/*
 * Each frame with an owner, the animator plays at his current move speed scale; destroying the
 * component sets it back to 1, so the scale doesn't stay behind.
 */
#include "player/moves/MoveSpeedControl.h"

#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/TimerBehaviour.h"
#include "engine/animation/Animator.h"

void MoveSpeedControl::Create(Handle<EntityBase> entity) {
  if (entity && entity->m_EntityGo) entity->m_EntityGo->GetOrAdd<MoveSpeedControl>()->owner = entity;
}

void MoveSpeedControl::Remove(Handle<EntityBase> entity, int32 delay) {
  // The call repeats itself later without a delay and looks at the entity again, since it may have
  // gone meanwhile.
  if (delay > 0) return TimerBehaviour::After(static_cast<float>(delay) / 1000, [entity] { Remove(entity); });
  if (!entity || !entity->m_EntityGo) return;
  if (auto control = entity->m_EntityGo->Get<MoveSpeedControl>()) Destroy(control);
}

void MoveSpeedControl::Update() {
  if (owner) Get<Animator>()->speed = owner->GetUnitInfo()->CurrentMoveSpeedScale();
}

void MoveSpeedControl::OnDestroy() {
  if (auto animator = Get<Animator>()) animator->speed = 1;
}
