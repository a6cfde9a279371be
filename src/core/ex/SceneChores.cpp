/*
 * Switches lights, layers and sprites, hands out pooled render textures and scales layouts to the
 * screen. Textures come from NewTexture and go back through ReleaseRenderTexture. The Fit
 * functions multiply by the screen's ratio to the layout size and leave the rest to Scale.
 */
#include "core/ex/SceneChores.h"

#include "core/TransformExtension.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/scene/Device.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"

namespace Ex {

void setLightStatus(const std::vector<Handle<Light>>& lights, bool enable) { setComponentStatus(lights, enable); }

void SetAllLightEnable(const Scene& scene, bool enable) {
  for (auto root : scene.Roots()) SetChildrenComponentsEnable<Light>(root, enable);
}

void SetModelLayer(Handle<SceneObject> model, std::string_view layer) {
  const int32 number = Layers::Find(layer), shadow = Layers::Find("shadow_active_object");
  model->layer = number;
  for (SceneObject* child : model->Children())
    if (child->layer != shadow) TransformExtension::ChangeLayer(child, number, true);
}

void SetActiveWithArpha(Handle<Sprite> sprite, bool active) {
  if (sprite) sprite->color.a = active ? 1 : 0.01f;
}

static Handle<RenderTexture> NewTexture(int32 width, int32 height) {
  constexpr int32 kDepthBits = 16;
  return RenderTexture::GetTemporary(width, height, kDepthBits);
}

void SetRenderTexture(Handle<Camera> camera, const Action<Handle<RenderTexture>>& callback, int32 width, int32 height) {
  camera->targetTexture = NewTexture(width, height);
  // Nothing here returns the texture to the pool, so the callback is the place to keep it for a
  // later release.
  callback(camera->targetTexture);
}

bool SetRenderTexture(Handle<TextureWidget> widget, Handle<RenderTexture> texture, int32 width, int32 height) {
  widget->mainTexture = texture ? texture : NewTexture(width, height);
  // The answer depends on the argument alone: a texture that was passed in stays the caller's
  // business.
  return !texture;
}

void ReleaseRenderTexture(Handle<RenderTexture> texture) { RenderTexture::ReleaseTemporary(texture); }

// --- layout ---

static Vector2 ScreenScale() {
  // The casts come before the division to keep fractions: 1600 x 720 gives 2 and 1.5.
  return {static_cast<float>(Display::width) / 800, static_cast<float>(Display::height) / 480};
}

Rect Scale(Rect rect, Vector2 by) { return {rect.x * by.x, rect.y * by.y, rect.width * by.x, rect.height * by.y}; }

void Scale(Margins& target, Margins source, float factor) {
  auto scaled = [&](int32 margin) { return ToInt(static_cast<float>(margin) * factor); };
  target = {scaled(source.left), scaled(source.right), scaled(source.top), scaled(source.bottom)};
}

// Each axis has its own factor, so shapes may stretch: at 1600 x 720 a square of 100 becomes 200 x
// 150.
Rect Fit(Rect rect) { return Scale(rect, ScreenScale()); }

void Fit(Margins& target, Margins source, bool byWidth) {
  // One factor serves all four margins, which keeps their proportions. At 1600 x 720 a margin of
  // 10 becomes 20 by width or 15 by height.
  Scale(target, source, byWidth ? ScreenScale().x : ScreenScale().y);
}

}  // namespace Ex
