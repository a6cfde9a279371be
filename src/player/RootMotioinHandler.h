#pragma once
#include <string>

#include "engine/scene/Component.h"

// Moves a hero as the root bone of its animation moves.
class RootMotioinHandler final : public Component {
 public:
  void SetRootMotionEnable(bool enable) { bEnableRootMotion = enable; }
  void SetInTransDuring(bool isIn) { bIsInTransitionDuration = isIn; }
  void StateEnter(const std::string& state) { NOT_BUILT; }
  void StateExit(const std::string& state) { NOT_BUILT; }
  void StateReset(const std::string& state) { NOT_BUILT; }

  bool bEnableRootMotion = false;
  bool bIsInTransitionDuration = false;
};
