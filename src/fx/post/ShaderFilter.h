#pragma once
#include <string>

#include "engine/render/Camera.h"
#include "engine/render/Material.h"

// Draws its camera's picture anew through a shader. Each frame it says what the shader is to know.
class ShaderFilter : public CameraFilter {
 public:
  void OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) override;
  void OnDisable() override;
  Handle<Material> material() const { return material_; }  // absent before the first frame

 protected:
  explicit ShaderFilter(std::string shader) : shader_(std::move(shader)) {}
  virtual void SetValues(Material& material, const RenderTexture& source) = 0;

 private:
  const std::string shader_;
  Handle<Material> material_;
};

// Comes and goes along a curve, in real time, and then removes itself.
class TimedFilter : public ShaderFilter {
 public:
  float Duration = 1;  // s
  AnimationCurve Curve;

  void OnEnable() override { timer_ = 0; }
  void OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) override;

 protected:
  using ShaderFilter::ShaderFilter;
  float Strength(float most) const;  // of the present moment

 private:
  float timer_ = 0;  // share of its time
};
