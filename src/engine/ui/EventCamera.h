#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

class Camera;

// One finger or mouse button, from its press to its release.
struct PointerTouch {
  int32 id = 0;                         // of the finger; -1 left, -2 right, -3 middle mouse button
  Vector2 position, delta, totalDelta;  // screen pixels
  Handle<SceneObject> current;          // under it now
  Handle<SceneObject> pressed;          // under it when it went down
  Handle<SceneObject> dragged;
  bool clickPending = false;  // a release over the pressed object will click it
  bool dragStarted = false;
};

// Turns touches and the mouse into events of widgets. It sits beside the camera that draws them. Only what has a
// collider can be touched, and of several things in one place that which is drawn last.
class EventCamera final : public Component {
 public:
  bool useMouse = true, useTouch = true, useKeyboard = true, useController = true;
  bool allowMultiTouch = true;                            // off: while one finger is down, others do nothing
  int32 eventMask = -1;                                   // layers that it looks at
  float mouseDragThreshold = 8, touchDragThreshold = 40;  // pixels until a press becomes a drag

  // The camera that draws the widgets: the first that is switched on.
  static Handle<Camera> Main();
  static Handle<Camera> Current() { return Main(); }

  static const PointerTouch& CurrentTouch();    // whose events are being delivered, or were last
  static Vector2 LastEventPosition();           // screen pixels
  static Handle<SceneObject> HoveredObject();   // under the pointer
  static Handle<SceneObject> SelectedObject();  // the last one clicked
  static void SetSelectedObject(Handle<SceneObject> object);
  static Handle<SceneObject> Pick(Vector2 screenPoint);  // what a finger there would touch

  // Wherever the screen is touched, before the object there hears of it.
  static Event<>& BeforeClick();
  static Event<>& BeforePress();

  // For objects that answer to a touch.
  static void DropClicks();                             // what is pressed now is let go without one
  static void CancelClick();                            // it has become something else
  static void DragInstead(Handle<SceneObject> object);  // this one goes along from here on

  // Whoever clicks twice means what the first click has hit. What that has opened or uncovered there hears no second
  // one, until he has had the time to see it.
  static bool IsSecondClick(Vector2 place);
  static bool IsSecondPress(const SceneObject& meant);  // the same by a key; if not, this one is the first
  static void ShowsOther();                             // what was clicked, from now on: like the next question

  // As if a finger did it. False when the object can't be touched: hidden, locked or without a collider.
  static bool Click(Handle<SceneObject> object);
  static bool Press(Handle<SceneObject> object, bool pressed);

  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

  static void Advance();  // once a frame, before Update
};
