/*
 * Scales each root's object so that the display is 2 world units high whatever its pixel size, and
 * converts between pixels and widget units. Awake and Update both go through Fit, which rests on
 * UnitsPerPixel. All roots share one Roots record: the first root to be fitted enters itself
 * there, answers DisplaySize and alone raises the resize event. Update has to compare the display
 * with the stored size before Fit overwrites that size.
 */
#include "engine/ui/UIRoot.h"

#include "engine/scene/Device.h"
#include "lang/Statics.h"

namespace {
struct Roots {
  Event<> onResize;
  Handle<UIRoot> first;
};
}  // namespace

void UIRoot::Fields(FieldList& f) {
  f("fitWidth", fitWidth, Optional)("fitHeight", fitHeight, Optional);
  f("manualWidth", manualWidth, Optional)("manualHeight", manualHeight, Optional);
}

// Width decides only when fitWidth is on and fitHeight off; all other settings, both off included,
// go by height. At 1280 x 720 the defaults give 640 / 720 = 0.889, and width alone 1422 / 1280 =
// 1.111. The lower bound of 1 keeps a display without size from dividing by zero.
float UIRoot::UnitsPerPixel() const {
  if (fitWidth && !fitHeight) return static_cast<float>(manualWidth) / static_cast<float>(std::max(Display::width, 1));
  return static_cast<float>(manualHeight) / static_cast<float>(std::max(Display::height, 1));
}

void UIRoot::Fit() {
  auto& roots = Global<Roots>();
  if (!roots.first) roots.first = this;
  seenWidth_ = Display::width;
  seenHeight_ = Display::height;
  // By height this comes out as manualHeight again: 0.889 * 720 = 640, so the scale is 2 / 640 =
  // 0.003125. By width it follows the shape of the display: 1.111 * 720 is about 800, and the
  // scale 0.0025.
  float unitsHigh = UnitsPerPixel() * static_cast<float>(std::max(Display::height, 1));
  object->localScale = Vector3::one * (2 / unitsHigh);
}

void UIRoot::Update() {
  // Fit stores the new size, so after it this test would be false every time.
  bool isResized = Display::width != seenWidth_ || Display::height != seenHeight_;
  Fit();
  // Several roots would otherwise announce one change several times. Listeners run after this
  // root's Fit and so find its new scale.
  if (isResized && Global<Roots>().first == Handle<UIRoot>(this)) OnScreenResize()();
}

float UIRoot::PixelsToUnits(const SceneObject& object) {
  auto root = object.GetAbove<UIRoot>();
  if (!root) return 1;
  // One pixel goes out to the world through the root and back into the space of the object's
  // parent, where localPosition is counted. Below a parent scaled by 0.5, the 0.889 units become
  // 1.78.
  const Vector3 pixel = root->object->TransformVector({root->UnitsPerPixel(), 0, 0});
  return object.Parent()->InverseTransformVector(pixel).Length();  // pages are scaled to fit the display
}

Vector2 UIRoot::DisplaySize() {
  auto root = Global<Roots>().first;
  return Vector2{static_cast<float>(Display::width), static_cast<float>(Display::height)} *
         (root ? root->UnitsPerPixel() : 1);
}

Event<>& UIRoot::OnScreenResize() { return Global<Roots>().onResize; }
