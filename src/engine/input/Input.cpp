/*
 * Gathers input between frames and shows it to the game one frame at a time. The setters, EndTouch
 * and Type only queue a Change through Tell; Advance clears the marks of the last frame and
 * applies the queue in order, holding back what has to wait. The getters read the state that the
 * last Advance left, so nothing told since then is visible. Everything lies in the one Hands that
 * Now returns.
 */
#include "engine/input/Input.h"

#include <functional>

#include "lang/Map.h"
#include "lang/Statics.h"

namespace {

struct Key {
  // isHeld lasts until the key is let go; the other two hold for one frame, until Advance clears
  // them.
  bool isHeld = false, wentDown = false, wentUp = false;
};

struct Hands;

// Says false while it has to wait, so that a quick tap is seen at both ends.
struct Change {
  enum Kind { Key, Finger, Text, Other } kind;
  int32 number;
  std::function<bool(Hands&)> apply;
  // Changes of the same key or finger must keep their order; Advance uses this to hold a later one
  // behind an earlier one that waits.
  bool IsOfSame(const Change& other) const { return kind == other.kind && number == other.number; }

  // Text is for the field that was chosen when it was typed. So it never comes in one frame with what may end a text or
  // choose another field: 1 and -1.
  int32 Side() const {
    const bool isButton = number >= Keys::MouseLeft && number < Keys::Gamepad;
    if (kind == Key) return isButton || number == Keys::Return || number == Keys::Tab ? -1 : 0;
    return kind == Text ? 1 : kind == Finger ? -1 : 0;
  }
};

struct Hands {
  std::unordered_map<int32, Key> keys;
  std::vector<Touch> touches;
  Map<std::string, float> axes;
  Vector2 mouse;
  std::string typed;

  std::vector<Change> changes, waiting;  // told since the last frame

  Touch* Find(int32 finger) {
    for (auto& touch : touches)
      if (touch.fingerId == finger) return &touch;
    return nullptr;
  }
};

Hands& Now() { return Global<Hands>(); }

Key KeyOf(int32 key) {
  auto& keys = Now().keys;
  auto found = keys.find(key);
  // Asking for a key never told of gives one at rest and adds no entry.
  return found == keys.end() ? Key() : found->second;
}

// The first finger works as a left mouse button.
Key ButtonOf(int32 button) {
  auto& touches = Now().touches;
  // While there are touches, button 0 comes from the first of them alone; other buttons still come
  // from the keys.
  if (button != 0 || touches.empty()) return KeyOf(Keys::MouseLeft + button);
  return {!touches[0].IsOver(), touches[0].phase == TouchPhase::Began, touches[0].IsOver()};
}

void Tell(Change::Kind kind, int32 number, std::function<bool(Hands&)> apply) {
  Now().changes.push_back({kind, number, std::move(apply)});
}

}  // namespace

bool Input::GetKey(int32 key) { return KeyOf(key).isHeld; }
bool Input::GetKeyDown(int32 key) { return KeyOf(key).wentDown; }
bool Input::GetKeyUp(int32 key) { return KeyOf(key).wentUp; }
bool Input::AnyKeyDown() {
  const auto& keys = Now().keys;
  return std::any_of(keys.begin(), keys.end(), [](auto& key) { return key.second.wentDown; });
}
bool Input::GetMouseButton(int32 button) { return ButtonOf(button).isHeld; }
bool Input::GetMouseButtonDown(int32 button) { return ButtonOf(button).wentDown; }
bool Input::GetMouseButtonUp(int32 button) { return ButtonOf(button).wentUp; }
Vector2 Input::MousePosition() { return Now().mouse; }
float Input::GetAxis(std::string_view name) {
  for (auto& [axis, value] : Now().axes)
    if (axis == name) return value;
  return 0;
}
const std::vector<Touch>& Input::Touches() { return Now().touches; }
const std::string& Input::TypedText() { return Now().typed; }

void Input::SetKey(int32 key, bool held) {
  Tell(Change::Key, key, [=](Hands& hands) {
    Key& state = hands.keys[key];
    // Repeats of the present state count as done and don't mark the key as pressed again.
    if (state.isHeld == held) return true;
    // One turn for each key and frame: if down and up are told together, down shows in this frame
    // and up in the next.
    if (state.wentDown || state.wentUp) return false;
    state = {held, held, !held};
    return true;
  });
}

void Input::SetMousePosition(Vector2 pixels) {
  Tell(Change::Other, 0, [=](Hands& hands) {
    hands.mouse = pixels;
    return true;
  });
}

void Input::SetAxis(std::string_view name, float value) {
  Tell(Change::Other, 0, [=, name = std::string(name)](Hands& hands) {
    hands.axes[name] = value;
    return true;
  });
}

void Input::SetTouch(int32 fingerId, Vector2 pixels) {
  Tell(Change::Finger, fingerId, [=](Hands& hands) {
    Touch* touch = hands.Find(fingerId);
    if (!touch) {
      hands.touches.push_back({fingerId, TouchPhase::Began, pixels, {}});
      return true;
    }
    // A new touch shows Began for a whole frame before it moves. One that is over has to be
    // removed by the next Advance first; then the same finger begins anew.
    if (touch->phase == TouchPhase::Began || touch->IsOver()) return false;
    touch->phase = TouchPhase::Moved;
    // Moves within one frame add up: from 10 to 13 and then to 18 gives a delta of 8.
    touch->deltaPosition += pixels - touch->position;
    touch->position = pixels;
    return true;
  });
}

void Input::EndTouch(int32 fingerId, bool canceled) {
  Tell(Change::Finger, fingerId, [=](Hands& hands) {
    Touch* touch = hands.Find(fingerId);
    if (!touch) return true;
    // Even the shortest touch is thus seen beginning in one frame and ending in a later one.
    if (touch->phase == TouchPhase::Began) return false;
    touch->phase = canceled ? TouchPhase::Canceled : TouchPhase::Ended;
    return true;
  });
}

void Input::Type(std::string_view text) {
  if (text.empty()) return;
  Tell(Change::Text, 0, [text = std::string(text)](Hands& hands) {
    hands.typed += text;
    return true;
  });
}

void Input::Advance() {
  Hands& hands = Now();
  hands.typed.clear();
  for (auto& [number, key] : hands.keys) key.wentDown = key.wentUp = false;
  // Ended touches have been visible for one frame by now. They must go before the queue is
  // applied, or a finger set down again would have to wait longer.
  std::erase_if(hands.touches, [](const Touch& touch) { return touch.IsOver(); });
  for (auto& touch : hands.touches) {
    touch.phase = TouchPhase::Stationary;
    touch.deltaPosition = {};
  }
  // The side of the changes applied so far in this frame; 0 while they had none.
  int32 side = 0;
  for (auto& change : hands.changes) {
    // A product below 0 means one is text and the other may end it or choose another field.
    auto isInWay = [&](const Change& earlier) {
      return earlier.IsOfSame(change) || earlier.Side() * change.Side() < 0;
    };
    // apply must be tested last, since it already alters the state. Told "a", Return, "b", the
    // first frame takes "a"; Return waits, and "b" waits behind it. The second frame takes Return,
    // the third "b".
    if (side * change.Side() < 0 || std::ranges::any_of(hands.waiting, isInWay) || !change.apply(hands))
      hands.waiting.push_back(std::move(change));
    else if (change.Side())
      side = change.Side();
  }
  hands.changes.clear();
  // What waited now heads the queue, and Tell appends newer changes behind it, so the order is
  // kept.
  std::swap(hands.changes, hands.waiting);
  // While there are touches, the first one overrides any mouse position told in this frame.
  if (!hands.touches.empty()) hands.mouse = hands.touches[0].position;
}
