/*
 * Gives a widget its rectangle, ties it to other objects and tells whether it can be seen. Width
 * and Height go through Measured, which brings a stale size up to date first; a new size then
 * passes through the aspect rule and on to the box collider. UpdateAnchors turns the tied edges
 * into the space of the object's parent, writes the position directly and hands a changed size to
 * the virtual setters. While enabled, a widget is listed in the global Layout.
 */
#include "engine/ui/Widget.h"

#include "engine/physics/Collider.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "lang/Statics.h"

// Relies on the order of Pivot: three to a row, from the top left. Right is 5, so 5 % 3 = 2 gives
// x = 1 and 5 / 3 = 1 gives y = 0.5. Reordering the names would move every widget.
Vector2 PlaceOf(Pivot pivot) {
  int32 place = static_cast<int32>(pivot);
  return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

void Widget::Fields(FieldList& f) {
  f("depth", depth, Optional)("color", color, Optional)("pivot", pivot, Optional);
  f("width", width_, Optional)("height", height_, Optional)("resizeCollider", resizeCollider, Optional);
  f("aspectMode", aspectMode, Optional)("aspectRatio", aspectRatio, Optional);
  f("leftAnchor", leftAnchor, Optional)("rightAnchor", rightAnchor, Optional);
  f("bottomAnchor", bottomAnchor, Optional)("topAnchor", topAnchor, Optional);
  f("anchorUpdate", anchorUpdate, Optional);
}

// --- size ---

const Widget& Widget::Measured() const {
  if (!isStale_) return *this;
  // The getters are const, but a stale size has to be worked out when somebody asks for it, so the
  // change goes through this pointer.
  auto* self = const_cast<Widget*>(this);
  // Cleared before the work, because FitCollider asks LocalRect, which asks Width and so comes
  // back here. With the flag still set that would never end.
  self->isStale_ = false;
  self->Measure();
  FitCollider();
  return *this;
}

void Widget::SetWidth(int32 width) {
  width_ = width;
  // The side that follows gives way even when it is the one being set. With BasedOnHeight, a ratio
  // of 2 and a height of 100, SetWidth(50) ends with a width of 200.
  KeepAspect();
  FitCollider();
}
void Widget::SetHeight(int32 height) {
  height_ = height;
  KeepAspect();
  FitCollider();
}

void Widget::KeepAspect() {
  // A ratio of zero or less switches the rule off, which also keeps the division below from
  // meeting zero. Otherwise a width of 100 at a ratio of 1.5 gives a height of 67.
  if (aspectRatio <= 0) return;
  if (aspectMode == AspectMode::BasedOnWidth) height_ = ToInt(std::round(static_cast<float>(width_) / aspectRatio));
  if (aspectMode == AspectMode::BasedOnHeight) width_ = ToInt(std::round(static_cast<float>(height_) * aspectRatio));
}

void Widget::FitCollider() const {
  if (!resizeCollider || !object) return;
  auto box = object->Get<BoxCollider>();
  if (!box) return;
  // The box has to follow the pivot as well as the size. At TopLeft a widget of 100 x 40 reaches
  // from (0, -40) to (100, 0), so the center of its box is (50, -20).
  Rect rect = LocalRect();
  box->center = rect.Center();
  box->size = {rect.width, rect.height, 0};
}

Rect Widget::LocalRect() const {
  float width = static_cast<float>(Width()), height = static_cast<float>(Height());
  Vector2 place = PlaceOf(pivot);
  return {-place.x * width, -place.y * height, width, height};
}

// --- anchors ---

bool Widget::IsAnchored() const {
  return leftAnchor.target || rightAnchor.target || bottomAnchor.target || topAnchor.target;
}

// Offsets are added on every side, so a margin inside the target needs positive left and bottom
// values but negative right and top ones. A null target frees all four edges and leaves place and
// size as they are.
void Widget::SetAnchor(Handle<SceneObject> target, int32 left, int32 bottom, int32 right, int32 top) {
  leftAnchor = {target, 0, left};
  bottomAnchor = {target, 0, bottom};
  rightAnchor = {target, 1, right};
  topAnchor = {target, 1, top};
  UpdateAnchors();
}

namespace {

// The target's rectangle among the widget's siblings; a mere point for an object without one.
Rect Surroundings(const SceneObject& target, const SceneObject& object) {
  Rect own;
  if (auto widget = target.Get<Widget>())
    own = widget->LocalRect();
  else if (auto panel = target.Get<Panel>())
    own = panel->View();
  // The result is compared with localPosition, which is counted in the parent's space. Without a
  // parent that space is the world.
  auto parent = object.Parent();
  auto place = [&](Vector2 corner) {
    Vector3 point = target.TransformPoint(corner);
    return parent ? parent->InverseTransformPoint(point) : point;
  };
  // Two opposite corners are enough while target and parent are not turned against each other. The
  // minimum and the absolute lengths keep the rectangle upright when a negative scale swaps the
  // corners.
  Vector3 a = place({own.x, own.y}), b = place({own.x + own.width, own.y + own.height});
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

// One direction: both edges tied set place and size, one alone moves the widget.
void Tie(std::optional<float> low, std::optional<float> high, float pivot, float& place, int32& size) {
  // Edges at 10 and 110 with a pivot of 0.5 give a size of 100 and a place of 60. With only the
  // low edge and a size of 40 the place is 10 + 20 = 30, with only the high edge 70 + 20 = 90. A
  // free direction keeps what it has.
  if (!low && !high) return;
  float length = static_cast<float>(size);
  if (low && high) {
    length = *high - *low;
    size = ToInt(std::round(length));
  }
  // Uses the length before rounding, so the widget stays centered between its edges even when its
  // size had to be rounded.
  place = (low ? *low : *high - length) + length * pivot;
}

}  // namespace

void Widget::UpdateAnchors() {
  if (!object) return;
  // The members width_ and height_ are read directly below, so a stale size must be settled first.
  // An edge tied alone needs it to find the place.
  Measured();
  auto edge = [&](const Anchor& anchor, bool isHorizontal) -> std::optional<float> {
    if (!anchor.target) return std::nullopt;
    Rect rect = Surroundings(*anchor.target, *object);
    float start = isHorizontal ? rect.x : rect.y, length = isHorizontal ? rect.width : rect.height;
    // For a target from 0 to 200, relative 1 and absolute -10 put the edge at 190.
    return start + length * anchor.relative + static_cast<float>(anchor.absolute);
  };
  Vector2 place = PlaceOf(pivot);
  // Tie works on copies, so that a new size still goes through the virtual setters with their
  // aspect rule and collider.
  int32 width = width_, height = height_;
  Tie(edge(leftAnchor, true), edge(rightAnchor, true), place.x, object->localPosition.x, width);
  Tie(edge(bottomAnchor, false), edge(topAnchor, false), place.y, object->localPosition.y, height);
  if (width != width_) SetWidth(width);
  // SetWidth may have changed height_ by the aspect rule. From 100 x 50 at a ratio of 2 and
  // BasedOnWidth, a width of 200 makes the height 100; the copy still says 50, but SetHeight(50)
  // runs the rule again and ends at 100.
  if (height != height_) SetHeight(height);
}

// --- visibility ---

Handle<Panel> Widget::GetPanel() const { return object->GetAbove<Panel>(); }

float Widget::FinalAlpha() const {
  float alpha = 1;
  // Starts at the widget's own object, so its own color counts too. Two halves on the way up give
  // 0.25.
  for (const SceneObject* above = object.Get(); above; above = above->Parent().Get()) {
    if (auto widget = above->Get<Widget>()) alpha *= widget->color.a;
    if (auto panel = above->Get<Panel>()) alpha *= panel->alpha;
  }
  return alpha;
}

bool Widget::IsVisible() const {
  if (!IsActiveAndEnabled() || FinalAlpha() < 0.001f) return false;
  // Nested panels all have to let the widget through. One without a panel above it is cut by
  // nothing.
  for (auto panel = GetPanel(); panel; panel = panel->PanelAbove())
    if (!panel->IsInClip(*this)) return false;
  return true;
}

// --- life ---

void Widget::OnEnable() {
  // OnDisable takes the entry out again. A subclass that overrides either has to call this one
  // too, or the list no longer matches the enabled widgets.
  Global<Layout>().widgets_.Add(this);
  if (anchorUpdate != AnchorUpdate::OnStart && IsAnchored()) UpdateAnchors();
}
void Widget::OnDisable() { Global<Layout>().widgets_.Remove(this); }
void Widget::Start() {
  // Runs in all three modes; for OnStart it is the first time that the life cycle here places the
  // widget.
  if (IsAnchored()) UpdateAnchors();
}

void Anchor::Fields(FieldList& f) {
  f("target", target, Optional)("relative", relative, Optional)("absolute", absolute, Optional);
}
