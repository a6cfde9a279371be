/*
 * Lays out a strip along the top of the display and the parts that stand on it. Awake gives the
 * strip and its first two children their looks; LateUpdate then places everything afresh in each
 * frame, so changes of display size, page scale or visible parts are followed.
 */
#include "engine/ui/PageHead.h"

#include "engine/physics/Collider.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Widgets.h"

static constexpr int32 kHeight = 52;
static constexpr float kGap = 14;

void PageHead::Awake() {
  auto strip = object->GetOrAdd<Sprite>();
  strip->spriteName = "header";
  strip->depth = 1;
  strip->SetHeight(kHeight);
  for (SceneObject* part : object->Children()) {
    if (auto title = part->Get<Label>(); title && part == object->Children()[1]) {
      title->SetFontSize(26);
      title->SetOverflow(Overflow::ResizeFreely);
      title->fontStyle = FontStyle::Bold;
      title->pivot = Pivot::Left;
      title->color = {0.95f, 0.91f, 0.82f, 1};
    }
    if (auto back = part->Get<Sprite>(); back && part == object->Children()[0]) {
      constexpr int32 kSize = 42;
      back->spriteName = "back";
      back->SetSize(kSize, kSize);
      if (auto box = part->Get<BoxCollider>()) box->size = {kSize + 6, kSize + 6, 0};
    }
  }
}

void PageHead::LateUpdate() {
  const auto root = object->GetAbove<UIRoot>();
  const float page = object->Parent()->Scale().x;
  // A page scaled to zero would make the division below fail.
  if (!root || page <= 0) return;
  const Vector2 display = UIRoot::DisplaySize();
  // Cancels the page's scale, so one unit here is one unit of the root.
  object->localScale = Vector3::one * (root->object->localScale.x / page);
  object->SetPosition(root->object->TransformPoint({0, (display.y - kHeight) / 2}));
  Get<Sprite>()->SetWidth(ToInt(display.x) + 2);

  float from = -display.x / 2 + kGap, to = display.x / 2 - kGap;
  auto& parts = object->Children();
  const auto few = std::min(static_cast<size_t>(left), parts.size());
  auto place = [&](SceneObject& part, bool isLeft) {
    // Hidden parts and those without widgets take no room.
    const auto bounds = part.ActiveSelf() ? Layout::BoundsOf(part, *object) : std::nullopt;
    if (!bounds) return;
    const Vector3 low = bounds->Min(), high = bounds->Max();
    // Shifts by the difference to the goal, so a part already in place stays put. On a display
    // 1000 wide, a first part of width 42 covers -486 to -444 and the next begins at -430.
    part.localPosition += Vector3(isLeft ? from - low.x : to - high.x, -(low.y + high.y) / 2, 0);
    const float width = high.x - low.x;
    const float gap = part.Get<Label>() ? 2 * kGap + width / 16 : kGap;  // titles are drawn wider than they count
    (isLeft ? from : to) += (isLeft ? 1.0f : -1.0f) * (width + gap);
  };
  for (size_t i = 0; i < few; i++) place(*parts[i], true);
  // From the last child backwards, so that one ends up at the right edge.
  for (size_t i = parts.size(); i-- > few;) place(*parts[i], false);
}
