/*
 * Fits the panel to the display every frame, and moves its groups only by what has changed since
 * the last one, so nothing drifts.
 */
#include "ui/widgets/FitDisplay.h"

#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"

void FitDisplay::Update() {
  constexpr float kWidth = 1422, kHeight = 640;  // of the drawing
  const Vector2 display = UIRoot::DisplaySize();
  const float scale = std::min(display.x / kWidth, 1.0f);
  // Half the height left over, in the panel's units: 1024 x 768 gives scale 0.72, a height of
  // about 1066 and a shift of about 213.
  const float shift = (display.y / scale - kHeight) / 2;
  object->localScale = Vector3::one * scale;
  if (whole) whole->SetSize(ToInt(display.x / scale), ToInt(display.y / scale));
  constexpr float kRoom = 60;
  constexpr Vector3 kBeside{312, 14, 0};
  // The exchange makes the groups move only when flatness changes, not every frame.
  if (const bool isFlat = shift < kRoom; std::exchange(isFlat_, isFlat) != isFlat)
    for (auto& group : belowTop) group->localPosition += isFlat ? kBeside : -kBeside;
  if (shift == shift_) return;
  for (auto& group : top) group->localPosition.y += shift - shift_;
  for (auto& group : bottom) group->localPosition.y -= shift - shift_;
  shift_ = shift;
}

void FitDisplay::Fields(FieldList& f) {
  f("top", top, Optional)("belowTop", belowTop, Optional)("bottom", bottom, Optional)("whole", whole, Optional);
}
