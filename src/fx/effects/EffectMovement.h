#pragma once
#include <limits>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Spins and drifts for a while, from a place and turn that may be random.
class EffectMovement final : public Component {
 public:
  Vector3 RotateSpeed;  // turns of 60 degrees a second
  Vector3 RandomRotate, RandomPosition;
  Vector3 MoveSpeed;    // units a second
  float LimitTime = 0;  // s

  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  double endTime_ = 0;
};
