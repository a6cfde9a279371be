#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Carries its object along a straight way, evenly faster or slower, so that it arrives in time.
class AutoMoveCtrl final : public Component {
 public:
  void StartMove(float distance, Vector3 forward, float time, float v0);  // s, speed at the start
  void EndMove() { isMoving_ = false; }
  void Update() override;

 private:
  Vector3 forward_;
  float speed_ = 0, acceleration_ = 0, time_ = 0, passed_ = 0;
  bool isMoving_ = false;
};
