/*
 * Turns effect materials and scene settings into one set of numbers for the finished picture. Take
 * looks a material up by its name and writes what it knows into a shared record, where a later
 * material overwrites the fields it sets too; an unknown name changes nothing. Of hands that
 * record over and empties it, so Take has to come first in each picture.
 */
#include "show/Filters.h"

#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/PostProcessing.h"

static Filters told;

void Filters::Take(const Material& material) {
  auto value = [&](const char* name) { return material.GetFloat(name); };
  const std::string& name = material.name;
  if (name == "RadialBlur") {
    // The height is turned over: 0.2 from one edge becomes 0.8 from the other.
    told.blur = {value("_BlurX"), 1 - value("_BlurY"), value("_BlurStrength") / 2.2f, value("_BlurWidth")};
  } else if (name == "RadialBlur/RadialBlur") {
    told.blur = {0.5f, 0.5f, value("_BlurStrength") * value("_SampleStrength") / 4, 1};
  } else if (name == "RadiaBlurEffect") {
    Vector4 center = material.GetVector("_BlurCenter");
    told.blur = {center.x, center.y, Maths::Clamp01(value("_BlurFactor")), 1};
    told.glow = 1 + value("_GlowFactor");
  } else if (name == "ScreenFlashWhite") {
    told.brightness = std::max(value("_Brightness"), 0.0f);
    told.saturation = value("_Saturation");
    told.contrast = std::max(value("_Contrast"), 0.1f);
  } else if (name == "Orbelle/FishEye2") {
    told.bend = value("_Fade");
  } else if (name == "Vistaform/Distortion_ShockWave 1") {
    told.wave = {value("_Value"), value("_Value2"), value("_TimeX") * 0.5f, 0.03f};
  } else if (name == "DistortionEffect") {
    told.bend = value("_intensity") * 0.1f;
  } else if (name == "ChromaScreen") {
    told.split = 1;
  } else if (name == "LocalBloom") {
    told.glow = 1 + value("_bloomFactor");
  } else if (name == "Vistaform/Gradients_JXSB" || name == "Vistaform/Colors_Adjust_PreFilters") {
    // The stronger value counts, and even at 1 a fifth of the colour stays: 1 - 0.8.
    told.saturation = 1 - 0.8f * Maths::Clamp01(std::max(value("_Value2"), value("_FadeFX")));
  }
}

Filters Filters::Of(const Camera& camera) {
  // Leaves before the record is emptied, so what was told waits for a camera without a target
  // texture.
  if (camera.targetTexture) return {};
  Filters now = std::exchange(told, {});
  for (const PostProcessVolume* volume : PostProcessVolume::All()) {
    if (!volume->profile) continue;
    auto& settings = volume->profile->settings;
    // An intensity of 1 leaves the glow as it is, 3 doubles it: 0.5 + 1.5.
    if (settings.bloom && settings.bloom->active && settings.bloom->intensity.isOverridden)
      now.glow *= 0.5f + settings.bloom->intensity.value * 0.5f;
    if (settings.vignette && settings.vignette->active && settings.vignette->intensity.isOverridden)
      now.vignette = 0.45f + settings.vignette->intensity.value;
    if (settings.colorGrading && settings.colorGrading->active && settings.colorGrading->saturation.isOverridden)
      now.saturation *= 1 + settings.colorGrading->saturation.value / 100;
  }
  return now;
}
