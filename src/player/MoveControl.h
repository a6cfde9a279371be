#pragma once
#include "engine/scene/Component.h"

// Moves a hero by joystick and keys.
class MoveControl final : public Component {
 public:
  void Reset() { NOT_BUILT; }  // forgets the joystick's input
};
