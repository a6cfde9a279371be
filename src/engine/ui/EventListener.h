#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

// What pointers do to an object, told to those components on it that want to know.
class PointerEvents {
 public:
  virtual ~PointerEvents() = default;
  virtual void OnClick() {}
  virtual void OnPress(bool /*pressed*/) {}
  virtual void OnDragStart() {}
  // Screen pixels since the last call. Says whether that has moved anything: then the release is no click.
  virtual bool OnDrag(Vector2 /*delta*/) { return false; }
  virtual void OnDragEnd() {}
  virtual void OnSelect(bool /*selected*/) {}
};

// Handlers that others hang on an object. They can be run without any pointer: onClick(object).
class EventListener final : public Component {
 public:
  Event<Handle<SceneObject>> onClick, onDoubleClick;
  Event<Handle<SceneObject>, bool> onPress;

  static Handle<EventListener> Of(Handle<SceneObject> object);  // added when it is missing
};
