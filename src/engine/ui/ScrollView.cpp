/*
 * Scrolls content by moving the panel's object and shifting its clip offset the opposite way, so
 * the window stays still while the content passes behind it. Drags, wheel turns, bars and springs
 * all work through this pair of changes. A finished drag raises onDragFinished, on which
 * CenterOnChild springs to the nearest row, and a moved clip raises onClipMove, on which WrapList
 * reuses rows that are far from the middle.
 */
#include "engine/ui/ScrollView.h"

#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListAt.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/controls/Slider.h"
#include "lang/Statics.h"

void ScrollView::Fields(FieldList& f) {
  f("movement", movement, Optional)("contentPivot", contentPivot, Optional);
  f("horizontalBar", horizontalBar, Optional)("verticalBar", verticalBar, Optional);
}

void ScrollView::Start() {
  // Both bars share a handler, as it reads the two values together.
  for (auto& bar : {horizontalBar, verticalBar})
    if (bar) bar->onChange.Add(On<&ScrollView::OnBarChange>(this));
}

Bounds ScrollView::GetBounds() const { return Layout::BoundsOf(*object, *object).value_or(Bounds()); }

// --- places ---

void ScrollView::MoveRelative(Vector3 by) {
  // The way is given in the object's own units, while localPosition counts in those of its parent.
  // At a scale of 0.5, a way of 40 up moves the object by 20 and the clip offset by -40.
  object->localPosition += object->localRotation * Vector3::Scale(by, object->localScale);
  GetPanel()->clipOffset -= Vector2(by);
}

// Amounts run from 0 at the left and top to 1 at the right and bottom. For content from 0 to 1000
// in a view 400 high, y = 0.25 puts the lower edge of the view at 450, between 600 for the top and
// 0 for the end.
void ScrollView::SetDragAmount(float x, float y) {
  auto panel = GetPanel();
  auto content = Layout::BoundsOf(*object, *object);
  if (!panel || !content) return;
  Rect view = panel->View();
  Vector3 low = content->Min(), high = content->Max();
  float left = Maths::Lerp(low.x, high.x - view.width, x);
  float bottom = Maths::Lerp(high.y - view.height, low.y, y);
  MoveRelative({CanMoveHorizontally() ? view.x - left : 0, CanMoveVertically() ? view.y - bottom : 0});
  UpdateScrollBars();
}

void ScrollView::ResetPosition() {
  Vector2 start = PlaceOf(contentPivot);
  // A pivot counts upwards, a drag amount downwards, hence 1 - y.
  SetDragAmount(start.x, 1 - start.y);
}

void ScrollView::UpdatePosition() {
  // With bars, their values decide the place; without, the content is only brought back inside.
  if (horizontalBar || verticalBar)
    OnBarChange();
  else
    RestrictWithinBounds();
}

// Lets the panel move its own object, then takes back the part of the way in directions the list
// may not move. The rest goes off the clip offset, or the window would travel with the content.
bool ScrollView::RestrictWithinBounds() {
  auto panel = GetPanel();
  if (!panel) return false;
  Vector3 before = object->localPosition;
  Vector2 offset = panel->clipOffset;
  if (!panel->ConstrainTargetToBounds(object)) return false;
  Vector3 way = object->localPosition - before;
  if (!CanMoveHorizontally()) way.x = 0;
  if (!CanMoveVertically()) way.y = 0;
  object->localPosition = before + way;
  panel->clipOffset = offset - Vector2(way);
  return way != Vector3::zero;
}

// Where the list that is being dragged stood before.
struct DragStart {
  // One for all lists, written at the first Drag and read on release.
  Vector3 place;
};

// In its width and height: then it stays where it is.
static std::pair<bool, bool> IsWhole(const ScrollView& list) {
  const Vector3 content = list.GetBounds().extents * 2;
  const Vector2 view = list.GetPanel()->ViewSize();
  return {content.x <= view.x, content.y <= view.y};
}

// --- bars ---

void ScrollView::UpdateScrollBars() {
  auto panel = GetPanel();
  // The flag also stops the call that SetDragAmount makes while a bar is setting the position.
  if (!panel || isShowingBars_ || (!horizontalBar && !verticalBar)) return;
  Rect view = panel->View();
  Bounds content = GetBounds();
  isShowingBars_ = true;
  auto show = [](Handle<ScrollBar> bar, float hidden, float seen, float length) {
    if (!bar) return;
    // With 1000 units of content, 400 seen and 150 hidden before them, the bar gets size 0.4 and
    // value 150 / 600 = 0.25. Content that fits hides its bar and never reaches the division.
    bar->barSize = length > 0 ? Maths::Clamp01(seen / length) : 1;
    bar->SetValue(length > seen ? hidden / (length - seen) : 0);
    bar->object->SetActive(length > seen);
  };
  show(horizontalBar, view.x - content.Min().x, view.width, content.extents.x * 2);
  show(verticalBar, content.Max().y - view.y - view.height, view.height, content.extents.y * 2);
  isShowingBars_ = false;
}

void ScrollView::OnBarChange() {
  // Values set by UpdateScrollBars come back here as changes; they must not move the content
  // again.
  if (isShowingBars_) return;
  isShowingBars_ = true;
  Vector2 start = PlaceOf(contentPivot);
  SetDragAmount(horizontalBar ? horizontalBar->Value() : start.x, verticalBar ? verticalBar->Value() : 1 - start.y);
  isShowingBars_ = false;
}

// --- by hand ---

// Keeps one row in the middle: there is room beyond the first and the last.
static Handle<CenterOnChild> MiddleOf(const ScrollView& list) {
  auto middle = list.object->GetBelow<CenterOnChild>();
  return middle && middle->Enabled() ? middle : nullptr;
}

bool CanScroll(const ScrollView& list) {
  const auto [isWholeWidth, isWholeHeight] = IsWhole(list);
  // Only one direction is judged: the vertical one if the list can move that way, else the
  // horizontal.
  return !(list.CanMoveVertically() ? isWholeHeight : isWholeWidth) || MiddleOf(list);
}

// One whose content is all in sight gives way to the list that it stands in.
static Handle<ScrollView> MovingOne(Handle<ScrollView> list) {
  // Climbs until a list can scroll or none is further out; the outermost is returned even if it
  // can't.
  auto around = !CanScroll(*list) && list->object->Parent() ? list->object->Parent()->GetAbove<ScrollView>() : nullptr;
  return around ? MovingOne(around) : list;
}

Handle<ScrollView> ListAt(Vector2 screenPoint) {
  auto below = EventCamera::Pick(screenPoint);
  if (auto list = below ? below->GetAbove<ScrollView>() : nullptr) return MovingOne(list);
  auto page = below ? below->GetAbove<Panel>() : nullptr;
  if (!page) return nullptr;
  // Nothing picked belongs to a list, so each list below the same panel is asked whether the point
  // lies in its view.
  const Vector3 place = EventCamera::Main()->ScreenToWorldPoint({screenPoint.x, screenPoint.y, 0});
  for (auto& list : page->object->GetAllBelow<ScrollView>())
    if (list->GetPanel()->View().Contains(Vector2(list->object->InverseTransformPoint(place)))) return list;
  return nullptr;
}

// To the middle. Who moves a list that way means none that it has left behind, as long as others are there.
static Handle<SceneObject> NearestRow(const ScrollView& list, const SceneObject& rows, Vector2 way = {}) {
  constexpr float kBehind = 1e6f;
  const Vector2 middle = list.GetPanel()->View().Center();
  Handle<SceneObject> nearest;
  float least = std::numeric_limits<float>::max();
  for (SceneObject* row : rows.Children()) {
    if (!row->ActiveSelf()) continue;
    const Vector2 gap = Vector2(list.object->InverseTransformPoint(row->Position())) - middle;
    // A row on the side towards which the list moves has already passed the middle. With a way of
    // 50 up, a row 30 above costs 1000030 and one 80 below costs 80, so the lower wins; where all
    // have passed, the nearest still does.
    const float distance = gap.Length() + (gap.x * way.x + gap.y * way.y > 0 ? kBehind : 0);
    if (distance >= least) continue;
    least = distance;
    nearest = row;
  }
  return nearest;
}

void ScrollView::Press(bool pressed) {
  if (pressed) {
    // A press holds the list still, otherwise the spring would pull against the hand.
    if (auto spring = Get<SpringMove>()) spring->SetEnabled(false);
    return;
  }
  // A release without a drag ends here and raises no event.
  if (!std::exchange(isDragging_, false)) return;
  if (!MiddleOf(*this)) {
    Vector3 back = Global<DragStart>().place - object->localPosition;
    const auto [isWholeWidth, isWholeHeight] = IsWhole(*this);
    // Content that fits returns to where the drag began; in a direction where it doesn't, it stays
    // where it was dragged and is only kept within bounds.
    if (!isWholeWidth) back.x = 0;
    if (!isWholeHeight) back.y = 0;
    object->localPosition += back;
    GetPanel()->clipOffset -= Vector2(back);
    RestrictWithinBounds();
  }
  UpdateScrollBars();
  onDragFinished();
}

void ScrollView::Drag(Vector2 delta) {
  if (!Enabled()) return;
  // The first movement, not the press, begins a drag; the place is noted before anything moves.
  if (!std::exchange(isDragging_, true)) {
    Global<DragStart>().place = object->localPosition;
    onDragStarted();
  }
  Vector2 way = delta * UIRoot::PixelsToUnits(*object);
  MoveRelative({CanMoveHorizontally() ? way.x : 0, CanMoveVertically() ? way.y : 0});
  UpdateScrollBars();
  onMomentumMove();
}

void ScrollView::Scroll(float amount) {
  constexpr float kUnitsPerNotch = 50;
  // TurnWheel passes 0.1 for a notch, which makes 50 units, or 150 for a sideways list without a
  // centred row. A positive notch moves content down or to the right, back towards earlier rows.
  const float distance = -amount * 10 * kUnitsPerNotch;
  const Vector2 way = CanMoveVertically() ? Vector2{0, distance} : Vector2{-distance, 0};
  const auto middle = MiddleOf(*this);
  auto nearest = [&](Vector2 moved = {}) { return middle ? NearestRow(*this, *middle->object, moved) : nullptr; };
  const auto before = nearest();
  if (CanScroll(*this)) MoveRelative(Vector3(way));
  if (middle)
    middle->CenterOn(nearest() == before ? nearest(way) : nearest());  // also to one that is wider than a notch
  else {
    GetPanel()->onClipMove(GetPanel());  // a WrapList brings its next rows, before the last ones seem to be the end
    RestrictWithinBounds();
  }
  UpdateScrollBars();
  onMomentumMove();
}

// What goes sideways has wide rows: a notch takes it along by about one.
void TurnWheel(Vector2 screenPoint, float notches) {
  constexpr float kNotch = 0.1f, kSideways = 3;
  auto list = ListAt(screenPoint);
  if (list) list->Scroll(notches * kNotch * (list->CanMoveVertically() || MiddleOf(*list) ? 1 : kSideways));
}

void DragScroll::OnPress(bool pressed) {
  // The list's own enabled state isn't asked here, so one that is disabled in mid-drag still gets
  // its release and ends the drag.
  auto view = GetView();
  if (view && Enabled()) view->Press(pressed);
}
bool DragScroll::OnDrag(Vector2 delta) {
  auto view = GetView();
  if (!view || !view->Enabled() || !Enabled()) return false;
  view->Drag(delta);
  return true;
}

// --- springs ---

Handle<SpringMove> SpringMove::Begin(Handle<SceneObject> object, Vector3 target, float strength) {
  // An object has one spring, so a new goal replaces the old. It has to be enabled again, as
  // arrival and presses switch it off.
  auto spring = object->GetOrAdd<SpringMove>();
  spring->target = target;
  spring->strength = strength;
  spring->SetEnabled(true);
  return spring;
}

void SpringMove::Update() {
  Vector3 before = object->localPosition;
  // The exponential makes the path independent of the frame rate: at strength 10, one step of 0.1
  // s covers 63% of the way, and so do two of 0.05 s. Unscaled time keeps it moving while the
  // game's time stands still.
  Vector3 after = Vector3::Lerp(before, target, 1 - std::exp(-strength * Time::unscaledDeltaTime));
  // Within 0.1 units it snaps to the target, which the curve alone would only approach.
  bool isThere = (target - after).SqrLength() < 0.01f;
  object->localPosition = isThere ? target : after;
  if (auto panel = Get<Panel>()) panel->clipOffset -= Vector2(object->localPosition - before);
  if (!isThere) return;
  // Disabled before the event, so a listener can begin a new move on the same spring.
  SetEnabled(false);
  onFinished();
}

// --- one child in the middle ---

void CenterOnChild::OnEnable() {
  Recenter();
  if (auto view = View()) view->onDragFinished.Add(On<&CenterOnChild::Recenter>(this));
}
void CenterOnChild::OnDisable() {
  if (auto view = View()) view->onDragFinished.Remove(On<&CenterOnChild::Recenter>(this));
}

void CenterOnChild::Recenter() {
  if (auto view = View()) CenterOn(NearestRow(*view, *object));
}

void CenterOnChild::CenterOn(Handle<SceneObject> child) {
  auto view = View();
  if (!view || !child) return;
  centered_ = child;
  SceneObject& content = *view->object;
  // The distance from the middle of the view to the child, in the content's units. A child 200
  // below the middle gives -200, so the content's goal lies 200 higher.
  Vector3 way = content.InverseTransformPoint(child->Position()) - Vector3(view->GetPanel()->View().Center());
  if (!view->CanMoveHorizontally()) way.x = 0;
  if (!view->CanMoveVertically()) way.y = 0;
  way.z = 0;
  auto spring = SpringMove::Begin(view->object, content.localPosition - way, springStrength);
  spring->onFinished.Set(On<&CenterOnChild::OnArrived>(this));
  // Raised as the move begins; onFinished follows on arrival.
  onCenter(child);
}

// --- endless rows ---

void WrapList::Fields(FieldList& f) {
  f("itemSize", itemSize, Optional)("minIndex", minIndex, Optional)("maxIndex", maxIndex, Optional);
}

bool WrapList::IsHorizontal() const {
  // Without a list above, rows run vertically.
  auto view = object->GetAbove<ScrollView>();
  return view && view->movement == Movement::Horizontal;
}

void WrapList::Start() {
  // The rows must be collected and placed before the first move of the clip is handled.
  SortBasedOnScrollMovement();
  if (auto panel = object->GetAbove<Panel>()) panel->onClipMove.Add(On<&WrapList::WrapContent>(this));
}

void WrapList::SortBasedOnScrollMovement() {
  rows_.assign(object->Children().begin(), object->Children().end());
  for (size_t i = 0; i < rows_.size(); i++) {
    float way = static_cast<float>(i) * static_cast<float>(itemSize);
    // Vertical rows go down from zero, so their indices are 0, -1, -2 and so on.
    rows_[i]->localPosition = IsHorizontal() ? Vector3{way, 0} : Vector3{0, -way};
    Fill(i);
  }
}

void WrapList::Fill(size_t place) {
  Vector3 position = rows_[place]->localPosition;
  float along = IsHorizontal() ? position.x : position.y;
  // The index comes from the position: with itemSize 80, a row at y = -240 gets -3. The place says
  // which reused object it is. The lower limit of 1 prevents a division by zero.
  onInitializeItem(rows_[place], static_cast<int32>(place),
                   ToInt(std::round(along / static_cast<float>(std::max(itemSize, 1)))));
}

void WrapList::WrapContent() {
  auto panel = object->GetAbove<Panel>();
  if (!panel || rows_.empty() || itemSize <= 0) return;
  // Destroyed rows leave before the total length is reckoned, as it depends on their number.
  std::erase_if(rows_, [](auto& row) { return !row; });
  bool isHorizontal = IsHorizontal();
  Vector3 middle = object->InverseTransformPoint(panel->object->TransformPoint(panel->View().Center()));
  float center = isHorizontal ? middle.x : middle.y;
  float all = static_cast<float>(itemSize) * static_cast<float>(rows_.size());
  for (size_t i = 0; i < rows_.size(); i++) {
    float& along = isHorizontal ? rows_[i]->localPosition.x : rows_[i]->localPosition.y;
    // A row more than half the total length from the middle jumps by whole lengths. With ten rows
    // of 80 and the middle at -1000, a row at 0 gives round(-1.25) = -1 and goes to -800, index
    // -10.
    float rounds = std::round((center - along) / all);
    if (rounds == 0) continue;
    float goal = along + rounds * all;
    int32 row = ToInt(std::round(goal / static_cast<float>(itemSize)));
    // Equal limits mean no limits. A row whose goal lies outside them keeps its place and content.
    if (minIndex != maxIndex && (row < minIndex || row > maxIndex)) continue;
    along = goal;
    Fill(i);
  }
}

void DragScroll::Fields(FieldList& f) { f("scrollView", scrollView, Optional); }
void SpringMove::Fields(FieldList& f) { f("target", target, Optional)("strength", strength, Optional); }
void CenterOnChild::Fields(FieldList& f) { f("springStrength", springStrength, Optional); }

Handle<Panel> ScrollView::GetPanel() const { return Get<Panel>(); }
// A list that is set explicitly comes before the nearest one above.
Handle<ScrollView> DragScroll::GetView() const { return scrollView ? scrollView : object->GetAbove<ScrollView>(); }
void CenterOnChild::OnArrived() { onFinished(); }
Handle<ScrollView> CenterOnChild::View() const { return object->GetAbove<ScrollView>(); }
