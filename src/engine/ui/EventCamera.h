#pragma once
#include <vector>

#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

class Camera;

// One finger or mouse button, from its press to its release.
struct PointerTouch {
  int32 id = 0;                                   // finger; -1 left, -2 right, -3 middle mouse button
  Vector2 position, delta, totalDelta;            // screen pixels
  Handle<SceneObject> current, pressed, dragged;  // under it now; where it went down; what it drags
  bool clickPending = false;                      // a release over the pressed object will click it
  bool isPressed = false;
  bool dragStarted = false;
};

// Turns touches and the mouse into events of widgets. It sits beside the camera that draws them; picks what is drawn on
// top; what has no collider can't be touched.
class EventCamera final : public Component {
 public:
  bool useMouse = true, useTouch = true, useKeyboard = true, useController = true;
  bool allowMultiTouch = true;                            // off: while a finger is down others do nothing
  int32 eventMask = -1;                                   // layers that it picks from
  float mouseDragThreshold = 4, touchDragThreshold = 40;  // pixels until a press becomes a drag

  Handle<Camera> GetCamera() const;

  // The camera that draws the widgets; absent while there is none.
  static Handle<Camera> Main();
  static Handle<Camera> Current() { return Main(); }

  static const PointerTouch& CurrentTouch();    // whose events are being delivered, or were last
  static Handle<SceneObject> HoveredObject();   // under the pointer
  static Handle<SceneObject> SelectedObject();  // clicked last
  static void SetSelectedObject(Handle<SceneObject> object);
  static Vector2 LastEventPosition();
  // The topmost object with a collider under a point of the screen.
  static Handle<SceneObject> Pick(Vector2 screenPoint);
  static bool IsOverUI(Vector2 screenPoint) { return static_cast<bool>(Pick(screenPoint)); }

  // Everywhere on the screen, just before the object under the pointer hears of it.
  static Event<>& BeforeClick();
  static Event<>& BeforePress();

  // As a finger does it: press, release, click. For code that plays by itself.
  static void Click(Handle<SceneObject> object);
  static void Press(Handle<SceneObject> object, bool pressed);

  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

  static void Advance();  // once a frame, before Update
};
