#pragma once
#include <string>
#include <vector>

#include "core/TransformExtension.h"
#include "engine/scene/SceneObject.h"

// What every screen says all the time.

// Absent things are ignored.
void Show(Handle<SceneObject> object, bool on);
void Show(Handle<Component> component, bool on);  // its object

// The k-th alone; with -1 none.
template <class T>
void ShowOnly(const std::vector<Handle<T>>& list, int32 k) {
  for (size_t i = 0; i < list.size(); i++) Show(list[i], static_cast<int32>(i) == k);
}

void SetAlpha(Handle<SceneObject> object, float a);  // of its widgets, or of its panel if it has one
void SetAlpha(Handle<Component> component, float a);

// A copy below the parent, in its layer, in its middle and switched on.
Handle<SceneObject> AddChild(Handle<SceneObject> parent, Handle<SceneObject> copyFrom);
template <class T>
Handle<T> AddChild(Handle<SceneObject> parent, Handle<T> copyFrom) requires(std::is_base_of_v<Component, T>) {
  return AddChild(parent, copyFrom->object)->template Get<T>();
}

// The same out of a template of content: "arts/effect/$2d_prefeb/$Common/Func_Unlock_eff.prefab". Nothing comes when
// the parent is gone by then or there is no such template.
void AttachAsset(const std::string& path, Handle<SceneObject> parent, Action<Handle<SceneObject>> then = nullptr);

// Puts a widget where the scene's camera sees a point of the world. False, and nothing moves, when it lies behind.
bool FollowOnScreen(Handle<SceneObject> widget, Vector3 worldPoint);

void Click();  // the sound of a button

// A short message that floats up, out of the language table.
void Tip(const std::string& key, const std::vector<std::string>& args = {});
