/*
 * Declares two timed filters, a shock wave that has no end of its own, and the components by which
 * effects start timed filters. A component's OnEnable passes its fields to a static function,
 * which other code can call without having a component. The filter it adds then lives by its own
 * clock, apart from the component. The shock wave is steered through one static set of values
 * instead.
 */
#pragma once
#include "fx/post/Vistaform_Colors_Adjust_PreFilters2.h"

class Texture2D;

// Turns the picture's brightness into the colours of a gradient.
class Vistaform_Gradients_JXSB final : public TimedFilter {
 public:
  Vistaform_Gradients_JXSB() : TimedFilter("Vistaform/Gradients_JXSB") {}
  // Fade is multiplied by the curve's present value to give the strength, while Switch goes to the
  // shader as it is.
  float Switch = 0, Fade = 1;
  Gradient GrandientColor;

  void Start() override;
  void OnDestroy() override;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
  // Made in Start and owned by this filter, which destroys it in OnDestroy.
  Handle<Texture2D> colors_;
};

// Bulges the picture around a point.
class Orbelle_FishEye2 final : public TimedFilter {
 public:
  Orbelle_FishEye2() : TimedFilter("Orbelle/FishEye2") {}
  float PosX = 0.5f, PosY = 0.5f;  // in the picture
  float Distortion = 1;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
};

// What the shock wave's shader is told. TimeX gets there by way of each filter's own copy, the
// rest is read from the shared set directly.
struct ShockWave {
  float TimeX = 1, PosX = 0.5f, PosY = 0.5f, AspectRatioScale = 1, Size = 0.8f, flowSize = 2;
};

// A ring that runs through the picture. Whoever wants one moves its time on, for all cameras at once.
class Vistaform_Distortion_ShockWave1 final : public ShaderFilter {
 public:
  Vistaform_Distortion_ShockWave1() : ShaderFilter("Vistaform/Distortion_ShockWave 1") {}
  static inline ShockWave shared;
  float TimeX = 1;

  // Resets the set for filters that already run, too, so values for a new wave have to be written
  // after this.
  void Start() override { shared = {}; }
  void Update() override { TimeX = shared.TimeX; }

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
};

// On effects: they put their filter on the main camera whenever they are switched on.

class Vistaform_Colors_Adjust_PreFilters2_CP final : public Component {
 public:
  float ColorTime = 5;  // s
  AnimationCurve ColorCurve;
  Vistaform_Colors_Adjust_PreFilters2::filters FilterChoice{};
  // A fade of 1 leaves the strength to the curve alone: at a height of 0.4 the filter gets 0.4.
  void OnEnable() override { Colors_Adjust(1, ColorTime, ColorCurve, FilterChoice); }
  static void Colors_Adjust(float fade, float time, const AnimationCurve& curve,
                            Vistaform_Colors_Adjust_PreFilters2::filters filter);
  void Fields(FieldList& f) override {
    f("ColorTime", ColorTime, Optional)("ColorCurve", ColorCurve, Optional)("FilterChoice", FilterChoice, Optional);
  }
};

class Vistaform_Gradients_JXSB_CP final : public Component {
 public:
  Gradient GrandientColor;
  float ColorTime = 10;  // s
  AnimationCurve ColorCurve;
  void OnEnable() override { Colors_Adjust(GrandientColor, ColorTime, ColorCurve); }
  static void Colors_Adjust(const Gradient& colors, float time, const AnimationCurve& curve);
  void Fields(FieldList& f) override {
    f("GrandientColor", GrandientColor, Optional)("ColorTime", ColorTime, Optional)("ColorCurve", ColorCurve, Optional);
  }
};

class Orbelle_FishEye2_CP final : public Component {
 public:
  float FishEyeTime = 1;  // s
  // Scales the curve: at a height of 0.5 the shader gets 0.5 * 0.2 = 0.1.
  float FishEyeDistortion = 0.2f;
  AnimationCurve FishEyeCurve;
  void OnEnable() override { FishEye(0.5f, 0.5f, FishEyeDistortion, FishEyeTime, FishEyeCurve); }
  static void FishEye(float x, float y, float distortion, float time, const AnimationCurve& curve);
  void Fields(FieldList& f) override {
    f("FishEyeTime", FishEyeTime, Optional)("FishEyeDistortion", FishEyeDistortion, Optional);
    f("FishEyeCurve", FishEyeCurve, Optional);
  }
};
