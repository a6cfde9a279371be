/*
 * Offers buttons that switch the cameras between normal drawing and two views for judging
 * rendering cost. A click goes from Update to Apply, which sets or clears a replacement shader on
 * the main camera and on that of the widgets.
 */
#include "tools/KyvDrawCallTools.h"

#include "app/AppGlobal.h"
#include "engine/render/Camera.h"
#include "engine/render/SceneEffects.h"
#include "engine/render/Shader.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/EventCamera.h"
#include "tools/DebugGui.h"

void KyvDrawCallTools::Fields(FieldList& f) {
  f("mipmapShader", mipmapShader, Optional)("overdrawShader", overdrawShader, Optional);
}

void KyvDrawCallTools::Awake() { Scenes::KeepAcrossLoads(object); }

void KyvDrawCallTools::Update() {
  if (!showButton) return;
  using enum SceneViewRenderType;
  // A column at the right edge: the three buttons stand at y 200, 248 and 296.
  Rect place{static_cast<float>(Display::width) - 150, 200, 150, 44};
  for (auto [name, type] : {std::pair("Normal", Normal), {"Mipmap", Mipmap}, {"Overdraw", Overdraw}}) {
    if (DebugGui::Button(place, name)) Apply(type);
    place.y += place.height + 4;
  }
}

static void Replace(Handle<SceneObject> camera, Handle<Shader> shader) {
  if (!camera) return;
  auto replacement = camera->GetOrAdd<ShaderReplacement>();
  replacement->shader = shader;
  // Without a shader the tag is emptied too, which is how Normal undoes the other views.
  replacement->tag = shader ? "RenderType" : "";
}

void KyvDrawCallTools::Apply(SceneViewRenderType type) {
  using enum SceneViewRenderType;
  // The texture is made at the first use of Mipmap and kept for later ones.
  if (type == Mipmap && !mipColors_) {
    mipColors_ = new Texture2D(32, 32);  // too fine: blue; textures have no coarser levels here
    for (int32 i = 0; i < 32 * 32; i++) mipColors_->SetPixel(i % 32, i / 32, {0, 0, 1, 0.8f});
    ShaderGlobals::Values().SetTexture("_SceneViewMipcolorsTexture", mipColors_);
  }
  Replace(AppGlobal::MainCamera(), type == Mipmap ? mipmapShader : type == Overdraw ? overdrawShader : nullptr);
  // The widgets take part in Overdraw only; Mipmap sets them back to normal.
  if (auto widgets = EventCamera::Main()) Replace(widgets->object, type == Overdraw ? overdrawShader : nullptr);
}
