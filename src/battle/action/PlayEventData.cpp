/*
 * Passes timed events of an action on to the shared handler, which does the actual playing.
 * Sounds, effects and hero cameras fire once and end at once; speed and motion scale are applied
 * while active and taken back on finish as well as on reset, so a broken-off action does not leave
 * them changed.
 */
#include "battle/action/PlayEventData.h"

#include "battle/action/XoqActionEventInterface.h"
#include "core/ex/Parse.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "fx/WalkInWaterControl.h"

void ActionPlaySoundEventData::OnStart() {
  EndAtOnce();
  Handler().PlayPlaySoundEvent(*this);
}

void ActionPlayEffectEventData::OnStart() {
  EndAtOnce();
  startTime_ = Time::time;
  if (segmentEffect)
    EffectManager::Instance()->StartRoutine(PlaySegments(shared_from_this()));
  else
    Handler().PlayEffectEvent(shared_from_this());
}

void ActionPlayEffectEventData::OnReset() {
  if (!canbeForceDestroy) return;
  // An effect that has stopped following its parent is left to run out. With endFollowTime 2 and a
  // start at 10, a reset at 11 destroys it, one at 13 does not.
  const bool isReleased = isFollowParent && endFollowTime != 0 && Time::time - startTime_ > endFollowTime;
  if (!isReleased) Handler().DestroyEffect(*this);
}

// Holding the event by shared_ptr keeps it alive between the waits. Its effectName and
// effectExistTime are overwritten for each segment.
Routine ActionPlayEffectEventData::PlaySegments(std::shared_ptr<ActionPlayEffectEventData> event) {
  constexpr float kOverlap = 0.1f;
  const std::string segments[] = {event->startEffect, event->exisEffect, event->endEffect};
  for (auto& segment : segments) {
    const auto parts = Split(segment, ',');
    if (parts.size() < 2) {
      // A segment without "name,seconds" costs one frame and is skipped.
      AWAIT(NextFrame());
      continue;
    }
    const auto seconds = ParseNumber<float>(parts[1]);
    if (!seconds) Give("no time of an effect: " + segment);
    event->effectName = parts[0];
    event->effectExistTime = *seconds;
    Handler().PlayEffectEvent(event);
    // The next segment starts 0.1 s early to hide the seam: 1.5 s waits 1.4 s. Times of 0.1 s or
    // less are waited in full, so the wait never reaches zero through the overlap.
    AWAIT(Seconds(*seconds > kOverlap ? *seconds - kOverlap : *seconds));
  }
}

void ActionPlayEffectEventData_Water::update(float normalTime) {
  if (!WalkInWaterControl::IsInWater) ActionPlayEffectEventData::update(normalTime);
}

void ActionPlayHeroCameraEventData::OnStart() {
  EndAtOnce();
  Handler().PlayPlayHeroCameraEvent(*this);
}

void ActionPlaySpeedEventData::OnActive() { Handler().PlayPlaySpeedEvent(*this); }
void ActionPlaySpeedEventData::OnFinished() { Handler().ResetSpeed(*this); }
void ActionPlaySpeedEventData::OnReset() { Handler().ResetSpeed(*this); }

void ActionSetMotionScaleEventData::OnActive() { Handler().SetMotionScale(*this); }
void ActionSetMotionScaleEventData::OnFinished() { Handler().ResetMotionScale(*this); }
void ActionSetMotionScaleEventData::OnReset() { Handler().ResetMotionScale(*this); }

void ActionMoveEventData::OnActive() { Handler().UpdateMoveEvent(*this); }
