/*
 * Answers what part of its space a panel shows and tells listeners when that changes. View is the
 * base of the clip tests and of ConstrainTargetToBounds, all reckoned in the panel's own units.
 * ReportMove, run from Layout while the panel is enabled, compares the clip region and position
 * with those last seen.
 */
#include "engine/ui/Panel.h"

#include "engine/scene/Device.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "lang/Statics.h"

void Panel::Fields(FieldList& f) {
  f("depth", depth, Optional)("sortingOrder", sortingOrder, Optional)("alpha", alpha, Optional);
  f("isClipping", isClipping, Optional)("clipRegion", clipRegion, Optional)("clipOffset", clipOffset, Optional);
}

Vector4 Panel::FinalClipRegion() const {
  return {clipRegion.x + clipOffset.x, clipRegion.y + clipOffset.y, clipRegion.z, clipRegion.w};
}

Rect Panel::View() const {
  // Without clipping the region is zero, which gives a display-sized view around the origin, and
  // the offset plays no part. A clipped region of {0, -50, 300, 0} on a display 800 high gives x
  // -150, y -450, 300 by 800.
  Vector4 region = isClipping ? FinalClipRegion() : Vector4();
  Vector2 display = UIRoot::DisplaySize();
  float width = region.z > 0 ? region.z : display.x, height = region.w > 0 ? region.w : display.y;
  return {region.x - width / 2, region.y - height / 2, width, height};
}

bool Panel::IsInClip(const Widget& widget) const {
  if (!isClipping) return true;
  Rect view = View(), rect = widget.LocalRect();
  // Starts inside out, so the first corner sets both ends.
  Vector3 low = Vector3::one * 1e9f, high = -low;
  for (float x : {rect.x, rect.x + rect.width}) {
    for (float y : {rect.y, rect.y + rect.height}) {
      Vector3 corner = object->InverseTransformPoint(widget.object->TransformPoint({x, y}));
      low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
      high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
  }
  // Strict comparisons: a widget that only touches an edge is outside.
  return high.x > view.x && low.x < view.x + view.width && high.y > view.y && low.y < view.y + view.height;
}

bool Panel::IsInClip(Vector3 worldPoint) const {
  return !isClipping || View().Contains(Vector2(object->InverseTransformPoint(worldPoint)));
}

namespace {
// The way that brings a stretch into an area; a longer one only has to cover it.
float WayInside(float low, float high, float areaLow, float areaHigh) {
  // Widening the area by the excess lets a long stretch slide until one end meets an edge. For 20
  // to 220 in 0 to 100 the area becomes -100 to 200, and the way is -20.
  float excess = std::max((high - low) - (areaHigh - areaLow), 0.0f);
  areaLow -= excess;
  areaHigh += excess;
  return low < areaLow ? areaLow - low : high > areaHigh ? areaHigh - high : 0;
}
}  // namespace

bool Panel::ConstrainTargetToBounds(Handle<SceneObject> target) {
  auto bounds = Layout::BoundsOf(*target, *object);
  if (!bounds) return false;
  Rect view = View();
  Vector3 low = bounds->Min(), high = bounds->Max();
  Vector3 way{WayInside(low.x, high.x, view.x, view.x + view.width),
              WayInside(low.y, high.y, view.y, view.y + view.height)};
  // Remainders of rounding don't count as a move.
  if (std::abs(way.x) < 0.001f && std::abs(way.y) < 0.001f) return false;
  // If the target is the panel's own object, the view travels with it; the caller then has to
  // shift clipOffset, as ScrollView does.
  target->SetPosition(target->Position() + object->TransformVector(way));
  return true;
}

Handle<Panel> Panel::PanelAbove() const {
  auto parent = object->Parent();
  return parent ? parent->GetAbove<Panel>() : nullptr;
}

void Panel::ReportMove() {
  Vector4 region = FinalClipRegion();
  Vector3 position = object->localPosition;
  if (region == seenRegion_ && position == seenPosition_) return;
  // Stored before the event, so a move made by a listener is reported in the next frame.
  seenRegion_ = region;
  seenPosition_ = position;
  onClipMove(this);
}

void Panel::OnEnable() {
  // The present state counts as seen, so enabling alone reports no move.
  seenRegion_ = FinalClipRegion();
  seenPosition_ = object->localPosition;
  Global<Layout>().panels_.Add(this);
}
void Panel::OnDisable() { Global<Layout>().panels_.Remove(this); }
