/*
 * Reads touches directly, and lets objects hear of clicks and presses ahead of their usual
 * handling. TouchController acts as a stick that leaves its direction in nowDirect until
 * startSwiping makes it judge a stroke instead. The outcome is in CrossState: 0 is undecided, 1
 * long enough, 2 off the wanted direction. OnPenetrateEventComponet holds one callback for clicks
 * and one for presses, and calls them with its own object while that is active.
 */
#include "ui/widgets/RawTouches.h"

#include "engine/input/Input.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"

// --- TouchController ---

void TouchController::startSwiping(Vector2 direction) {
  CrossState = 0;
  _direction = direction;
  // No finger yet: ReadStroke takes the next touch that begins.
  _fingerId = -1;
  inSwiping = true;
  inTouch = false;
}

void TouchController::Update() {
  if (enableTouch) inSwiping ? ReadStroke() : ReadStick();
}

void TouchController::ReadStick() {
  // touchRadius is meant for a height of 600, so 60 becomes 120 on a display 1200 high.
  const float radius = touchRadius * static_cast<float>(Display::height) / 600;
  for (auto& touch : Input::Touches()) {
    if (touch.phase == TouchPhase::Began) {
      // The stick starts only in the left 35 percent, up to x = 350 on a width of 1000. Once
      // begun, the finger may leave that part.
      if (touch.position.x > 0.35f * static_cast<float>(Display::width)) continue;
      _start = touch.position;
      _fingerId = touch.fingerId;
      inTouch = true;
      return;
    }
    if (!inTouch || touch.fingerId != _fingerId) continue;
    if (touch.phase == TouchPhase::Ended) {
      inTouch = false;
      _fingerId = -1;
      return;
    }
    const Vector2 way = touch.position - _start;
    // A finger on its start gives no direction, so the last one stays.
    if (way == Vector2()) return;
    nowDirect = way.Normalized();
    // With a radius of 60 and the finger 100 to the right, the start moves 40 to the right.
    // Turning back then takes effect after 60 at most.
    if (way.Length() > radius) _start = touch.position - nowDirect * radius;  // it is drawn along
    return;
  }
}

void TouchController::ReadStroke() {
  for (auto& touch : Input::Touches()) {
    if (touch.phase == TouchPhase::Began && _fingerId == -1) {
      _start = touch.position;
      _fingerId = touch.fingerId;
      return;
    }
    if (touch.phase != TouchPhase::Moved || touch.fingerId != _fingerId) continue;
    const Vector2 way = touch.position - _start;
    // The angle is tested before the length, so a long stroke in a wrong direction doesn't count
    // as done. Each move is judged anew from the start.
    if (Vector3::Angle(_direction, way) > crossAngle)
      CrossState = 2;
    else if (way.Length() >= crossDistance)
      CrossState = 1;
    return;
  }
}

void TouchController::Fields(FieldList& f) {
  f("enableTouch", enableTouch, Optional)("touchRadius", touchRadius, Optional);
  f("crossDistance", crossDistance, Optional)("crossAngle", crossAngle, Optional);
}

// --- OnPenetrateEventComponet ---

void OnPenetrateEventComponet::BindEventInClick(Callback onEvent) {
  // Takes out the former subscription, so that binding twice doesn't call twice.
  ReleaseEventInClick();
  onEventInClick = std::move(onEvent);
  EventCamera::BeforeClick().Add(On<&OnPenetrateEventComponet::OnClick>(this));
}
void OnPenetrateEventComponet::BindEventInPressClick(Callback onEvent) {
  ReleaseEventInPress();
  onEventInPress = std::move(onEvent);
  EventCamera::BeforePress().Add(On<&OnPenetrateEventComponet::OnPress>(this));
}
void OnPenetrateEventComponet::ReleaseEventInClick() {
  EventCamera::BeforeClick().Remove(On<&OnPenetrateEventComponet::OnClick>(this));
  onEventInClick = nullptr;
}
void OnPenetrateEventComponet::ReleaseEventInPress() {
  EventCamera::BeforePress().Remove(On<&OnPenetrateEventComponet::OnPress>(this));
  onEventInPress = nullptr;
}
void OnPenetrateEventComponet::ReleaseAllEvent() {
  ReleaseEventInClick();
  ReleaseEventInPress();
}
void OnPenetrateEventComponet::OnClick() {
  auto call = onEventInClick;  // may release itself
  if (object->ActiveInHierarchy()) call(object);
}
void OnPenetrateEventComponet::OnPress() {
  // A copy, because the callback may bind or release and so replace the member while it runs.
  auto call = onEventInPress;
  if (object->ActiveInHierarchy()) call(object);
}
