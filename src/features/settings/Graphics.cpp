// What the levels of graphics mean, and how the player's choices reach cameras, shaders and scenes.
#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "data/DataManager.h"
#include "data/data_setting.pb.h"
#include "engine/render/PostProcessing.h"
#include "engine/render/Shader.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/scene/SceneQualityControl.h"

namespace {

constexpr const char* kLevel = "setting.graphic_quality";  // 6 low to 9 ultra
constexpr const char* kEffects = "setting.effectquality";
constexpr const char* kFade = "setting.useEffectAlpha";
constexpr const char* kFadeShare = "setting.effectAlpha";  // percent
constexpr const char* kDistortion = "setting.useEffectDistortion";

// Together or not at all.
void SetDetail(std::initializer_list<const char*> shaders, int32 detail) {
  if (std::ranges::all_of(shaders, [](const char* name) { return static_cast<bool>(Shader::Find(name)); }))
    for (const char* name : shaders) Shader::Find(name)->maximumDetail = detail;
}

bool IsAtHome() {
  return AppGlobal::nLevelID == AppGlobal::GuildCampId || AppGlobal::nLevelID == AppGlobal::MainCityId();
}

void ApplyBloom(int32 quality) {
  auto place = Scenes::Find("Post-process Volume");
  auto volume = place ? place->Get<PostProcessVolume>() : nullptr;
  if (!volume || !volume->profile || !volume->profile->settings.bloom || quality < 0) return;
  auto& bloom = *volume->profile->settings.bloom;
  bloom.active = quality > 0;
  bloom.fastMode = {quality > 0, bloom.fastMode.value || quality > 0};
  bloom.sampleMode = {quality > 1, quality > 1};
}

}  // namespace

void GameSystemSetting::applyQualitySettingByRecommandLevel(int32 level) {
  constexpr std::array<int32, 5> kHeights = {640, 560, 640, 720, 800};
  if (level >= 1 && level <= 4) SetSetting(kLevel, level + 5);
  if (auto row = DataManager::Instance()->GetGraphDefaultSettingsWithLevel(level)) {
    const auto height = static_cast<size_t>(row->resolution());
    SetSetting("setting.FrameRate", row->fps());
    SetSetting(Resolution, kHeights[height < kHeights.size() ? height : 0]);
    SetSetting("setting.renderquality", row->rendererquality());
    SetSetting("setting.bloomquality", row->bloom());
    SetSetting(kEffects, row->effectquality());
    SetSetting(AntiAliasing, row->anti_aliasing());
    SetSetting("setting.textureanisotropic", row->textureanisotrop());
    SetSetting("setting.volumetricFog", row->volumetricfog());
    SetSetting("setting.waterQuality", row->waterquality());
    SetSetting("setting.reflectQuality", row->reflectquality());
  }
  ApplyQualitySetting();
}

void GameSystemSetting::ApplyQualitySetting() {
  const int32 level = GetSetting(kLevel);
  if (level >= 6 && level <= 9) Quality::level = std::min(level, 8);
  ResetQualityShadowSetting();
  if (AppGlobal::MCamera()) AppGlobal::MainCameraUpdateAntiAliasing(GetSetting(AntiAliasing));
  applyTargetFrameRate(GetSetting("setting.FrameRate"));
  applyQualityEffectSetting(GetSetting(kEffects));
  ShaderGlobals::EnableKeyword("_LowQuality", GetSetting("setting.renderquality") == 0);
  ApplyBloom(GetSetting("setting.bloomquality"));
  Quality::anisotropicFiltering = GetSetting("setting.textureanisotropic");
  ApplyScene();
  applyScreenResolutionSettingByHeight(GetSetting(Resolution));
}

void GameSystemSetting::ApplyScene() {
  auto camera = AppGlobal::MainCamera();
  auto scene = camera ? camera->Get<SceneRendererQualityManager>() : nullptr;
  if (!scene) return;
  scene->ApplyVolumetricFog();
  scene->ApplyWaterQualitySetting();
  scene->ApplyReflectQualitySetting();
}

void GameSystemSetting::ResetQualityShadowSetting() {
  const int32 level = GetSetting(kLevel);
  if (level >= 6 && level <= 9)
    AppGlobal::ActiveGameWrold->SetShadowTypePre(level == 6 ? SHADOWTYPE::PLANE : SHADOWTYPE::PROJECTOR);
}

void GameSystemSetting::applyTargetFrameRate(int32 level) {
  TargetFrame = level == 3 ? 60 : 30;
  SetSetting("setting.FrameRate", level);
  constexpr auto kNoFight = staticFrameAction::NoFight;
  SetStaticTargetFrameRate(kNoFight, staticFrameActions_[static_cast<size_t>(kNoFight)]);  // it counts at once
}

// ---- Effects

void GameSystemSetting::applyQualityEffectSetting(int32 quality) {
  SetSetting(kEffects, quality);
  applyShaderLod(quality);
}
void GameSystemSetting::ReturnShaderLod() { applyShaderLod(GetSetting(kEffects)); }

void GameSystemSetting::applyShaderLod(int32 quality) {
  const int32 detail = (IsAtHome() ? 3 : quality + 1) * 100;
  SetDetail({"Kyv2/Effect_Add_UV_DIssolve", "Kyv2/Effect_Blend_UV_DIssolve_2", "Kyv2/Effect_Add_UV_DIssolve_2",
             "Kyv2/Effect_Blend_UV_DIssolve"},
            detail);
  SetDetail({"E3D/Actor/PBR-Mask-Glow-Soul", "E3D/Actor/PBR-Mask-Glow-Soul-simple"}, detail);
  applyUseEffectDistortion(detail > 200);
}

void GameSystemSetting::applyUseEffectDistortion(bool use) {
  SetSetting(kDistortion, use);
  if (IsAtHome()) return;
  SetDetail({"Kyv2/Effect_Screen_Distortion_XY", "E3DEffect/AirDistort/AutoNoise-Mask", "Kyv2/Effect_Screen_Distortion",
             "E3D/Effect/distortion"},
            use ? 300 : 200);
}

static void SetFade(int32 percent) {
  const float share = Maths::Clamp01(static_cast<float>(percent) * 0.01f);
  ShaderGlobals::Values().SetFloat("_EndFrontFadeDistance", Maths::Lerp(8, 32, share));
  ShaderGlobals::Values().SetFloat("_FadeDistanceAlpha", Maths::Lerp(0.8f, 1, share));
}

void GameSystemSetting::applyUseEffectAlpha(bool use, bool save) {
  if (save) SetSetting(kFade, use);
  auto& values = ShaderGlobals::Values();
  values.SetInt("_UseFadeOutByDistance", use);
  values.SetFloat("_StartFrontFadeDistance", 0);
  values.SetFloat("_StartBackFadeDistance", 3);
  values.SetFloat("_EndBackFadeDistance", 4);
  values.SetFloat("_StartDitheringFadeEffect", 2);
  values.SetFloat("_EndDitheringFadeEffect", 3);
  SetFade(GetSetting(kFadeShare));
}

void GameSystemSetting::applyEffectAlpha(int32 percent) {
  SetSetting(kFadeShare, percent);
  SetFade(percent);
}
