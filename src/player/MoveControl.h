#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Moves a hero by joystick and keys.
class MoveControl final : public Component {
 public:
  Vector2 nowDirect;  // of the joystick; zero at rest

  void Reset() { NOT_BUILT; }  // forgets the joystick's input
};
