/*
 * Gathers ways to fit widgets to displays of other shapes. The components act by themselves when
 * they wake, start, are switched on or update, while the free functions work on the widget or
 * screen handed to them. Some go by the whole display and others by its safe area, and sizes are
 * reckoned in the units of the UI root.
 */
#include "ui/widgets/FitScreen.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "ui/SmallWords.h"
#include "ui/UIControlBase.h"

void FitScreen::OnEnable() {
  // One routine for each entry, so the delays run side by side and all count from the moment of
  // enabling.
  for (auto& late : delayAppearObjs) StartRoutine(ShowLater(late.go, late.delayTime));
}

Routine FitScreen::ShowLater(Handle<SceneObject> go, float delayTime) {
  Show(go, false);
  AWAIT(Seconds(delayTime));
  Show(go, true);
}

void FitScreen::fitScreen(const std::vector<Handle<SceneObject>>& fitObjs) const {
  // The lower bound keeps the aspect finite while the height is 0.
  const float aspect = static_cast<float>(Display::width) / static_cast<float>(std::max(Display::height, 1));
  for (auto& thing : fitObjs) thing->localScale = {aspect * ratio * size, 1 / ratio * size, 1};
}

void FitScreen::Fields(FieldList& f) {
  f("startFitObjs", startFitObjs, Optional)("updateFitObjs", updateFitObjs, Optional);
  f("delayAppearObjs", delayAppearObjs, Optional)("ratio", ratio, Optional)("size", size, Optional);
}

void AdjustUIRoot::Awake() {
  auto root = Get<UIRoot>();
  if (!root) return;
  constexpr float kWideFrom = 1.77f;
  const Rect safe = Display::SafeArea();
  // A safe area of 1024 x 768 is below 1.77 * 768 = 1359 and is fitted by width; 2200 x 1080 is
  // above 1912 and is fitted by height. Exactly one of the two flags is set.
  root->fitWidth = safe.width < kWideFrom * safe.height;
  root->fitHeight = !root->fitWidth;
  root->Fit();
}

void FitSafeArea(Widget& widget) {
  auto root = widget.object->GetAbove<UIRoot>();
  if (!root) return;
  const Rect safe = Display::SafeArea();
  if (root->fitHeight) {
    // The height comes first because the width is reckoned from the new one. A safe area of 2200 x
    // 1080 on a display as high leaves a height of 640, and makes the width about 1304.
    widget.SetHeight(ToInt(safe.height / static_cast<float>(Display::height) * static_cast<float>(widget.Height())));
    widget.SetWidth(ToInt(safe.width / safe.height * static_cast<float>(widget.Height())));
  } else if (root->fitWidth) {
    widget.SetWidth(ToInt(safe.width / static_cast<float>(Display::width) * static_cast<float>(widget.Width())));
    widget.SetHeight(ToInt(safe.height / safe.width * static_cast<float>(widget.Width())));
  }
}

void StretchGrounds(const SceneObject& screen, float scale) {
  constexpr float kWidth = 1422, kHeight = 640;
  // Divided by the scale, the display is in the screen's own units: 1024 at 0.72 is about 1422.
  const Vector2 display = UIRoot::DisplaySize() / scale;
  for (auto& widget : screen.GetAllBelow<Widget>(true)) {
    if (widget.As<Label>()) continue;
    auto size = Vector2(static_cast<float>(widget->Width()), static_cast<float>(widget->Height()));
    if (size.x <= kWidth) continue;
    size.x = std::max(size.x, display.x + 2);
    // Only what is also higher than the drawing grows in height; a bar across the screen keeps its
    // own.
    if (size.y > kHeight) size.y = std::max(size.y, display.y + 2);
    widget->SetSize(ToInt(size.x), ToInt(size.y));
    // The collider must follow, or taps would still meet the old area.
    if (auto box = widget->Get<BoxCollider>()) box->size = size;
  }
}

void Tie(const Handle<Widget>& widget, const Handle<SceneObject>& to, Edge left, Edge right, Edge bottom, Edge top) {
  if (!widget) return;
  widget->leftAnchor = {to, left.relative, left.absolute};
  widget->rightAnchor = {to, right.relative, right.absolute};
  widget->bottomAnchor = {to, bottom.relative, bottom.absolute};
  widget->topAnchor = {to, top.relative, top.absolute};
  // Only after all four anchors are set, so the widget is laid out from the complete set.
  widget->UpdateAnchors();
}

void CoverDisplay(UIControlBase& control, Handle<Widget> background) {
  if (!background || !control.fitFullScreenWidget) return;
  background->SetAnchor(control.fitFullScreenWidget->object);
  // The collider follows the size that the anchors give the background.
  background->resizeCollider = true;
}
