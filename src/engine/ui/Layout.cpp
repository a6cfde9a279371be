/*
 * Runs the upkeep of one frame and measures what an object takes up. Advance first lets queued
 * arrangers place their objects, then has shortened lists follow their rows, then renews anchors,
 * and has panels report moves last, so that shifts made in the earlier steps are told in the same
 * frame. BoundsOf walks the tree with a Frame that carries positions, turns and scales down to the
 * corners of each widget.
 */
#include "engine/ui/Layout.h"

#include "engine/ui/Grid.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"
#include "lang/Statics.h"

void Layout::Advance() {
  auto& layout = Global<Layout>();
  // Taken out before the loop, so an arranger that is queued again during Reposition waits for the
  // next frame and cannot disturb this one.
  auto waiting = std::exchange(layout.waiting_, {});
  for (auto& arranger : waiting)
    if (arranger) Guard("layout", [&] { arranger->Reposition(); });
  // Lists marked in the previous frame are handled before new marks are set below. That frame of
  // delay lets destroyed rows vanish before the content is measured.
  for (auto& length : layout.lengths_)
    if (std::exchange(length.hasChanged, false) && length.list) Guard("list", [&] { FollowRows(length); });
  std::erase_if(layout.lengths_, [](auto& length) { return !length.list; });
  for (auto& list : std::exchange(layout.changed_, {})) {
    // A list keeps one entry however often it is noted, as its last size must survive from change
    // to change.
    auto known = std::ranges::find(layout.lengths_, list, &Length::list);
    (known == layout.lengths_.end() ? layout.lengths_.emplace_back(list) : *known).hasChanged = true;
  }
  layout.widgets_.Run("anchors", [](Widget& widget) {
    if (widget.anchorUpdate == AnchorUpdate::EveryFrame && widget.IsAnchored()) widget.UpdateAnchors();
  });
  layout.panels_.Run("panel", [](Panel& panel) { panel.ReportMove(); });
}

// The way back to the start of a list: as far as there is room behind its end, and something hidden before.
static float WayBack(float hidden, float room) { return std::max(std::min(hidden, room), 0.0f); }

void Layout::FollowRows(Length& length) {
  auto& list = *length.list;
  const Bounds content = list.GetBounds();
  // Leaves before the stored size is replaced, so the next measurement still compares with the
  // last real one.
  if (content.extents == Vector3()) return;  // it may be on its way to other rows
  // A new entry starts with size zero, so its first pass only records a size: nothing is shorter
  // than zero.
  const Vector3 before = std::exchange(length.size, content.extents * 2);
  if (list.object->GetBelow<CenterOnChild>()) return;
  const Rect view = list.GetPanel()->View();
  const Vector3 low = content.Min(), high = content.Max();
  const Vector2 start = PlaceOf(list.contentPivot);
  // Negative left means content hidden at the left, negative right means free room at the right.
  // With a view from 0 to 400, content from -300 to 250 and a clip offset of 300, the way is
  // min(300, 150) = 150.
  const float left = low.x - view.x, right = high.x - view.x - view.width;
  const float bottom = low.y - view.y, top = high.y - view.y - view.height;
  const Vector2 moved = list.GetPanel()->clipOffset;  // what its layout hides stays hidden
  Vector3 way;
  if (list.CanMoveHorizontally() && length.size.x < before.x)
    way.x = start.x < 1 ? WayBack(std::min(-left, moved.x), -right) : -WayBack(std::min(right, -moved.x), left);
  if (list.CanMoveVertically() && length.size.y < before.y)
    way.y = start.y > 0 ? -WayBack(std::min(top, -moved.y), bottom) : WayBack(std::min(-bottom, moved.y), -top);
  if (way == Vector3()) return;
  list.MoveRelative(way);
  list.UpdateScrollBars();
}

namespace {

// Where an object's own units lie in the space of another.
struct Frame {
  Vector3 origin, x = Vector3::right, y = Vector3::up, z = Vector3::forward;

  Vector3 operator()(Vector3 v) const { return origin + x * v.x + y * v.y + z * v.z; }
  Vector3 Along(Vector3 v) const { return x * v.x + y * v.y + z * v.z; }
  Frame Below(const SceneObject& child) const {
    Vector3 scale = child.localScale;
    // Without a turn the axes only need scaling, which spares three rotations.
    if (child.localRotation == Quaternion::identity)
      return {(*this)(child.localPosition), x * scale.x, y * scale.y, z * scale.z};
    return {(*this)(child.localPosition), Along(child.localRotation * Vector3::right) * scale.x,
            Along(child.localRotation * Vector3::up) * scale.y,
            Along(child.localRotation * Vector3::forward) * scale.z};
  }
};

void Enclose(std::optional<Bounds>& bounds, Vector3 point) {
  if (bounds)
    bounds->Encapsulate(point);
  else
    bounds = Bounds{point, {}};
}

void Gather(const SceneObject& object, const Frame& frame, std::optional<Bounds>& bounds) {
  for (Component* component : object.Components()) {
    auto* widget = dynamic_cast<Widget*>(component);
    if (!widget || !widget->Enabled()) continue;
    Rect rect = widget->LocalRect();
    // All four corners count, since under a turned frame any of them may be the outermost.
    for (float x : {rect.x, rect.x + rect.width})
      for (float y : {rect.y, rect.y + rect.height}) Enclose(bounds, frame({x, y}));
  }
  for (SceneObject* child : object.Children())
    if (child->ActiveSelf()) Gather(*child, frame.Below(*child), bounds);
}

}  // namespace

std::optional<Bounds> Layout::BoundsOf(const SceneObject& object, const SceneObject& seenFrom) {
  Frame frame;
  if (object.Parent().Get() == &seenFrom) {
    frame = frame.Below(object);
  } else if (&object != &seenFrom) {
    // For other relations the frame is read off world transforms: the images of the origin and of
    // three unit points, less the origin, give the axes.
    auto place = [&](Vector3 v) { return seenFrom.InverseTransformPoint(object.TransformPoint(v)); };
    Vector3 origin = place({});
    frame = {origin, place(Vector3::right) - origin, place(Vector3::up) - origin, place(Vector3::forward) - origin};
  }
  std::optional<Bounds> bounds;
  Gather(object, frame, bounds);
  return bounds;
}
