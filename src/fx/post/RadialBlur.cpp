/*
 * Two blurs pass their numbers to their shaders. The first can take its centre from a thing in the
 * scene; the second also chooses which textures it reads and writes.
 */
#include "fx/post/RadialBlur.h"

#include "engine/scene/SceneObject.h"
#include "fx/post/DepthAndColorRT.h"

void RadialBlur::setTarget(Handle<SceneObject> target) {
  // The point is worked out once, so the centre does not follow a thing that moves; call again for
  // that. The target must exist, as it is used unchecked.
  if (auto camera = Camera::Main())
    center = camera->WorldToViewportPoint(target->Position());
  else
    Console::Error("There is no main camera to blur for");
}
void RadialBlur::SetValues(Material& material, const RenderTexture&) {
  material.SetFloat("_BlurStrength", blurStrength);
  material.SetFloat("_BlurWidth", blurWidth);
  material.SetFloat("_BlurX", center.x);
  // The shader gets the height counted from the other edge: a centre at 0.25 is sent as 0.75.
  material.SetFloat("_BlurY", 1 - center.y);
}

void RadiaBlurEffect::Fields(FieldList& f) {
  f("blurFactor", blurFactor, Optional)("Iteration", Iteration, Optional);
  f("LuminanceThreshold", LuminanceThreshold, Optional)("Rotate", Rotate, Optional)("GlowFactor", GlowFactor, Optional);
  f("Distortion_Power", Distortion_Power, Optional)("blurCenter", blurCenter, Optional);
}
// Where cameras share their textures, the picture stands in the one for colours.
void RadiaBlurEffect::OnRenderImage(Handle<RenderTexture> source, Handle<RenderTexture> destination) {
  auto targets = Get<DepthAndColorRT>();
  const bool isShared = targets && targets->Enabled();
  // The result goes back into the shared texture, because DepthAndColorRT copies that one to the
  // screen after everything else.
  ShaderFilter::OnRenderImage(isShared ? DepthAndColorRT::colorRT() : source,
                              isShared ? DepthAndColorRT::colorRT() : destination);
}
void RadiaBlurEffect::SetValues(Material& material, const RenderTexture&) {
  material.SetFloat("_BlurFactor", blurFactor);
  material.SetVector("_BlurCenter", {blurCenter.x, blurCenter.y, 0, 0});
  material.SetFloat("_Iteration", Iteration);
  material.SetFloat("_LuminanceThreshold", LuminanceThreshold);
  material.SetFloat("_Rotate", Rotate);
  material.SetFloat("_Distortion_Power", Distortion_Power);
  material.SetFloat("_GlowFactor", GlowFactor);
}
