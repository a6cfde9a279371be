#pragma once
#include "engine/scene/Component.h"

// A burst of blur around the middle of its camera's picture, in real time. It switches itself off at its end.
class RadialBlurPostProcess final : public Component {
 public:
  float SampleStrength = 4, SampleDist = 0.15f, SampleRadius = 0.1f;
  float DurationTime = 1, delayTime = 0;  // s

  void ResetData();  // begins anew
  bool IsDoBlur() const { return doBlur_; }
  float BlurStrength() const;  // 1 at its begin, 0 at its end

  void OnEnable() override { ResetData(); }
  void FixedUpdate() override;

 private:
  double lastInterval_ = 0, timeNow_ = 0;  // real time of its begin and of the last step
  bool doBlur_ = false;
};
