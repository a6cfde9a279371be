#pragma once
#include "fx/post/ShaderFilter.h"

// Blurs a picture away from a point.
class RadialBlur final : public ShaderFilter {
 public:
  RadialBlur() : ShaderFilter("RadialBlur") {}
  float blurStrength = 2.2f, blurWidth = 1;
  Vector3 center{0.5f, 0.5f, 0};  // in the picture

  void setTarget(Handle<SceneObject> target);  // around a thing in the scene
  void Fields(FieldList& f) override {
    f("blurStrength", blurStrength, Optional)("blurWidth", blurWidth, Optional)("center", center, Optional);
  }

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
};

// Blurs only what is bright, and lets it glow.
class RadiaBlurEffect final : public ShaderFilter {
 public:
  RadiaBlurEffect() : ShaderFilter("RadiaBlurEffect") {}
  float blurFactor = 1, Iteration = 30, LuminanceThreshold = 1, Rotate = 1, GlowFactor = 0, Distortion_Power = 0.01f;
  Vector2 blurCenter{0.5f, 0.5f};

  void OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) override;
  void Fields(FieldList& f) override;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
};
