#pragma once
#include <string>

#include "engine/scene/SceneObject.h"
#include "lang/Action.h"

class Label;

// What happens when a widget is touched. Each object has one handler of a kind: a new one takes the place of the old.
namespace ExUIEvent {

// False without an object.
bool BindClick(Handle<SceneObject> object, Action<Handle<SceneObject>> handler);
bool BindClick(Handle<Component> component, Action<Handle<SceneObject>> handler);
bool BindDoubleClick(Handle<SceneObject> object, Action<Handle<SceneObject>> handler);
bool BindPress(Handle<SceneObject> object, Action<Handle<SceneObject>, bool> handler);
bool BindPress(Handle<Component> component, Action<Handle<SceneObject>, bool> handler);

void ExecuteClickEvents(Handle<SceneObject> object);
bool HaveBindClick(Handle<SceneObject> object);

void SetTxt(Handle<Label> label, const std::string& text);  // an absent label is ignored
void SetTxt(Handle<Label> label, int32 number);
void SetTxt(Handle<Label> label, float number);

}  // namespace ExUIEvent

using namespace ExUIEvent;  // every screen binds its widgets
