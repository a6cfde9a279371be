#pragma once
#include "fx/post/ShaderFilter.h"

// Shifts the picture where effects of its own layer are, as hot air does.
class Distortion final : public ShaderFilter {
 public:
  Distortion() : ShaderFilter("DistortionEffect") {}
  static inline bool Enable = false;
  static void Init();  // for the main camera of the present scene
  float intensity = 1;

  void OnEnable() override;
  void OnDestroy() override;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
  Handle<Camera> maskCamera_;  // sees only that layer
  Handle<RenderTexture> mask_;
  Handle<Texture> noise_;
};
