#pragma once
#include "engine/scene/Maths.h"

// Takes off most of a deviation within some time.
namespace Damper {

// The part to take off in a step. A deviation that stays the same is down to a hundredth after dampTime.
inline float Damp(float initial, float dampTime, float deltaTime) {
  constexpr float kNothing = 1e-4f, kNegligibleResidual = 0.01f;
  if (dampTime < kNothing || std::abs(initial) < kNothing) return initial;
  if (deltaTime < kNothing) return 0;
  return initial * (1 - std::pow(kNegligibleResidual, deltaTime / dampTime));
}
inline Vector3 Damp(Vector3 initial, Vector3 dampTime, float deltaTime) {
  return {Damp(initial.x, dampTime.x, deltaTime), Damp(initial.y, dampTime.y, deltaTime),
          Damp(initial.z, dampTime.z, deltaTime)};
}

}  // namespace Damper
