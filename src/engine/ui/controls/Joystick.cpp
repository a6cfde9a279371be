/*
 * Turns a finger, or a caller of Simulate, into an axis of length 1 at most. In each frame the
 * touches are read first, then the listeners, which all joysticks share, hear of the axis unless
 * it is zero. The end is reported where the axis falls back to zero, so a release passes through
 * Simulate, while Reset stays silent.
 */
#include "engine/ui/controls/Joystick.h"

#include "engine/input/Input.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"
#include "lang/Statics.h"

namespace {
struct Listeners {
  Event<const JoystickMove&> onMove, onMoveEnd;
};
}  // namespace

Event<const JoystickMove&>& Joystick::OnMove() { return Global<Listeners>().onMove; }
Event<const JoystickMove&>& Joystick::OnMoveEnd() { return Global<Listeners>().onMoveEnd; }

void Joystick::Fields(FieldList& f) {
  f("areaColor", areaColor, Optional)("touchColor", touchColor, Optional)("isUIMode", isUIMode, Optional);
  f("areaWidth", areaWidth, Optional)("radius", radius, Optional);
}

void Joystick::Reset() {
  axis_ = {};
  finger_.reset();
}

// Back in the middle it has ended, too, though the finger may go on.
void Joystick::Simulate(Vector2 axis) {
  const bool wasMoved = axis_ != Vector2();
  axis_ = axis.Length() > 1 ? axis.Normalized() : axis;
  if (wasMoved && axis_ == Vector2()) OnMoveEnd()({});
}

void Joystick::Release() {
  finger_.reset();
  Simulate({});
}

void Joystick::ReadTouches() {
  for (auto& touch : Input::Touches()) {
    if (!finger_ && touch.phase == TouchPhase::Began &&
        touch.position.x < areaWidth * static_cast<float>(Display::width) &&
        (isUIMode || !EventCamera::Pick(touch.position))) {
      finger_ = touch.fingerId;
      center_ = touch.position;
    }
    if (finger_ != touch.fingerId) continue;
    if (touch.IsOver()) return Release();
    // With a radius of 100 a finger 50 pixels to the right gives 0.5; at 300 it gives 3, which
    // Simulate shortens to 1.
    Simulate((touch.position - center_) / std::max(radius, 1.0f));
  }
}

void Joystick::Update() {
  ReadTouches();
  if (axis_ != Vector2()) OnMove()({axis_});
}
