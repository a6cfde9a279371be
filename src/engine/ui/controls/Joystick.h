#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

// One move of a stick. Keyboards and gamepads make such records, too.
struct JoystickMove {
  Vector2 joystickAxis;  // x right, y up; length 1 at the rim
};

// The stick on the screen.
class Joystick final : public Component {
 public:
  static Event<const JoystickMove&>& OnMove();     // in every frame in which it is off its centre
  static Event<const JoystickMove&>& OnMoveEnd();  // once it is let go

  Color areaColor, touchColor;
  bool isUIMode = false;   // a finger on a widget can take hold of it
  float areaWidth = 0.4f;  // part of the screen, from the left, in which a finger takes hold of it
  float radius = 100;      // pixels from its centre to its rim

  Vector2 Axis() const { return axis_; }
  void Reset();                 // back to the centre without a word
  void Simulate(Vector2 axis);  // as a finger that holds it there
  void Release();

  void Update() override;
  void OnDisable() override { Reset(); }
  void Fields(FieldList& f) override;

 private:
  void ReadTouches();
  Vector2 axis_, center_;
  std::optional<int32> finger_;
};
