/*
 * Times one blur by the unscaled clock; FixedUpdate advances the time that BlurStrength reads.
 */
#include "fx/RadialBlurPostProcess.h"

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

float RadialBlurPostProcess::BlurStrength() const {
  if (!doBlur_) return 0;
  // With a delay of 0.5 and a duration of 1, the strength is 0.5 one second after the reset.
  return 1 - Maths::Clamp01((static_cast<float>(timeNow_ - lastInterval_) - delayTime) / DurationTime);
}
