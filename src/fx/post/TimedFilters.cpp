/*
 * Hands the values of the timed filters and of the shock wave to their shaders, and puts timed
 * filters on the main camera. The static functions get a new filter from OnCamera, which has set
 * its time and curve, and then fill in what only that kind of filter has. From there the base
 * class moves the clock, and SetValues asks Strength how strong the filter is at each drawn
 * picture.
 */
#include "fx/post/TimedFilters.h"

#include "app/AppGlobal.h"
#include "engine/scene/SceneObject.h"

static void SetSize(Material& material, const RenderTexture& source) {
  material.SetVector("_ScreenResolution", {static_cast<float>(source.width), static_cast<float>(source.height), 0, 0});
}

void Vistaform_Colors_Adjust_PreFilters2::SetValues(Material& material, const RenderTexture& source) {
  // The order has to match the columns of kMixes, as both are read with the same index.
  constexpr const char* kNames[] = {"_Red_R",  "_Red_G",  "_Red_B",  "_Green_R", "_Green_G", "_Green_B",
                                    "_Blue_R", "_Blue_G", "_Blue_B", "_Red_C",   "_Green_C", "_Blue_C"};
  constexpr float kMixes[2][12] = {{97, 14, 90, 0, 100, 0, 0, 0, 100, 0, 0, 0},  // per cent
                                   {14, 86, 40, -14, 13, 87, -13, -6, 70, 0, 0, 0}};
  // The comparison serves as the row: false is 0 and takes the first mix, true is 1 and takes the
  // second.
  const auto& mix = kMixes[filterchoice == filters::Kyv_JXSB_Role02];
  // Per cent become shares, so the first mix gives _Red_R 97 / 100 = 0.97.
  for (size_t i = 0; i < std::size(kNames); i++) material.SetFloat(kNames[i], mix[i] / 100);
  material.SetFloat("_FadeFX", Strength(FadeFX));
  SetSize(material, source);
}

// The gradient is painted once into a strip one pixel high, so GrandientColor must be set before
// this runs; a later change does not show.
void Vistaform_Gradients_JXSB::Start() {
  constexpr int32 kWidth = 256;
  colors_ = new Texture2D(kWidth, 1);
  for (int32 x = 0; x < kWidth; x++)
    colors_->SetPixel(x, 0, GrandientColor.Evaluate(static_cast<float>(x) / static_cast<float>(kWidth)));
}
void Vistaform_Gradients_JXSB::OnDestroy() {
  if (colors_) DestroyNow(colors_);
}
void Vistaform_Gradients_JXSB::SetValues(Material& material, const RenderTexture&) {
  material.SetFloat("_Value", Switch);
  material.SetFloat("_Value2", Strength(Fade));
  material.SetTexture("_Gradient", colors_);
}

void Orbelle_FishEye2::SetValues(Material& material, const RenderTexture& source) {
  material.SetFloat("_Fade", Strength(Distortion));
  material.SetFloat("_PosX", PosX);
  material.SetFloat("_PosY", PosY);
  SetSize(material, source);
}

void Vistaform_Distortion_ShockWave1::SetValues(Material& material, const RenderTexture& source) {
  // Only this instance's copy goes back to 0. Update fetches the shared time again, so the shader
  // keeps getting 0 for as long as that stays above 100.
  if (TimeX > 100) TimeX = 0;
  material.SetFloat("_TimeX", TimeX);
  material.SetFloat("_Value", shared.PosX);
  material.SetFloat("_Value2", shared.PosY);
  material.SetFloat("_Value3", shared.AspectRatioScale);
  material.SetFloat("_Value4", shared.Size);
  material.SetFloat("_Value5", shared.flowSize);
  SetSize(material, source);
}

// --- on effects ---

template <class Filter>
static Handle<Filter> OnCamera(float time, const AnimationCurve& curve) {
  auto camera = AppGlobal::MainCamera();
  // Without a camera the handle is empty, and callers then leave out their settings.
  auto filter = camera ? camera->Add<Filter>() : Handle<Filter>();
  if (!filter) return nullptr;
  filter->Duration = time;
  filter->Curve = curve;
  return filter;
}

void Vistaform_Colors_Adjust_PreFilters2_CP::Colors_Adjust(float fade, float time, const AnimationCurve& curve,
                                                           Vistaform_Colors_Adjust_PreFilters2::filters choice) {
  auto filter = OnCamera<Vistaform_Colors_Adjust_PreFilters2>(time, curve);
  if (!filter) return;
  filter->FadeFX = fade;
  filter->filterchoice = choice;
}
void Vistaform_Gradients_JXSB_CP::Colors_Adjust(const Gradient& colors, float time, const AnimationCurve& curve) {
  if (auto filter = OnCamera<Vistaform_Gradients_JXSB>(time, curve)) filter->GrandientColor = colors;
}
void Orbelle_FishEye2_CP::FishEye(float x, float y, float distortion, float time, const AnimationCurve& curve) {
  auto filter = OnCamera<Orbelle_FishEye2>(time, curve);
  if (!filter) return;
  filter->PosX = x;
  filter->PosY = y;
  filter->Distortion = distortion;
}
