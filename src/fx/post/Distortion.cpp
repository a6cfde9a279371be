/*
 * Adds a second camera below its own that draws just the "Distortion" layer into a mask of half
 * the display's size. SetValues gives that mask and a noise picture to the material. Init puts the
 * component on the main camera, and only if Enable was set before.
 */
#include "fx/post/Distortion.h"

#include "app/AppGlobal.h"
#include "content/ResourceManager.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

static constexpr const char* kMaskCamera = "DistortiaonCamera";

void Distortion::Init() {
  if (!Enable) return;
  if (auto camera = AppGlobal::MCamera())
    camera->Add<Distortion>();
  else
    Console::Error("There is no main camera whose picture could be distorted");
}

void Distortion::OnEnable() {
  auto camera = Get<Camera>();
  if (!camera) return;
  // OnEnable creates a mask camera each time, so the one from an earlier run has to go first. The
  // mask texture is kept and used again.
  if (auto old = object->Find(kMaskCamera)) DestroyNow(old);
  if (!mask_) mask_ = new RenderTexture(Display::width >> 1, Display::height >> 1, 0, RenderTexture::Byte);
  const int32 layer = Layers::Mask(Layers::Find("Distortion"));
  maskCamera_ = SceneObject::Create(kMaskCamera, object)->Add<Camera>();
  maskCamera_->farClipPlane = camera->farClipPlane;
  maskCamera_->nearClipPlane = camera->nearClipPlane;
  maskCamera_->fieldOfView = camera->fieldOfView;
  maskCamera_->backgroundColor = Color::black;
  maskCamera_->clearFlags = Camera::ClearFlags::Color;
  maskCamera_->cullingMask = layer;
  maskCamera_->depth = -999;
  maskCamera_->targetTexture = mask_;
  // The layer leaves the camera's own picture, so its things are drawn into the mask and not seen
  // as themselves.
  camera->cullingMask &= ~layer;
  ResourceManager::Instance()->LoadResourceFromPreload(
      "arts/Prefab_Preload/$ScreenEffect/Noise_Distortion.png",
      ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> asset) { noise_ = asset.As<Texture2D>(); }),
      nullptr, AssetKind::Texture);
}

void Distortion::SetValues(Material& material, const RenderTexture&) {
  // The noise arrives through a callback and may not be there yet; until then the shader gets an
  // intensity of 0.
  material.SetFloat("_intensity", noise_ ? intensity : 0);
  material.SetTexture("_maskTex", mask_);
  material.SetTexture("_noiseTex", noise_);
}

void Distortion::OnDestroy() {
  if (maskCamera_) Destroy(maskCamera_->object);
  if (mask_) DestroyNow(mask_);
}
