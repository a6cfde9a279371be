/*
 * Gives its object a random local pose on enabling, where one is asked for, then turns and shifts
 * it each frame until the time is up.
 */
#include "fx/effects/EffectMovement.h"

#include "engine/scene/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void EffectMovement::Fields(FieldList& f) {
  f("RotateSpeed", RotateSpeed, Optional)("RandomRotate", RandomRotate, Optional);
  f("RandomPosition", RandomPosition, Optional)("MoveSpeed", MoveSpeed, Optional)("LimitTime", LimitTime, Optional);
}

void EffectMovement::OnEnable() {
  // Fixed here, so a LimitTime changed later counts from the next enabling. With 0 it never moves
  // but still gets its random pose.
  endTime_ = Time::time + static_cast<double>(LimitTime);
  auto random = [](Vector3 by, float low, float high) {
    return Vector3::Scale(by, {Random::Range(low, high), Random::Range(low, high), Random::Range(low, high)});
  };
  if (RandomRotate != Vector3::zero) object->SetLocalEulerAngles(random(RandomRotate, 0, 360));
  // Replaces the local position instead of adding to it: an x of 2 lands between -2 and 2 from the
  // parent.
  if (RandomPosition != Vector3::zero) object->localPosition = random(RandomPosition, -1, 1);
}

void EffectMovement::Update() {
  if (Time::time >= endTime_) return;
  // A RotateSpeed of 1 makes 60 a second at any frame rate.
  if (RotateSpeed != Vector3::zero) object->Rotate(RotateSpeed * (Time::deltaTime * 60));
  object->localPosition += MoveSpeed * Time::deltaTime;
}
