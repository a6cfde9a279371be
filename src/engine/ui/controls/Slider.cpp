/*
 * Keeps a value from 0 to 1 and shows it as the filled share of a sprite and the place of a thumb.
 * Pressing and dragging lead to TakePointer, which measures the pointer within the widget's own
 * rectangle and hands the share to SetValue; that clamps and snaps it, and shows and reports it if
 * it differs from the old one.
 */
#include "engine/ui/controls/Slider.h"

#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Sprite.h"

void Slider::Fields(FieldList& f) {
  f("foreground", foreground, Optional)("thumb", thumb, Optional)("steps", steps, Optional)("value", value_, Optional);
}

void Slider::SetValue(float value) {
  value = Maths::Clamp01(value);
  if (steps > 1) {
    float last = static_cast<float>(steps - 1);
    // With 5 steps 0.6 becomes 2.4, rounds to 2 and ends as 0.5.
    value = std::round(value * last) / last;
  }
  if (value == value_) return;
  value_ = value;
  Show();
  onChange();
}

void Slider::Show() {
  if (auto sprite = foreground.As<Sprite>()) {
    sprite->isFilled = true;
    sprite->fillAmount = value_;
  }
  auto background = Get<Widget>();
  if (!thumb || !background) return;
  Rect rect = background->LocalRect();
  // Upright, 0 is at the top, hence the 1 - value_; TakePointer turns it round the same way.
  Vector2 end = IsUpright() ? Vector2{rect.Center().x, rect.y + rect.height * (1 - value_)}
                            : Vector2{rect.x + rect.width * value_, rect.Center().y};
  thumb->SetPosition(object->TransformPoint(end));
}

void Slider::OnPress(bool pressed) {
  if (pressed) TakePointer();
}

void Slider::TakePointer() {
  auto camera = EventCamera::Main();
  auto background = Get<Widget>();
  if (!camera || !background || onChange.IsEmpty()) return;  // a gauge
  Rect rect = background->LocalRect();
  Vector3 point = object->InverseTransformPoint(camera->ScreenToWorldPoint(EventCamera::LastEventPosition()));
  if (IsUpright() && rect.height > 0) SetValue(1 - (point.y - rect.y) / rect.height);
  if (!IsUpright() && rect.width > 0) SetValue((point.x - rect.x) / rect.width);
}

bool ScrollBar::IsUpright() const {
  auto background = Get<Widget>();
  return background && background->Height() > background->Width();
}
