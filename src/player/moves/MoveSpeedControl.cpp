#include "player/moves/MoveSpeedControl.h"

#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/TimerBehaviour.h"
#include "engine/animation/Animator.h"

void MoveSpeedControl::Create(Handle<EntityBase> entity) {
  if (!entity || !entity->m_EntityGo) return;
  auto control = entity->m_EntityGo->Get<MoveSpeedControl>();
  if (!control) control = entity->m_EntityGo->Add<MoveSpeedControl>();
  control->owner = entity;
}

void MoveSpeedControl::Remove(Handle<EntityBase> entity, int32 delay) {
  if (!entity || !entity->m_EntityGo) return;
  if (delay > 0) return TimerBehaviour::After(static_cast<float>(delay) / 1000, Action<>([entity] { Remove(entity); }));
  auto control = entity->m_EntityGo->Get<MoveSpeedControl>();
  if (!control) return;
  control->SetAnimator(1);
  control->owner = nullptr;  // it no longer changes the speed in this frame
  Destroy(control);
}

void MoveSpeedControl::Awake() { animator = object->Get<Animator>(); }
void MoveSpeedControl::Update() {
  if (owner) SetAnimator(owner->GetUnitInfo()->CurrentMoveSpeedScale());
}

void MoveSpeedControl::SetAnimator(float speed) {
  if (animator && owner) animator->speed = speed;
}
