#include "fx/post/PostProcessValueChange.h"

#include "engine/render/RenderSettings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void PostProcessValueChange::Fields(FieldList& f) {
  f("postValue", postValue, Optional)("dealy", dealy, Optional)("duration", duration, Optional);
  f("focalLengthTargetValue", focalLengthTargetValue, Optional)("saturationValue", saturationValue, Optional);
}

void PostProcessValueChange::Start() {
  if (postValue) origin_ = postValue->settings;
}
void PostProcessValueChange::StartChange() {
  isRunning_ = true;
  time_ = waited_ = 0;
}
void PostProcessValueChange::EndChange() {
  isRunning_ = true;
  time_ = duration;
}
void PostProcessValueChange::Reset() {
  if (postValue) postValue->settings = origin_;
}
void PostProcessValueChange::OnDisable() {
  if (hasChanged_) Reset();
}

void PostProcessValueChange::Update() {
  if (dealy > waited_) {
    waited_ += Time::deltaTime;
    return;
  }
  if (!isRunning_ || !postValue) return;
  hasChanged_ = true;
  const float share = duration > 0 ? time_ / duration : 1;
  auto lead = [share](float& value, float target) { value = Maths::Lerp(value, target, share); };
  if (auto& focus = postValue->settings.depthOfField) lead(focus->focalLength.value, focalLengthTargetValue);
  if (auto& colors = postValue->settings.colorGrading) lead(colors->saturation.value, saturationValue);
  isRunning_ = share < 1;
  time_ = std::min(time_ + Time::deltaTime, duration);
}

// --- by a timeline ---

void PostprocessingTimeline::Fields(FieldList& f) { f("fogOpen", fogOpen, Optional); }

template <class Effect>
static void CopyTo(std::optional<Effect>& to, const std::optional<Effect>& from) {
  if (!to || !from) return;
  if (from->active && from->enabled.value) {
    *to = *from;
    return;
  }
  to->active = from->active;
  to->enabled.value = from->enabled.value;
}

void PostprocessingTimeline::Update() {
  RenderSettings::Current().fog = fogOpen;
  auto volume = Get<PostProcessVolume>();
  if (!volume || !volume->profile) return;
  auto& settings = volume->profile->settings;
  CopyTo(settings.bloom, values.bloom);
  CopyTo(settings.depthOfField, values.depthOfField);
  CopyTo(settings.vignette, values.vignette);
}

void PostprocessingTimeline::Reset() {
  fogOpen = RenderSettings::Current().fog;
  if (auto volume = Get<PostProcessVolume>(); volume && volume->profile) values = volume->profile->settings;
}
