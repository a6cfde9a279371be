#pragma once
#include "fx/post/ShaderFilter.h"

class Texture2D;

// Brightens and twists the picture for a moment.
class ScreenFlashWhite final : public ShaderFilter {
 public:
  ScreenFlashWhite() : ShaderFilter("ScreenFlashWhite") {}
  Handle<Texture2D> DisplaceTex;
  float brightness = 1, saturation = 1, contrast = 1, twist = 0;
  Color color;  // of the flash

  void FlashWhite(Color flash);
  void Fields(FieldList& f) override;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
  void Set(float share);
  Routine Flash();
  Handle<RoutineRun> flash_;
};
