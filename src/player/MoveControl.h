#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Moves a hero by joystick and keys.
class MoveControl final : public Component {
 public:
  enum class DIR { NONE, LEFT, UP, RIGHT, DOWN, LEFTUP, LEFTDOWN, RIGHTUP, RIGHTDOWN };
  DIR CurDir() const { NOT_BUILT; }  // of the joystick
  Vector2 nowDirect;                 // of the joystick; zero at rest

  void Init(Handle<Component> owner) { NOT_SHOWN; }  // the controller of whom it moves
  void Reset() { NOT_BUILT; }                        // forgets the joystick's input
};
