/*
 * Puts handlers on an object's EventListener and text into labels. The overloads for a component
 * look up its object, and each binding ends in the Bind template, where an absent object is turned
 * away. ExecuteClickEvents runs the same onClick event from code.
 */
#include "core/ExUIEvent.h"

#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"

namespace ExUIEvent {

// `event` points to the member of EventListener to be set, so one body serves clicks, double
// clicks and presses. A handler whose arguments differ from the event's doesn't compile.
template <class... Args>
static bool Bind(Handle<SceneObject> object, Event<Args...> EventListener::*event, Action<Args...> handler) {
  if (!object) return false;
  ((*EventListener::Of(object)).*event).Set(std::move(handler));
  return true;
}

static Handle<SceneObject> ObjectOf(Handle<Component> component) { return component ? component->object : nullptr; }

bool BindClick(Handle<SceneObject> object, Action<Handle<SceneObject>> handler) {
  return Bind(object, &EventListener::onClick, std::move(handler));
}
bool BindClick(Handle<Component> component, Action<Handle<SceneObject>> handler) {
  return BindClick(ObjectOf(component), std::move(handler));
}
bool BindDoubleClick(Handle<SceneObject> object, Action<Handle<SceneObject>> handler) {
  return Bind(object, &EventListener::onDoubleClick, std::move(handler));
}
bool BindPress(Handle<SceneObject> object, Action<Handle<SceneObject>, bool> handler) {
  return Bind(object, &EventListener::onPress, std::move(handler));
}
bool BindPress(Handle<Component> component, Action<Handle<SceneObject>, bool> handler) {
  return BindPress(ObjectOf(component), std::move(handler));
}

void ExecuteClickEvents(Handle<SceneObject> object) {
  if (!object) return;
  // The object itself is passed as the one clicked; without a listener nothing happens.
  if (auto listener = object->Get<EventListener>()) listener->onClick(object);
}

bool HaveBindClick(Handle<SceneObject> object) {
  auto listener = object->Get<EventListener>();
  return listener && !listener->onClick.IsEmpty();
}

void SetTxt(Handle<Label> label, const std::string& text) {
  if (label) label->SetText(text);
}
// Numbers become text and go through the first overload, which tests the label.
void SetTxt(Handle<Label> label, int32 number) { SetTxt(label, std::to_string(number)); }
void SetTxt(Handle<Label> label, float number) { SetTxt(label, ToText(number)); }

}  // namespace ExUIEvent
