#pragma once
#include "fx/post/ShaderFilter.h"

// A burst of blur around the middle of its camera's picture, in real time. It switches itself off at its end.
class RadialBlurPostProcess final : public ShaderFilter {
 public:
  RadialBlurPostProcess() : ShaderFilter("RadialBlur/RadialBlur") {}
  float SampleStrength = 4, SampleDist = 0.15f, SampleRadius = 0.1f;
  float DurationTime = 1, delayTime = 0;  // s

  void ResetData();  // begins anew
  bool IsDoBlur() const { return doBlur_; }

  void OnEnable() override { ResetData(); }
  void FixedUpdate() override;

 private:
  void SetValues(Material& material, const RenderTexture& source) override;
  float BlurStrength() const;              // 1 at its begin, 0 at its end
  double lastInterval_ = 0, timeNow_ = 0;  // real time of its begin and of the last step
  bool doBlur_ = false;
};
