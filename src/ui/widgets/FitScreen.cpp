#include "ui/widgets/FitScreen.h"

#include "engine/scene/Device.h"
#include "engine/ui/Widget.h"
#include "ui/SmallWords.h"
#include "ui/UIControlBase.h"

void FitScreen::OnEnable() {
  for (auto& late : delayAppearObjs) StartRoutine(ShowLater(late.go, late.delayTime));
}

Routine FitScreen::ShowLater(Handle<SceneObject> go, float delayTime) {
  Show(go, false);
  AWAIT(Seconds(delayTime));
  Show(go, true);
}

void FitScreen::fitScreen(const std::vector<Handle<SceneObject>>& fitObjs) const {
  const float aspect = static_cast<float>(Display::width) / static_cast<float>(std::max(Display::height, 1));
  for (auto& thing : fitObjs) thing->localScale = {aspect * ratio * size, 1 / ratio * size, 1};
}

void FitScreen::Fields(FieldList& f) {
  f("startFitObjs", startFitObjs, Optional)("updateFitObjs", updateFitObjs, Optional);
  f("delayAppearObjs", delayAppearObjs, Optional)("ratio", ratio, Optional)("size", size, Optional);
}

void CoverDisplay(UIControlBase& control, Handle<Widget> background) {
  if (!background || !control.fitFullScreenWidget) return;
  background->SetAnchor(control.fitFullScreenWidget->object);
  background->anchorUpdate = AnchorUpdate::EveryFrame;
  control.Invoke(Action<>(background, [background] { background->anchorUpdate = AnchorUpdate::OnEnable; }), 1);
}
