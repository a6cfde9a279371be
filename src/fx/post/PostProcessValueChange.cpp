/*
 * Two components write into post-processing profiles. The first waits out a delay, draws focal
 * length and saturation towards their targets, and can put back the settings it noted in Start.
 * The second copies its animated fields into the profile of the volume beside it in each Update,
 * and its Reset goes the other way.
 */
#include "fx/post/PostProcessValueChange.h"

#include "engine/render/RenderSettings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void PostProcessValueChange::Fields(FieldList& f) {
  f("postValue", postValue, Optional)("dealy", dealy, Optional)("duration", duration, Optional);
  f("focalLengthTargetValue", focalLengthTargetValue, Optional)("saturationValue", saturationValue, Optional);
}

void PostProcessValueChange::Start() {
  // Without a profile at this moment origin_ stays empty, and Reset has nothing to put back.
  if (postValue) origin_ = postValue->settings;
}
void PostProcessValueChange::StartChange() {
  isRunning_ = true;
  // Clearing waited_ as well makes the delay run again before the change begins.
  time_ = waited_ = 0;
}
void PostProcessValueChange::EndChange() {
  isRunning_ = true;
  // With the time at its end, the next Update that gets past the delay uses a share of 1, lands on
  // the targets and stops.
  time_ = duration;
}
void PostProcessValueChange::Reset() {
  if (postValue && origin_) postValue->settings = *origin_;
}
void PostProcessValueChange::OnDisable() {
  // A profile that Update has not written to is left alone.
  if (hasChanged_) Reset();
}

void PostProcessValueChange::Update() {
  if (dealy > waited_) {
    waited_ += Time::deltaTime;
    return;
  }
  if (!isRunning_ || !postValue) return;
  hasChanged_ = true;
  // A duration of 0 counts as finished at once, which also avoids dividing by zero.
  const float share = duration > 0 ? time_ / duration : 1;
  // Blends from the present value and not from the original one, so the steps add up. From 0 to
  // 100 with shares of 0.25, 0.5, 0.75 and 1, the value goes to 25, 62.5, 90.625 and 100.
  auto lead = [share](float& value, float target) { value = Maths::Lerp(value, target, share); };
  if (auto& focus = postValue->settings.depthOfField) lead(focus->focalLength.value, focalLengthTargetValue);
  if (auto& colors = postValue->settings.colorGrading) lead(colors->saturation.value, saturationValue);
  // Judged by the share just used, so the frame with a share of 1 is still written before the run
  // ends. The time is capped at the duration, which makes that share come out as exactly 1.
  isRunning_ = share < 1;
  time_ = std::min(time_ + Time::deltaTime, duration);
}

// --- by a timeline ---

void PostprocessingTimeline::Fields(FieldList& f) {
  auto effect = [&f](const char* active, const char* enable, PostProcessEffect& of) {
    f(active, of.active, Optional)(enable, of.enabled.value, Optional);
  };
  // Stores a value under two names: one for whether it overrides the profile, one for the value
  // itself.
  auto value = [&f](const char* active, const char* name, auto& of) {
    f(active, of.isOverridden, Optional)(name, of.value, Optional);
  };
  effect("bloomActive", "bloomEnable", bloom);
  value("IntensityActive", "Intensity", bloom.intensity);
  value("ThresholdActive", "Threshold", bloom.threshold);
  value("SoftKneeActive", "SoftKnee", bloom.softKnee);
  value("ClampActive", "Clamp", bloom.clamp);
  value("DiffusionActive", "Diffusion", bloom.diffusion);
  value("AnamorphicRatioActive", "AnamorphicRatio", bloom.anamorphicRatio);
  effect("depthOfFieldActive", "depthOfFieldEnable", depthOfField);
  value("FocusDistanceActive", "FocusDistance", depthOfField.focusDistance);
  value("ApetureActive", "Apeture", depthOfField.aperture);
  value("FocalLengthActive", "FocalLength", depthOfField.focalLength);
  value("PostFilterActive", "PostFilter", depthOfField.postFilter);
  effect("vignetteActive", "vignetteEnable", vignette);
  value("vignetteIntensityActive", "vignetteIntensity", vignette.intensity);
  f("fogOpen", fogOpen, Optional);
}

// Whether the values of the effect count.
static bool Switch(PostProcessEffect& to, const PostProcessEffect& from) {
  // Both switches are copied even when they are off, since that is how a timeline turns an effect
  // off. The caller then skips its values.
  to.active = from.active;
  to.enabled.value = from.enabled.value;
  return from.active && from.enabled.value;
}
template <class T>
static void Copy(PostProcessValue<T>& to, const PostProcessValue<T>& from) {
  to.isOverridden = from.isOverridden;
  // A value that is not overridden keeps what the profile had.
  if (from.isOverridden) to.value = from.value;
}

void PostprocessingTimeline::Update() {
  // Comes before the check for a volume, so the fog follows the timeline even where there is no
  // volume.
  RenderSettings::Current().fog = fogOpen;
  auto volume = Get<PostProcessVolume>();
  if (!volume || !volume->profile) return;
  auto& settings = volume->profile->settings;
  // The test of the pointer-like setting must stand first, because Switch gets what it points to.
  // Effects that the profile lacks are skipped.
  if (auto& to = settings.bloom; to && Switch(*to, bloom)) {
    Copy(to->intensity, bloom.intensity);
    Copy(to->threshold, bloom.threshold);
    Copy(to->softKnee, bloom.softKnee);
    Copy(to->clamp, bloom.clamp);
    Copy(to->diffusion, bloom.diffusion);
    Copy(to->anamorphicRatio, bloom.anamorphicRatio);
  }
  if (auto& to = settings.depthOfField; to && Switch(*to, depthOfField)) {
    Copy(to->focusDistance, depthOfField.focusDistance);
    Copy(to->aperture, depthOfField.aperture);
    Copy(to->focalLength, depthOfField.focalLength);
    Copy(to->postFilter, depthOfField.postFilter);
  }
  if (auto& to = settings.vignette; to && Switch(*to, vignette)) Copy(to->intensity, vignette.intensity);
}

// Reads fog and effects into the fields, so that the next Update writes the same values back and
// nothing jumps. An effect missing from the profile leaves its field as it was.
void PostprocessingTimeline::Reset() {
  fogOpen = RenderSettings::Current().fog;
  auto volume = Get<PostProcessVolume>();
  if (!volume || !volume->profile) return;
  auto& settings = volume->profile->settings;
  if (settings.bloom) bloom = *settings.bloom;
  if (settings.depthOfField) depthOfField = *settings.depthOfField;
  if (settings.vignette) vignette = *settings.vignette;
}
