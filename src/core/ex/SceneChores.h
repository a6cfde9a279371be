#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "lang/Action.h"

class Camera;
class Light;
class RenderTexture;
class Sprite;
class TextureWidget;
struct Scene;

// Chores on objects of the scene, and layout for a screen of any size.
namespace Ex {

// All components of a class: on the object, active or not, and on what is active below.
template <class T>
void SetChildrenComponentsEnable(Handle<SceneObject> object, bool enable) {
  for (auto component : object->GetAll<T>()) component->SetEnabled(enable);
  for (auto component : object->GetAllBelow<T>()) component->SetEnabled(enable);
}
template <class T>
void setComponentStatus(const std::vector<Handle<T>>& components, bool enable) {
  for (auto component : components) component->SetEnabled(enable);
}
void setLightStatus(const std::vector<Handle<Light>>& lights, bool enable);
void SetAllLightEnable(const Scene& scene, bool enable);  // but for those below inactive objects

// With everything below, but for a shadow of its own right under it.
void SetModelLayer(Handle<SceneObject> model, std::string_view layer);
// Hidden, yet active: nearly transparent.
void SetActiveWithArpha(Handle<Sprite> sprite, bool active);

// The camera draws into a new texture from the pool, which the callback gets.
void SetRenderTexture(Handle<Camera> camera, const Action<Handle<RenderTexture>>& callback, int32 width, int32 height);
// Shows the texture, or a new one of that size without one. True: it is new, and the caller must release it.
bool SetRenderTexture(Handle<TextureWidget> widget, Handle<RenderTexture> texture, int32 width, int32 height);
void ReleaseRenderTexture(Handle<RenderTexture> texture);

// Layouts are drawn for a screen of 800 x 480.
struct Margins {
  int32 left = 0, right = 0, top = 0, bottom = 0;
  friend bool operator==(Margins, Margins) = default;
};
Rect Scale(Rect rect, Vector2 by);
void Scale(Margins& target, Margins source, float factor);
Rect Fit(Rect rect);
void Fit(Margins& target, Margins source, bool byWidth);

}  // namespace Ex
