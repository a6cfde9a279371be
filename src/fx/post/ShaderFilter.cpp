/*
 * Makes a filter's material at its first drawn picture, lets the subclass fill it and draws
 * through it; a timed filter moves its clock on before that.
 */
#include "fx/post/ShaderFilter.h"

#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void ShaderFilter::OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) {
  if (!material_) {
    material_ = new Material(Shader::Find(shader_));
    material_->name = shader_;
  }
  if (source) SetValues(*material_, *source);
  Graphics::Blit(source, destination, material_);
}

void ShaderFilter::OnDisable() {
  if (material_) DestroyNow(material_);
}

void TimedFilter::OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) {
  // Without a Duration the step of 2 passes the end at once, so the filter goes with its first
  // picture.
  timer_ += Duration > 0 ? Time::unscaledDeltaTime / Duration : 2;
  if (timer_ > 1) Destroy(this);
  ShaderFilter::OnRenderImage(source, destination);
}
// Capped only from above: a curve at 1.5 with most at 1 gives 1.
float TimedFilter::Strength(float most) const { return std::min(Curve.Evaluate(timer_) * most, 1.0f); }
