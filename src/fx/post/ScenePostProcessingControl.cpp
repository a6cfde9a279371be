/*
 * Shows one of three worlds, chosen by the level difference from the store, together with the
 * camera's lights of that world. SetWorld also sets fog and sky from the world's look and connects
 * its ScenePostProcessing to this control, which then hears when a circle has finished changing.
 * InitLightProbe stands apart and tints the scene's light probes with the colour of a look.
 */
#include "fx/post/ScenePostProcessingControl.h"

#include "app/AppGlobal.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/SceneEffects.h"
#include "engine/scene/SceneObject.h"
#include "fx/post/ScenePostProcessing.h"
#include "net/NetDataMgr.h"

void ThreeWorldScriptableObject::Fields(FieldList& f) {
  f("Height", Height, Optional)("HeightDensity", HeightDensity, Optional)("StartDistance", StartDistance, Optional);
  f("openFog", openFog, Optional)("FogColor", FogColor, Optional)("start", start, Optional)("end", end, Optional);
  f("volumFogColor", volumFogColor, Optional)("alpha", alpha, Optional);
  f("useSpecialSkyBox", useSpecialSkyBox, Optional)("skyboxes", skyboxes, Optional);
  f("lightBrigtness", lightBrigtness, Optional)("probeColor", probeColor, Optional);
}
void ScenePostProcessingControl::Fields(FieldList& f) {
  f("YaxisHeight", YaxisHeight, Optional)("threeWorldParas", threeWorldParas, Optional)("threeWorld", threeWorld);
}

void ScenePostProcessingControl::OnEnable() { SetWorld(Store()->LevelDif()); }

void ScenePostProcessingControl::SetWorld(int32 levelDiff) {
  constexpr const char* kNames[] = {"QingYe", "ChiYan", "LanHai"};  // of the camera's lights
  // Leaves before anything is changed. Past this point the chosen index, at most 2, is sure to lie
  // within the list.
  if (threeWorld.size() < std::size(kNames)) return Console::Error("The scene lacks one of its three worlds");
  // Values outside 1 to 3 go to the nearest world: 0 gives index 0, and 5 gives index 2.
  const size_t shown = static_cast<size_t>(Maths::Clamp(levelDiff, 1, 3) - 1);
  auto camera = AppGlobal::MainCamera();
  for (size_t i = 0; i < threeWorld.size(); i++) {
    if (threeWorld[i]) threeWorld[i]->SetActive(i == shown);
    // Worlds beyond the third have no name for lights, so the index is checked before the name is
    // read.
    if (auto lights = camera && i < std::size(kNames) ? camera->Find(kNames[i]) : nullptr)
      lights->SetActive(i == shown);
  }
  // The looks are matched to worlds by position, so they are used only if there are exactly as
  // many as names.
  if (threeWorldParas.size() == std::size(kNames)) InitGlobalFog(threeWorldParas[shown]);
  threeWorldParas.clear();  // later changes leave fog and sky alone

  currentSPP = threeWorld[shown] ? threeWorld[shown]->Get<ScenePostProcessing>() : nullptr;
  if (!currentSPP) return;
  currentSPP->SetEnabled(true);
  currentSPP->OnEnable();  // the worlds that have gone took the colours along
  // Update of the chosen world calls back through this handle once its circle has reached the
  // target.
  currentSPP->sppc = this;
  currentSPP->circleHeight = YaxisHeight;
}

void ScenePostProcessingControl::InitGlobalFog(const ThreeWorldScriptableObject& look) {
  auto camera = AppGlobal::MainCamera();
  // Either kind of fog may be missing from the camera, and is then passed over. The settings of
  // the scene below are written in any case.
  if (auto fog = camera ? camera->Get<HeightFog>() : nullptr) {
    fog->height = look.Height;
    fog->heightDensity = look.HeightDensity;
    fog->startDistance = look.StartDistance;
  }
  if (auto fog = camera ? camera->Get<VolumetricFog>() : nullptr) {
    fog->alpha = look.alpha;
    fog->color = look.volumFogColor;
  }
  auto& scene = RenderSettings::Current();
  scene.fog = look.openFog;
  scene.fogColor = look.FogColor;
  scene.fogStartDistance = look.start;
  scene.fogEndDistance = look.end;
  // The scene gets a copy, so that changes to its sky do not reach the material of the look.
  if (look.useSpecialSkyBox && look.skyboxes && look.skyboxes != scene.skybox) scene.skybox = look.skyboxes->Copy();
}

void ScenePostProcessingControl::InitLightProbe(size_t world) {
  auto& probes = RenderSettings::Current().lightProbes;
  // Keeps the probes as they were at the first call. Later calls start from these, so tints and
  // brightness do not pile up.
  if (probes_.empty()) probes_ = probes;
  // The kept probes are matched by position, so a scene whose number of probes has changed is left
  // alone.
  if (world >= threeWorldParas.size() || probes.size() != probes_.size()) return;
  const Color color = threeWorldParas[world].probeColor;
  constexpr size_t kHarmonics = 9;  // of each colour; the first is the same from all sides
  for (size_t i = 0; i < probes.size(); i++) {
    auto probe = probes_[i];
    // Red, green and blue follow one another in blocks of nine, so their first values are at 0, 9
    // and 18.
    probe[0] += color.r;
    probe[kHarmonics] += color.g;
    probe[2 * kHarmonics] += color.b;
    // Comes after the tint, so brightness scales that as well: a first value of 0.2 with a tint of
    // 0.3 and a brightness of 2 gives 1.
    for (float& value : probe) value *= threeWorldParas[world].lightBrigtness;
    probes[i] = probe;
  }
}
