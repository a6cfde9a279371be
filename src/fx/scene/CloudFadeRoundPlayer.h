#pragma once
#include "engine/scene/Component.h"

class Material;
class RenderTexture;
class Texture2D;

// Clouds over a scene that give way around the hero: their picture is painted anew each frame, with a brush above it.
class CloudFadeRoundPlayer final : public Component {
 public:
  Handle<Texture2D> drawIm, defaultIm;  // the brush and the whole clouds
  Handle<Material> fadeInMat;
  int32 brushX = 0, brushY = 0;  // pixels, from the upper left

  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void DrawClouds(Handle<Material> material);  // whole
  Handle<RenderTexture> clouds_, before_;
};
