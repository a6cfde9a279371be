/*
 * Crossfades the general lights with those of one job. Awake collects the lights with their
 * intensities, and Enter and Back fade the two sets in opposite directions.
 */
#include "fx/LightCtrl.h"

#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Tweening.h"

void LightCtrl::Fields(FieldList& f) {
  f("realtime_light", realtime_light, Optional)("realtime_light1003", realtime_light1003, Optional);
  f("realtime_light1006", realtime_light1006, Optional)("realtime_light1009", realtime_light1009, Optional);
}

void LightCtrl::Awake() {
  instance = this;
  general_ = Take(realtime_light);
  job1003_ = Take(realtime_light1003);
  job1006_ = Take(realtime_light1006);
  job1009_ = Take(realtime_light1009);
}

LightCtrl::LightSet LightCtrl::Take(Handle<SceneObject> root) {
  LightSet set{root, {}};
  if (!root) return set;
  // The intensity must be noted before any fade changes it, since Fade takes it as the upper end.
  for (auto light : root->GetAllBelow<Light>(true)) set.lights.emplace_back(light, light->intensity);
  return set;
}

void LightCtrl::Fade(const LightSet& set, bool in) {
  if (!set.root) return;
  // The root is switched on in both directions, and stays on after fading out. A light of 1.5 goes
  // from 0 to 1.5, or from 1.5 to 0.
  set.root->SetActive(true);
  for (auto& [light, intensity] : set.lights)
    Tweening::Value(in ? 0 : intensity, in ? intensity : 0, 2,
                    Action<float>(light, [light](float now) { light->intensity = now; }));
}

void LightCtrl::FadeJob(int32 job, bool in) const {
  if (job == 1003) Fade(job1003_, in);
  if (job == 1006) Fade(job1006_, in);
  if (job == 1009) Fade(job1009_, in);
}

void LightCtrl::Enter(int32 job) {
  Fade(general_, false);
  FadeJob(job, true);
}
void LightCtrl::Back(int32 job) {
  Fade(general_, true);
  FadeJob(job, false);
}
