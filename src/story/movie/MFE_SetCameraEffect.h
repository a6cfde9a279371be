#pragma once
#include "fx/post/ShaderFilter.h"
#include "lang/NamedEnum.h"
#include "story/movie/MFE_Base.h"

NAMED_ENUM(CamerEffectType, FadeInFadeOut, FadeIn, FadeOut, Shake);

// Fades the screen or shakes the picture.
class MFE_SetCameraEffect final : public MFE_Base {
 public:
  CamerEffectType cameraEffect = CamerEffectType::FadeInFadeOut;
  std::string param;  // the name of the shake

  void ExcuteEvent() override;
  void Fields(FieldList& f) override { f("cameraEffect", cameraEffect)("param", param); }
};

// Makes its camera's picture darker or lighter.
class CameraBrightness final : public ShaderFilter {
 public:
  CameraBrightness() : ShaderFilter("ScreenFlashWhite") {}
  float brightness = 1;
  void Fields(FieldList& f) override { f("brightness", brightness); }

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
};
