#include "features/session/Pursuit.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Time.h"

// What is left after this frame of the way back: a spring that just doesn't swing.
template <class Way>
static Way Rest(const Way& way, Way& speed) {
  constexpr float kRate = 25;  // 1/s; it is as far behind as the original goes in 2 / kRate
  const float seconds = Time::deltaTime, left = std::exp(-kRate * seconds);
  const Way pull = (speed + way * kRate) * seconds;
  speed = (speed - pull * kRate) * left;
  return (way + pull) * left;
}

void Pursuit::StepTo(Vector3& copy, const Vector3& place) {
  constexpr float kJump = 10;  // m, farther than anybody runs while the line hangs for a moment
  if (Vector3::Distance(copy, place) > kJump) copy = place, speed_ = {};
  copy = place + Rest(copy - place, speed_);
}

void Pursuit::TurnTo(float& copy, float angle) { copy = angle + Rest(Maths::DeltaAngle(angle, copy), turnSpeed_); }

void Trail::Note(Vector3 place) {
  constexpr double kKept = 1;  // s
  while (!places_.empty() && places_.front().at < Time::time - kKept) places_.pop_front();
  places_.push_back({Time::time, place});
}

Vector3 Trail::Before(float seconds, Vector3 now) const {
  const double then = Time::time - static_cast<double>(seconds);
  const auto later = std::ranges::lower_bound(places_, then, {}, &Place::at);
  return later == places_.end() ? now : later->place;
}
