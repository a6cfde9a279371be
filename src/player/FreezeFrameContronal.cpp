/*
 * Slows one fighter, or the whole game, for a moment when a blow lands. SetFreezeFrame reads from
 * the hurt's row which of the two it is, by how much and for how long. One fighter is slowed by a
 * routine of his own; the whole game goes by the shared fields, which Update counts down in
 * unscaled time so that the slowing doesn't stretch itself.
 */
#include "player/FreezeFrameContronal.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityAIBase.h"
#include "battle/entity/player/EntityPlayerBase.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitBaseInfo.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "ui/Holds.h"

static constexpr float kPause = 0.3f;  // s between two: a swing that meets many foes one after the other stops once

static void SetSpeed(EntityBase& entity, float speed) {
  entity.SetEffectSpeed(speed);
  Handle<AnimCtrl> animation;
  if (auto hero = dynamic_cast<EntityPlayerBase*>(&entity)) {
    if (hero->m_ActorCtrl) animation = hero->m_ActorCtrl->m_AnimCtrl;
  } else if (auto actor = dynamic_cast<EntityAIBase*>(&entity)) {
    animation = actor->CurAnimCtrl();
  }
  if (animation) animation->SetSpeed(speed);
}

void FreezeFrameContronal::Clear() {
  openFreezeFrame = true;
  // Time is given back only if it is slowed now.
  if (std::exchange(inFreezeFram, false)) EndTimerScale(scale_);
  entity_ = nullptr;
}

void FreezeFrameContronal::SetFreezeFrame(Handle<EntityBase> entity, Ptr<const Data::SkillHurt> hurt) {
  // In the table 0 means no slowing, not a standstill.
  if (!openFreezeFrame || HasCompany() || hurt->slow_speed() == 0 || entity->GetUnitInfo()->IsDie) return;
  const float speed = static_cast<float>(hurt->slow_speed()) / 1000;
  const float seconds = static_cast<float>(hurt->slow_delay()) / 1000;
  if (hurt->slow_type() == Struck)
    StartRoutine(SlowAlone(entity, speed, seconds));
  else if (hurt->slow_type() == Everything && (!entity_ || entity_ == entity))
    SlowAll(entity, speed, seconds);
}

Routine FreezeFrameContronal::SlowAlone(Handle<EntityBase> entity, float speed, float seconds) {
  SetSpeed(*entity, speed);
  AWAIT(RealSeconds(seconds));
  // The fighter may be gone after the wait.
  if (entity) SetSpeed(*entity, 1);
}

// At few frames a second it is slowed less, or it would take too long. A further hit lasts as long as the longer one.
void FreezeFrameContronal::SlowAll(Handle<EntityBase> entity, float speed, float seconds) {
  constexpr float kFrame = 1.0f / 60;
  entity_ = entity;
  left_ = inFreezeFram ? std::max(left_, seconds) : seconds;
  inFreezeFram = true;
  // At 30 frames a second the factor is 2, so a speed of 0.1 becomes 0.2.
  scale_ = speed * std::max(1.0f, Time::unscaledDeltaTime / kFrame);
  AppGlobal::SetTimerScale(scale_);
}

void FreezeFrameContronal::Update() {
  // The count goes on below zero: time runs normally from 0, but entity_ is held down to -0.3, and
  // until then no other fighter can slow everything.
  if (left_ <= -kPause) return;
  left_ -= Time::unscaledDeltaTime;
  if (left_ <= 0 && std::exchange(inFreezeFram, false)) EndTimerScale(scale_);
  if (left_ <= -kPause) entity_ = nullptr;
}
