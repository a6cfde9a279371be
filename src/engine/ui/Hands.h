#pragma once
#include <string>

#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"

class Collider;

// What a player does at the window, for roads and tests: mouse, keyboard and a gamepad's buttons. Each step takes its
// frames, and gives up with the reason where a player would be stuck.
struct Hands {
  static inline float frame = 0.02f;  // s

  static void Click(Handle<SceneObject> widget);
  static void Click(Vector2 place);                 // pixels from the lower left
  static void Press(int32 key, float seconds = 0);  // held so long; also a button of a captured mouse
  static void Type(std::string_view text);

  static Rect AreaOf(const Collider& body);  // on the display, pixels from the lower left

  // Why the mouse can't click it; empty: it can.
  static std::string Obstacle(Handle<SceneObject> widget);

  template <class Widget>
  static void Click(Handle<Widget> widget) {
    Click(ObjectOf(widget));
  }
  template <class Widget>
  static std::string Obstacle(Handle<Widget> widget) {
    return Obstacle(ObjectOf(widget));
  }

 private:
  template <class Widget>
  static Handle<SceneObject> ObjectOf(Handle<Widget> widget) {
    return widget ? widget->object : Handle<SceneObject>();
  }
};
