#include "features/session/Pursuit.h"

#include <cmath>

#include "engine/scene/Time.h"

void Pursuit::Heard(const Vector3& before, const Vector3& place) {
  constexpr float kFastest = 12, kOfNews = 0.3f;  // m/s; the rest is as it was
  const auto passed = static_cast<float>(Time::unscaledTime - std::exchange(heardAt_, Time::unscaledTime));
  const Vector3 speed = (place - before) / std::max(passed, 0.01f);
  speed_ = speed.Length() < kFastest ? Vector3::Lerp(speed_, speed, kOfNews) : Vector3();
}

float Pursuit::StepTo(Vector3& copy, const Vector3& place) {
  constexpr float kJump = 4, kRate = 15;  // m; of the way that is left, a second
  constexpr double kStands = 0.1;         // s without news
  if (Time::unscaledTime - heardAt_ > kStands) speed_ = {};
  const Vector3 goal = place + speed_ / kRate;
  const float part = Vector3::Distance(copy, goal) > kJump ? 1 : 1 - std::exp(-kRate * Time::deltaTime);
  copy = Vector3::Lerp(copy, goal, part);
  return part;
}
