/*
 * Copies the stick's alpha and axis to two sprites each frame, and hides both without touch input.
 */
#include "player/input/JoystickView.h"

#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Joystick.h"
#include "player/input/CustomInputManager.h"

void JoystickView::Start() { stick_ = Get<Joystick>(); }

void JoystickView::Update() {
  const bool isTouched = CustomInputManager::Instance()->IsTouchInput();
  area->SetEnabled(isTouched);
  touch->SetEnabled(isTouched);
  if (!isTouched) return;
  area->color.a = stick_->areaColor.a;
  touch->color.a = stick_->touchColor.a;
  // Half the width is the reach: an axis of (0.5, 0) on a width of 200 gives 50.
  const Vector2 way = stick_->Axis() * static_cast<float>(area->Width()) / 2;
  touch->object->localPosition = area->object->localPosition + Vector3(way.x, way.y, 0);
}
