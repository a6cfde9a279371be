#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "engine/scene/Routine.h"

// Jumps of the own hero, from area to area of a level.
class JumpingManager final : public BehaviorSingleton<JumpingManager> {
 public:
  std::vector<std::string> actions;  // up, in the air and down, as the level last named them
  float JumpDistance = 1;            // of the present jump

  void EnterJumpingStartArea(const std::vector<std::string>& params);  // group of its points, actions "a,b,c"
  void LeaveJumpingStartArea() { isAtStart_ = false; }
  void EnterJumpingEndArea();

 private:
  Routine StartJump(Vector3 direction, float distance);
  bool isAtStart_ = false;
  Handle<RoutineRun> leap_;
};
