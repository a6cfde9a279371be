#pragma once
#include "engine/scene/SceneObject.h"

class Joystick;
class Sprite;

// Shows the stick beside it to those who play with their fingers: faint at rest, and the inner part where it is held.
class JoystickView final : public Component {
 public:
  Handle<Sprite> area, touch;
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override { f("area", area)("touch", touch); }

 private:
  Handle<Joystick> stick_;
};
