/*
 * Moves its object a little each frame at a speed that changes evenly until the time is up;
 * without a time it goes the whole way at once.
 */
#include "battle/action/AutoMoveCtrl.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void AutoMoveCtrl::StartMove(float distance, Vector3 forward, float time, float v0) {
  isMoving_ = time > 0;
  if (!isMoving_) return object->Translate(forward * distance);
  const bool isEven = std::abs(v0) < 0.0001f;
  forward_ = forward;
  speed_ = isEven ? distance / time : v0;
  // 10 units in 2 s from speed 2 need 2 * (10 - 4) / 4 = 3, so it ends at speed 8.
  acceleration_ = isEven ? 0 : 2 * (distance - time * v0) / (time * time);
  time_ = time;
  passed_ = 0;
}

void AutoMoveCtrl::Update() {
  if (!isMoving_) return;
  if (passed_ >= time_) return EndMove();
  passed_ += Time::deltaTime;
  object->Translate(forward_ * ((speed_ + acceleration_ * passed_) * Time::deltaTime));
}
