/*
 * Applies graphic quality in two ways. SceneQualityControl holds a scene's objects and switches
 * them between a high and a low look, or one by one through its setters.
 * SceneRendererQualityManager reads the player's settings itself and applies them to fog, water
 * and reflections, looking up the latter two by name, since they can appear later than the camera.
 */
#include "fx/scene/SceneQualityControl.h"

#include "app/AppGlobal.h"
#include "engine/render/PostProcessing.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/SceneEffects.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/SceneQualityManager.h"

void SceneQualityControl::Fields(FieldList& f) {
  f("fog1", fog1, Optional)("fogColorH", fogColorH, Optional)("fogColorL", fogColorL, Optional);
  f("ppv", ppv, Optional)("profileH", profileH, Optional)("profileL", profileL, Optional);
  f("lightsLow", lightsLow, Optional)("lightsHigh", lightsHigh, Optional)("waterObj", waterObj, Optional);
  f("fog2", fog2, Optional)("fog3", fog3, Optional)("backGroud", backGroud, Optional)("PPS", PPS, Optional);
  f("waterRef", waterRef, Optional);
}

void SceneQualityControl::Start() { SceneQualityManager::InitQualitySetting(); }

static void Show(const std::vector<Handle<SceneObject>>& things, bool on) {
  for (auto& thing : things)
    if (thing) thing->SetActive(on);
}

// Objects that aren't set are skipped, but the fog values and the frame rate are global and change
// in any case.
void SceneQualityControl::SetSceneQuality(bool isHigh) {
  if (fog1) fog1->SetEnabled(isHigh);
  auto& scene = RenderSettings::Current();
  scene.fogColor = isHigh ? fogColorH : fogColorL;
  // With linear fog, a start below zero means that there is already some right at the camera: on
  // low, 30 / (220 + 30) = 12 %.
  scene.fogStartDistance = isHigh ? -96.4f : -30;
  scene.fogEndDistance = isHigh ? 450 : 220;
  scene.fogDensity = 0.02f;
  if (ppv) ppv->profile = isHigh ? profileH : profileL;
  Show(lightsLow, !isHigh);
  Show(lightsHigh, isHigh);
  Quality::targetFrameRate = isHigh ? 60 : 30;
}

void SceneQualityControl::setWater(bool show) { Show({waterObj}, show); }
void SceneQualityControl::setCenterFog(bool show) { Show({fog2}, show); }
void SceneQualityControl::setRoundFog(bool show) { Show({fog3}, show); }
void SceneQualityControl::setSceneObjs(bool show) { Show(backGroud, show); }
void SceneQualityControl::setPPS(bool show) {
  if (PPS) PPS->SetEnabled(show);
}
void SceneQualityControl::setAA(bool show) {
  using enum PostProcessLayer::Antialiasing;
  if (!PPS) return;
  PPS->antialiasing = show ? FastApproximate : None;
  // Switching antialiasing off leaves keepAlpha as it is.
  if (show) PPS->keepAlpha = false;
}
void SceneQualityControl::setWaterRef(bool show) {
  if (waterRef) waterRef->SetEnabled(show);
}

// --- on the main camera ---

static int32 SettingOf(const char* key) {
  // Without settings the level is 0, which Switch takes as off.
  return AppGlobal::GameSettingIsNull() ? 0 : AppGlobal::GameSetting()->GetSetting(key);
}
// Level 0 disables the effect and 1 to 4 enable it. A level outside that range leaves it as it
// was.
static void Switch(Handle<Component> effect, int32 level) {
  if (effect && level >= 0 && level <= 4) effect->SetEnabled(level > 0);
}

void SceneRendererQualityManager::Start() {
  ApplyVolumetricFog();
  waterSurface_ = Scenes::Find("WaterSurface");
  if (waterSurface_)
    ApplyWaterQualitySetting();
  else
    StartRoutine(WaitWaterSurface());
  StartRoutine(WaitReflectProbe());
}
// Looks just once more. If the water is still not there, waterSurface_ stays null and applying its
// setting does nothing.
Routine SceneRendererQualityManager::WaitWaterSurface() {
  AWAIT(Seconds(2));
  waterSurface_ = Scenes::Find("WaterSurface");
  ApplyWaterQualitySetting();
}
// Until this has run, ApplyReflectQualitySetting has no probe and does nothing. The setting is
// read after the wait, so a change made meanwhile still counts.
Routine SceneRendererQualityManager::WaitReflectProbe() {
  AWAIT(Seconds(8));
  reflectProbe_ = Scenes::Find("Reflection Probe");
  ApplyReflectQualitySetting();
}

void SceneRendererQualityManager::ApplyVolumetricFog() {
  ShaderGlobals::Values().SetFloat("_VolumetricFogCircleTime", 16);
  Switch(Get<VolumetricFog>(), SettingOf("setting.volumetricFog"));
}
void SceneRendererQualityManager::ApplyWaterQualitySetting() {
  auto water = waterSurface_ ? waterSurface_->Get<WaterReflection>() : nullptr;
  if (!water) return;
  const int32 level = SettingOf("setting.waterQuality");
  Switch(water, level);
  // Switch has dealt with level 0 by now, so the size is set only for water that is on: 256 for
  // levels 1 and 2, 512 for 3 and 4.
  if (level < 1 || level > 4) return;
  water->textureSize = level <= 2 ? 256 : 512;
  water->disablePixelLights = true;
}
void SceneRendererQualityManager::ApplyReflectQualitySetting() {
  if (reflectProbe_) Switch(reflectProbe_->Get<ReflectionProbe>(), SettingOf("setting.reflectQuality"));
}
