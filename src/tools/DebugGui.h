#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Singletons.h"
#include "engine/scene/Maths.h"

class InputField;
class Label;
class Widget;

// Windows and buttons for testers. They are told anew in each Update; what isn't told again vanishes. Places are in
// pixels from the top left. Nothing is there before the top of all widgets is.
class DebugGui final : public BehaviorSingleton<DebugGui> {
 public:
  // Anywhere on the screen. A button says whether it has been clicked since the last frame.
  static bool Button(Rect place, const std::string& text);
  static void Box(Rect place, const std::string& text);
  static void TextField(Rect place, std::string& value, Color color = Color::white);
  static void Toggle(Rect place, const std::string& text, bool& value);

  // A window, which can be dragged by its title. What follows until End stands in its rows.
  static void Begin(int32 id, const std::string& title, Rect& place);
  static void Row(Color color = Color::green);
  static void Column(float x);  // the rows that follow stand beside those before
  static void Text(const std::string& text);
  static bool Button(const std::string& text, bool works = true);  // grey and dead if it doesn't
  static void TextField(std::string& value, bool works = true);
  static void Toggle(const std::string& text, bool& value);
  static void End();

  void LateUpdate() override;
  void OnDestroy() override;

  // For tests: what a player would touch.
  static Handle<SceneObject> Find(std::string_view caption);

 private:
  struct Control {
    Handle<SceneObject> object;
    Handle<Widget> back;
    Handle<Label> label;
    Handle<InputField> input;  // of a text field
    bool clicked = false;
    Vector2 dragged;
  };
  struct Window {
    std::vector<std::unique_ptr<Control>> controls;  // in the order in which they are told
    size_t told = 0;                                 // in this frame
  };
  friend class DebugWindowTitle;

  Control* Next(bool isInput, const std::string& text, Rect place, Color color);
  Rect InRow(float width);
  static float WidthOf(const std::string& text);
  static bool Clicked(Control* control);

  Handle<SceneObject> top_;
  Map<int32, Window> windows_;  // 0: what stands by itself
  int32 window_ = 0;
  Rect place_;  // of the open window; its height grows with the rows
  Vector2 next_;
  float column_ = 0;  // from the window's left
  Color color_ = Color::white;
};
