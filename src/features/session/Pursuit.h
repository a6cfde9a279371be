#pragma once
#include "engine/scene/Maths.h"

// How a copy goes after its original, of which it hears in jerks: small differences are made up for little by little,
// large ones at once, and who walks is met where he will be once the copy has caught up.
class Pursuit {
 public:
  void Heard(const Vector3& before, const Vector3& place);
  float StepTo(Vector3& copy, const Vector3& place);  // for this frame; gives its share of the way

 private:
  Vector3 speed_;       // m/s, of the original
  double heardAt_ = 0;  // s
};
