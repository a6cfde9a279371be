/*
 * Plays mouse and keys by writing to Input and letting the world run on frame by frame. A click on
 * a widget seeks a point where Pick finds it, waits while a click there would count as a second
 * one, then moves the mouse and presses the left button like any other key. Press and Type both
 * end in Strike, which holds the key for its frames and lets it go. Obstacle makes the same search
 * without pressing anything.
 */
#include "engine/ui/Hands.h"

#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/controls/Button.h"

Rect Hands::AreaOf(const Collider& body) {
  const Bounds bounds = body.WorldBounds();
  // There must be a camera by now; Reach makes sure of it before asking for the area.
  auto camera = EventCamera::Main();
  const Vector3 from = camera->WorldToScreenPoint(bounds.Min()), to = camera->WorldToScreenPoint(bounds.Max());
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

static Handle<Collider> BodyOf(const SceneObject& widget) {
  for (auto& collider : widget.GetAll<Collider>())
    if (collider->Enabled()) return collider;
  return nullptr;
}

// Where to click it: in its middle. What takes up most of the window can also be met beside the things that lie on it.
static std::vector<Vector2> PlacesOn(const Rect& area) {
  const auto width = static_cast<float>(Display::width), height = static_cast<float>(Display::height);
  std::vector<Vector2> places = {area.Center()};
  // The extra places are shares of the window, not of the area, and count only where the area
  // covers them.
  if (area.width > width / 2 && area.height > height / 2)
    for (auto [x, y] : {std::pair(0.03f, 0.5f), {0.97f, 0.5f}, {0.5f, 0.97f}, {0.2f, 0.02f}, {0.8f, 0.02f}})
      if (const Vector2 place(x * width, y * height); area.Contains(place)) places.push_back(place);
  return places;
}

// The place, or what is wrong with it.
static std::string Reach(Handle<SceneObject> widget, Vector2& place) {
  constexpr float kLeast = 8;  // pixels
  if (!widget) return "there is nothing to click";
  if (Input::cursorLocked) return "the mouse is captured";
  auto button = widget->Get<Button>();
  auto body = BodyOf(*widget);
  const std::string name = widget->Path();
  if (!widget->ActiveInHierarchy()) return name + " is hidden";
  // This and the test of the body come before AreaOf, which needs both.
  if (!EventCamera::Main()) return name + " isn't seen by any camera";
  if (!body || (button && !button->Enabled())) return name + " is switched off";
  const Rect area = Hands::AreaOf(*body);
  if (area.width < kLeast || area.height < kLeast) return name + " is too small to hit";
  if (!Display::SafeArea().Contains(area.Center())) return name + " is outside of the window";
  // On success, place holds the point that hit. Only the widget itself will do: a child that Pick
  // finds instead counts as cover.
  for (Vector2 there : PlacesOn(area))
    if (EventCamera::Pick(place = there) == widget) return "";
  auto top = EventCamera::Pick(area.Center());
  return name + (top ? " is covered by " + top->Path() : " has been scrolled away");
}

std::string Hands::Obstacle(Handle<SceneObject> widget) {
  Vector2 place;
  return Reach(widget, place);
}

// What a click has just brought there is seen before it is clicked itself.
static bool LooksFirst(Vector2 place) {
  if (!EventCamera::IsSecondClick(place)) return false;
  World::Advance(Hands::frame);
  return true;
}

void Hands::Click(Handle<SceneObject> widget) {
  Vector2 place;
  // Sought anew after each frame of waiting, as the widget may have moved or been covered
  // meanwhile.
  do
    if (auto why = Reach(widget, place); !why.empty()) Give(why);
  while (LooksFirst(place));
  Click(place);
}

void Hands::Click(Vector2 place) {
  if (Input::cursorLocked) Give("the mouse is captured");
  while (LooksFirst(place)) continue;
  Input::SetMousePosition(place);
  Press(Keys::MouseLeft);
}

// Whether the window tells of it (Window::ReadInput).
static bool IsTold(int32 key) {
  constexpr int32 kF1 = 282, kF12 = 293, kShift = 304, kCtrl = 306;
  return (key > 0 && key < 128) || key == Keys::PageUp || (key >= kF1 && key <= kF12) || key == kShift ||
         key == kCtrl || key == Keys::LeftAlt || (key >= Keys::MouseLeft && key < Keys::MouseLeft + 3) ||
         (key >= Keys::Gamepad && key < Keys::Gamepad + 11);
}

// A key that writes is heard twice, as a key and as its character.
static void Strike(int32 key, std::string_view text, float seconds) {
  Input::SetKey(key, true);
  Input::Type(text);
  // At least one frame, even for 0 seconds, or the key would never be seen down. With frames of
  // 0.02, 0.05 seconds take three.
  do World::Advance(Hands::frame);
  while ((seconds -= Hands::frame) > 0);
  Input::SetKey(key, false);
  // One frame with the key up, so that striking it again is a new press.
  World::Advance(Hands::frame);
}

void Hands::Press(int32 key, float seconds) {
  if (!IsTold(key)) Give("the window doesn't tell of key " + std::to_string(key));
  const char letter = static_cast<char>(key);
  // The code of a key that writes is also its character, so that one byte serves as the text.
  const bool writes = key == Keys::Backspace || (key >= Keys::Space && key < 127);
  Strike(key, writes ? std::string_view(&letter, 1) : "", seconds);
}

void Hands::Type(std::string_view text) {
  while (!text.empty()) {
    size_t length = 1;  // of the character, in bytes
    while (length < text.size() && (text[length] & 0xC0) == 0x80) length++;
    const auto letter = static_cast<unsigned char>(text[0]);
    // A capital strikes the key of its small letter, without Shift: A gives key 97 and the text A.
    // A character of several bytes comes as text only, with key 0, which Press would refuse.
    Strike(length == 1 ? std::tolower(letter) : 0, text.substr(0, length), 0);
    text.remove_prefix(length);
  }
}
