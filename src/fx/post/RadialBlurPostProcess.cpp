/*
 * Times a burst of blur by the unscaled clock. ResetData notes the begin, FixedUpdate opens the
 * burst after the delay and disables the component at the end, and SetValues sends the fading
 * strength.
 */
#include "fx/post/RadialBlurPostProcess.h"

#include "engine/scene/Maths.h"
#include "engine/scene/Time.h"

void RadialBlurPostProcess::ResetData() {
  lastInterval_ = timeNow_ = Time::unscaledTime;
  doBlur_ = false;
}

void RadialBlurPostProcess::FixedUpdate() {
  timeNow_ = Time::unscaledTime;
  const double begin = lastInterval_ + static_cast<double>(delayTime);
  if (timeNow_ > begin) doBlur_ = true;
  if (timeNow_ <= begin + static_cast<double>(DurationTime)) return;
  doBlur_ = false;
  SetEnabled(false);
}

void RadialBlurPostProcess::SetValues(Material& material, const RenderTexture&) {
  material.SetFloat("_SampleStrength", SampleStrength);
  material.SetFloat("_SampleDist", SampleDist);
  material.SetFloat("_SampleRadius", SampleRadius);
  material.SetFloat("_BlurStrength", BlurStrength());
}

float RadialBlurPostProcess::BlurStrength() const {
  if (!doBlur_ || DurationTime <= 0) return 0;
  // With a delay of 0.5 s and a duration of 2 s, the strength 1.5 s after the begin is 1 - (1.5 -
  // 0.5) / 2 = 0.5.
  return 1 - Maths::Clamp01((static_cast<float>(timeNow_ - lastInterval_) - delayTime) / DurationTime);
}
