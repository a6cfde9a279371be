/*
 * Turns mouse and fingers into presses, drags and clicks on scene objects. Once a call, Advance
 * feeds fingers or mouse buttons to the function of the same name above, which takes a touch
 * through Begin, Move and End; Pick finds the object under a point by ray and draw order, and the
 * Tell functions deliver. The state is shared by the cameras in one Events: a touch is worked on
 * as a copy in current and stored back afterwards, so listeners change the touch at work through
 * current. Press and Click send the same events without a pointer.
 */
#include "engine/ui/EventCamera.h"

#include <tuple>

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/AfterClick.h"
#include "engine/ui/HeardOnly.h"
#include "engine/ui/ListAt.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "lang/Statics.h"

namespace {

struct PointerClick {
  // Long enough ago that nothing at time 0 is taken for a second click: 0 - (-1) is more than
  // kDoubleClick.
  double time = -1;
  Vector2 place;
  Handle<Panel> panel;  // that it has hit
};

struct Events {
  std::vector<Handle<EventCamera>> cameras;  // switched on
  std::vector<PointerTouch> touches;
  PointerTouch current;
  Vector2 position;
  Handle<SceneObject> selected;
  Handle<SceneObject> clicked;  // last, for double clicks
  double clickTime = 0;
  PointerClick lastClick;
  Event<> beforeClick, beforePress, afterClick;
};
Events& All() { return Global<Events>(); }

bool IsLocked(const SceneObject& object) {
  auto button = object.Get<Button>();
  return button && !button->Enabled();
}

// Decides whether a HeardOnly object can be hit at all. A handler on its EventListener is enough,
// and so is a component that takes pointer events, even one that is switched off.
bool IsHeard(const SceneObject& object) {
  if (auto listener = object.Get<EventListener>())
    if (!listener->onClick.IsEmpty() || !listener->onDoubleClick.IsEmpty() || !listener->onPress.IsEmpty()) return true;
  return std::ranges::any_of(object.Components(), [](Component* component) {
    return dynamic_cast<PointerEvents*>(component) || dynamic_cast<Button*>(component);
  });
}

// For presses that come without a ray: the object has to be active and unlocked and needs one
// collider that is switched on, as it would for a hit.
bool IsTouchable(const SceneObject& object) {
  if (!object.ActiveInHierarchy() || IsLocked(object)) return false;
  auto colliders = object.GetAll<Collider>();
  return std::any_of(colliders.begin(), colliders.end(), [](auto& collider) { return collider->Enabled(); });
}

// Sibling numbers from the top: what comes later in the tree is greater.
std::vector<size_t> PlaceInTree(const SceneObject* object) {
  // Root index 1, child 0 and grandchild 3 give {1, 0, 3}. Vectors compare from the front, so a
  // parent {1, 0} comes before what it holds.
  std::vector<size_t> place;
  for (; object; object = object->Parent().Get()) place.insert(place.begin(), object->SiblingIndex());
  return place;
}

using Order = std::tuple<int32, int32, std::vector<size_t>, int32>;

// What is drawn later is greater. A box without a picture of its own stands with the lowest that it holds.
Order DrawOrder(const SceneObject& object) {
  // The parts of the tuple decide from left to right: a widget's depth counts only between objects
  // whose panels are equal in sortingOrder, depth and place. With no widget on it or below, the
  // depth stays at the maximum and the object lies over the others of its panel.
  auto panel = object.GetAbove<Panel>();
  int32 depth = std::numeric_limits<int32>::max();
  if (auto own = object.Get<Widget>())
    depth = own->depth;
  else
    for (auto& widget : object.GetAllBelow<Widget>()) depth = std::min(depth, widget->depth);
  return {panel ? panel->sortingOrder : 0, panel ? panel->depth : 0, PlaceInTree(panel ? panel->object.Get() : nullptr),
          depth};
}

bool IsClipped(const SceneObject& object, Vector3 point) {
  for (auto panel = object.GetAbove<Panel>(); panel; panel = panel->PanelAbove())
    if (!panel->IsInClip(point)) return true;
  return false;
}

Handle<SceneObject> PickThrough(const EventCamera& events, Vector2 screenPoint) {
  auto camera = events.Get<Camera>();
  if (!camera || !camera->Enabled()) return nullptr;
  Handle<SceneObject> top;
  Order highest;
  for (auto& hit : Physics::RaycastAll(camera->ScreenPointToRay(screenPoint), camera->farClipPlane,
                                       camera->cullingMask & events.eventMask)) {
    SceneObject& object = *hit.collider->object;
    // What is skipped here doesn't block: the touch goes through a locked button or a clipped row
    // to whatever lies behind it.
    if (IsLocked(object) || IsClipped(object, hit.point) || (object.Get<HeardOnly>() && !IsHeard(object))) continue;
    auto order = DrawOrder(object);
    if (top && order <= highest) continue;
    top = &object;
    highest = order;
  }
  return top;
}

// --- delivery: to the components of an object, then to the handlers that hang on it ---

template <class Call>
void Tell(Handle<SceneObject> object, Call call) {
  if (!object) return;
  // Whether a component is enabled is asked right before its call, so one that an earlier listener
  // has switched off hears nothing.
  for (auto& component : object->GetAll<Component>())
    if (auto* listener = dynamic_cast<PointerEvents*>(component.Get()))
      if (component->Enabled()) Guard("pointer event", [&] { call(*listener); });
}

void TellPress(Handle<SceneObject> object, bool pressed) {
  Tell(object, [&](PointerEvents& listener) { listener.OnPress(pressed); });
  if (auto listener = object ? object->Get<EventListener>() : nullptr) listener->onPress(object, pressed);
}

constexpr double kDoubleClick = 0.35;  // s

void TellClick(Handle<SceneObject> object) {
  auto& all = All();
  EventCamera::SetSelectedObject(object);
  bool isDouble = all.clicked == object && Time::unscaledTime - all.clickTime < kDoubleClick;
  all.clicked = object;
  // Zero after a double click, so that a third one begins a new pair: clicks at 10.0, 10.2 and
  // 10.4 give single, double, single.
  all.clickTime = isDouble ? 0 : Time::unscaledTime;

  auto listener = object ? object->Get<EventListener>() : nullptr;
  // Worked out before anybody is told, since the click itself may remove the handlers or the
  // object. Listeners that only implement PointerEvents don't raise AfterClick, except a Toggle.
  const bool answers = (listener && !listener->onClick.IsEmpty()) || (object && object->Get<Toggle>());
  Tell(object, [](PointerEvents& listener) { listener.OnClick(); });
  if (listener) {
    listener->onClick(object);
    if (isDouble && listener) listener->onDoubleClick(object);
  }
  if (answers) AfterClick()();
}

// --- one touch through its life; All().current is the one at work ---

// A finger has no wheel: it drags a list by all in it that is only clicked, and by what lies behind.
void LetScroll(PointerTouch& touch) {
  auto list = ListAt(touch.position);
  if (!list) return;
  // A component that takes pointer events and is neither Button nor Toggle may want the drag for
  // itself, so the touch stays with it.
  for (auto& component : touch.dragged->GetAll<Component>())
    if (dynamic_cast<PointerEvents*>(component.Get()) && !component.As<Button>() && !component.As<Toggle>()) return;
  list->object->GetOrAdd<DragScroll>();
  touch.dragged = list->object;
}

void Begin(int32 id, Vector2 position) {
  All().beforePress();  // what it closes isn't in the way any more
  auto& touch = All().current;
  touch = {};
  touch.id = id;
  touch.position = position;
  touch.current = touch.dragged = EventCamera::Pick(position);
  // A second click leaves pressed empty: no press is told and End sends no click, but dragged is
  // set and dragging still works.
  if (!EventCamera::IsSecondClick(position)) touch.pressed = touch.current;
  touch.clickPending = true;
  // Fingers have ids from 0 up, mouse buttons negative ones.
  if (id >= 0) LetScroll(touch);
  if (All().selected != touch.pressed) EventCamera::SetSelectedObject(nullptr);
  TellPress(touch.pressed, true);
}

void Move(Vector2 position, float threshold) {
  auto& touch = All().current;
  touch.delta = position - touch.position;
  touch.position = position;
  if (touch.delta == Vector2()) return;
  touch.totalDelta += touch.delta;
  if (!touch.dragStarted) {
    // With a threshold of 10, two steps of 6 to the same side start the drag at 12, and the first
    // OnDrag gets the whole 12, so the object doesn't lag behind the pointer. Exactly 10 is still
    // a click.
    if (touch.totalDelta.Length() <= threshold) return;
    touch.dragStarted = true;
    touch.delta = touch.totalDelta;
    Tell(touch.dragged, [](PointerEvents& listener) { listener.OnDragStart(); });
  }
  Tell(touch.dragged, [&touch](PointerEvents& listener) {
    // One listener that makes use of the drag is enough to take the click away; the others are
    // told nevertheless.
    if (listener.OnDrag(touch.delta)) touch.clickPending = false;
  });
}

void End() {
  auto& touch = All().current;
  // Picked anew, because a click needs the release over the same object as the press.
  touch.current = EventCamera::Pick(touch.position);
  if (touch.dragStarted) Tell(touch.dragged, [](PointerEvents& listener) { listener.OnDragEnd(); });
  // After LetScroll the list is dragged while something in it is pressed. TellPress reaches only
  // the pressed object, so the list is told of the release here.
  if (auto list = touch.dragged ? touch.dragged->Get<DragScroll>() : nullptr) list->OnPress(false);
  TellPress(touch.pressed, false);
  if (!touch.clickPending) return;
  // Comes even if nothing was hit or the pointer has left the pressed object, but not after a drag
  // that was used or a canceled touch.
  All().beforeClick();
  if (!touch.pressed || touch.pressed != touch.current) return;
  // Noted before the click is told: the click may close the panel, and IsSecondClick has to know
  // which one was hit.
  All().lastClick = {Time::unscaledTime, touch.position, touch.pressed->GetAbove<Panel>()};
  TellClick(touch.pressed);
}

void Advance(const EventCamera& events, int32 id, Vector2 position, TouchPhase phase, float threshold) {
  auto& all = All();
  auto known = std::find_if(all.touches.begin(), all.touches.end(), [&](auto& touch) { return touch.id == id; });
  // An index, as emplace_back may move the touches. For a new touch it is the old size, which is
  // just where the new one lands.
  auto place = known - all.touches.begin();
  if (known == all.touches.end()) {
    // Only Began opens a touch; other phases of an unknown id are dropped. Without allowMultiTouch
    // a second one is ignored while the first lasts.
    if (phase != TouchPhase::Began || (!events.allowMultiTouch && !all.touches.empty())) return;
    all.touches.emplace_back();
    all.position = position;
    Begin(id, position);
  } else {
    all.current = *known;
    all.position = position;
    Move(position, threshold);
  }
  if (phase == TouchPhase::Ended || phase == TouchPhase::Canceled) {
    // Taken out before End, so listeners of the release and the click don't find it among the open
    // touches; End works on the copy in current.
    all.touches.erase(all.touches.begin() + place);
    if (phase == TouchPhase::Canceled) all.current.clickPending = false;
    End();
  } else {
    all.touches[static_cast<size_t>(place)] = all.current;
  }
}

// Fingers that have left while no camera was there, say during a film: what they held would stay pressed, and the next
// touch would be lost.
void EndMissedTouches() {
  // Goes over a copy, since the loop erases from the list and End calls listeners.
  for (const auto& touch : std::vector(All().touches)) {
    // A finger that has just begun under the same id is a new one, so the old touch is ended
    // first.
    const bool isThere = std::ranges::any_of(
        Input::Touches(), [&](auto& now) { return now.fingerId == touch.id && now.phase != TouchPhase::Began; });
    if (touch.id < 0 || isThere) continue;
    std::erase_if(All().touches, [&](auto& other) { return other.id == touch.id; });
    All().current = touch;
    All().current.clickPending = false;
    End();
  }
}

}  // namespace

void EventCamera::Advance() {
  // Before the look at the cameras, so that fingers are let go even while there is none.
  EndMissedTouches();
  if (All().cameras.empty()) return;
  // The settings of the first camera hold for the input as a whole, while Pick asks the others
  // too.
  const EventCamera& events = *All().cameras.front();
  if (events.useTouch && Input::TouchCount() > 0) {
    for (auto touch : Input::Touches())
      ::Advance(events, touch.fingerId, touch.position, touch.phase, events.touchDragThreshold);
  } else if (events.useMouse) {
    // Buttons 0, 1 and 2 get the ids -1, -2 and -3. A button that is up sends Canceled again and
    // again, which does nothing unless its touch is still open.
    for (int32 button = 0; button < 3; button++) {
      // A touch whose release was missed, say while the mouse was captured, would eat the next click.
      auto phase = Input::cursorLocked                 ? TouchPhase::Canceled
                   : Input::GetMouseButtonDown(button) ? TouchPhase::Began
                   : Input::GetMouseButtonUp(button)   ? TouchPhase::Ended
                   : Input::GetMouseButton(button)     ? TouchPhase::Moved
                                                       : TouchPhase::Canceled;
      ::Advance(events, -1 - button, Input::MousePosition(), phase, events.mouseDragThreshold);
    }
  }
}

Handle<SceneObject> EventCamera::Pick(Vector2 screenPoint) {
  // The first camera that hits something wins; draw orders are compared only within one camera.
  for (auto& camera : All().cameras)
    if (auto found = PickThrough(*camera, screenPoint)) return found;
  return nullptr;
}

Handle<Camera> EventCamera::Main() {
  for (auto& events : All().cameras)
    if (auto camera = events->Get<Camera>()) return camera;
  return nullptr;
}

const PointerTouch& EventCamera::CurrentTouch() { return All().current; }
Vector2 EventCamera::LastEventPosition() { return All().position; }
Handle<SceneObject> EventCamera::HoveredObject() { return Pick(Input::MousePosition()); }
Handle<SceneObject> EventCamera::SelectedObject() { return All().selected; }
void EventCamera::DropClicks() {
  // The touches stay open and still get their drags and their release.
  for (auto& touch : All().touches) touch.clickPending = false;
}
Event<>& EventCamera::BeforeClick() { return All().beforeClick; }
Event<>& EventCamera::BeforePress() { return All().beforePress; }
Event<>& AfterClick() { return All().afterClick; }

void EventCamera::SetSelectedObject(Handle<SceneObject> object) {
  // Stored before anybody is told, so a listener that asks for the selected object gets the new
  // one.
  auto before = std::exchange(All().selected, object);
  if (before == object) return;
  Tell(before, [](PointerEvents& listener) { listener.OnSelect(false); });
  Tell(object, [](PointerEvents& listener) { listener.OnSelect(true); });
}

// Whether a quick tap at nearly the same place meets another panel than the click before it, as
// when that click has opened or closed one. On the same panel it is false, and double clicks get
// through.
bool EventCamera::IsSecondClick(Vector2 place) {
  constexpr float kSamePlace = 40;  // pixels, as far as fingers hit it again
  auto& first = All().lastClick;
  if (Time::unscaledTime - first.time >= kDoubleClick) return false;
  if (Vector2::Distance(place, first.place) > kSamePlace) return false;
  auto below = Pick(place);
  return below && below->GetAbove<Panel>() != first.panel;
}

// Not a mere question: a press that isn't a second one is noted as the last. After a key at 5.0 on
// one panel, a key at 5.1 on another is a second press and isn't noted, so at 5.25 the other panel
// answers.
bool EventCamera::IsSecondPress(const SceneObject& meant) {
  constexpr double kUnseen = 0.25;  // s: who taps through what he knows goes on
  // A place no pointer click is expected at; it tells noted key presses from clicks and lies too
  // far off for IsSecondClick to match them.
  constexpr Vector2 kByKey = {-1000, -1000};
  const PointerClick now = {Time::unscaledTime, kByKey, meant.GetAbove<Panel>()};
  auto& last = All().lastClick;
  if (last.place == kByKey && now.time - last.time < kUnseen && now.panel != last.panel) return true;
  last = now;
  return false;
}
// With no panel noted, the next quick click on any panel counts as a second one, even on the panel
// that was clicked.
void EventCamera::ShowsOther() { All().lastClick.panel = nullptr; }

void EventCamera::CancelClick() { All().current.clickPending = false; }
void EventCamera::DragInstead(Handle<SceneObject> object) { All().current.dragged = object; }

bool EventCamera::Press(Handle<SceneObject> object, bool pressed) {
  if (!object || !IsTouchable(*object)) return false;
  TellPress(object, pressed);
  return true;
}

bool EventCamera::Click(Handle<SceneObject> object) {
  // The whole sequence of press, release and click, but without BeforePress and BeforeClick, and
  // nothing is noted in lastClick.
  if (!Press(object, true)) return false;
  TellPress(object, false);
  TellClick(object);
  return true;
}

// The camera that draws last is asked first.
void EventCamera::OnEnable() {
  auto depth = [](const EventCamera& events) {
    auto camera = events.Get<Camera>();
    return camera ? camera->depth : 0;
  };
  auto& cameras = All().cameras;
  // Behind cameras of equal depth: 3 goes between 5 and 1, and a second 5 after the first. The
  // depth is read only here, so a later change counts once the component is enabled again.
  auto place = std::find_if(cameras.begin(), cameras.end(), [&](auto& other) { return depth(*other) < depth(*this); });
  cameras.insert(place, this);
}
void EventCamera::OnDisable() { std::erase(All().cameras, Handle<EventCamera>(this)); }

void EventCamera::Fields(FieldList& f) {
  f("useMouse", useMouse, Optional)("useTouch", useTouch, Optional)("useKeyboard", useKeyboard, Optional);
  f("useController", useController, Optional)("allowMultiTouch", allowMultiTouch, Optional);
  f("eventMask", eventMask, Optional)("mouseDragThreshold", mouseDragThreshold, Optional);
  f("touchDragThreshold", touchDragThreshold, Optional);
}
