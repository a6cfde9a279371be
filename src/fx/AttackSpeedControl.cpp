/*
 * Sets the animator and the effects of a fighter to its attack speed in each Update, from Create
 * until Remove puts the speed back to 1 and destroys the component.
 */
#include "fx/AttackSpeedControl.h"

#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/TimerBehaviour.h"
#include "engine/animation/Animator.h"

void AttackSpeedControl::Create(Handle<EntityBase> entity) {
  if (entity && entity->m_EntityGo) entity->m_EntityGo->GetOrAdd<AttackSpeedControl>()->owner_ = entity;
}

void AttackSpeedControl::Remove(Handle<EntityBase> entity, int32 delay) {
  if (!entity || !entity->m_EntityGo) return;
  // Looks the component up anew, as the model may have gone by the time a delayed removal runs.
  auto remove = [entity] {
    auto control = entity->m_EntityGo ? entity->m_EntityGo->Get<AttackSpeedControl>() : nullptr;
    if (!control) return;
    control->SetSpeed(1);
    DestroyNow(control);
  };
  if (delay <= 0) return remove();
  // 500 ms become 0.5 s.
  TimerBehaviour::After(static_cast<float>(delay) / 1000, Action<>(entity, remove), true, "AttackSpeedControl");
}

void AttackSpeedControl::Update() {
  if (owner_) SetSpeed(owner_->GetUnitInfo()->CurrentAtkSpeedScale());
}
void AttackSpeedControl::SetSpeed(float speed) const {
  auto animator = Get<Animator>();
  if (!animator || !owner_) return;
  animator->speed = speed;
  owner_->SetEffectSpeed(speed);
}
