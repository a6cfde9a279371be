// What the levels of graphics mean, and how the player's choices reach cameras, shaders and scenes.
#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "data/DataManager.h"
#include "data/data_setting.pb.h"
#include "engine/files/Preferences.h"
#include "engine/render/Camera.h"
#include "engine/render/PostProcessing.h"
#include "engine/render/Shader.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/UIRoot.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/post/DepthAndColorRT.h"
#include "fx/post/Distortion.h"
#include "fx/scene/MainCameraFixResolution.h"
#include "fx/scene/SceneQualityControl.h"
#include "ui/GameUIRoots.h"

namespace {

constexpr const char* kFade = "setting.useEffectAlpha";
constexpr const char* kFadeShare = "setting.effectAlpha";  // percent
constexpr const char* kDistortion = "setting.useEffectDistortion";

// Sets the detail of several shaders, if all of them are there.
void SetDetail(std::initializer_list<const char*> shaders, int32 detail) {
  // All or nothing: if one shader of the group can't be found, none of them is changed, so a group
  // never ends up with mixed detail.
  if (std::ranges::all_of(shaders, [](const char* name) { return static_cast<bool>(Shader::Find(name)); }))
    for (const char* name : shaders) Shader::Find(name)->maximumDetail = detail;
}

bool IsAtHome() {
  if (!DataManager::DataAssetBundle) return false;  // the game is only starting
  return AppGlobal::nLevelID == AppGlobal::GuildCampId || AppGlobal::nLevelID == AppGlobal::MainCityId();
}

// What is done to the scene's picture, as far as this scene has it.
PostProcessSettings* PictureOfScene() {
  // The volume is found by its object's name. Null comes back when the object, its component or
  // its profile is absent, so callers check before they write. The pointer leads into the profile
  // itself, not to a copy.
  auto place = Scenes::Find("Post-process Volume");
  auto volume = place ? place->Get<PostProcessVolume>() : nullptr;
  return volume && volume->profile ? &volume->profile->settings : nullptr;
}

// Null without a main camera, and also while the camera lacks this component, which
// applyScreenResolutionSettingByHeight adds. The fog, water and reflection setters then only store
// their value.
Handle<SceneRendererQualityManager> SceneOfCamera() {
  auto camera = AppGlobal::MainCamera();
  return camera ? camera->Get<SceneRendererQualityManager>() : nullptr;
}

}  // namespace

int32 GameSystemSetting::GetScreenResolutionSettingHreightByLevel(int32 level) {
  constexpr int32 kHeights[] = {560, 640, 720, 800};
  // Levels count from 1, the array from 0: level 3 gives 720. Anything outside 1 to 4 gets 640,
  // the same as level 2.
  return level >= 1 && level <= 4 ? kHeights[level - 1] : 640;
}

static constexpr const char* kCustom = "setting.customerSelfDefine";

int32 GameSystemSetting::GraphicLevel() {
  // Stored qualities run from 6 to 9, so 6 becomes level 1 and 9 becomes level 4. The custom mark
  // wins over whatever quality is stored.
  return Preferences::GetInt(kCustom) ? 0 : AppGlobal::GameSetting()->GetSetting(GraphicQuality) - 5;
}

// Fills the stored settings from the table's row, then lets ApplyQualitySetting carry them out.
// That reads only what is stored, so the storing must come first. Without a row the player's
// earlier values stay and are applied again.
void GameSystemSetting::applyQualitySettingByRecommandLevel(int32 level) {
  Preferences::SetInt(kCustom, 0);
  if (level >= 1 && level <= 4) SetSetting(GraphicQuality, level + 5);
  if (auto row = DataManager::Instance()->GetGraphDefaultSettingsWithLevel(level)) {
    SetSetting(FrameRate, row->fps());
    // The row holds a level of resolution, not pixels: 3 is stored as 720.
    SetSetting(Resolution, GetScreenResolutionSettingHreightByLevel(row->resolution()));
    SetSetting(RenderQuality, row->rendererquality());
    SetSetting(BloomQuality, row->bloom());
    SetSetting(EffectQuality, row->effectquality());
    SetSetting(AntiAliasing, row->anti_aliasing());
    SetSetting(TextureAnisotropic, row->textureanisotrop());
    SetSetting(VolumetricFog, row->volumetricfog());
    SetSetting(WaterQuality, row->waterquality());
    SetSetting(RefelctQuality, row->reflectquality());
  }
  ApplyQualitySetting();
}

void GameSystemSetting::ApplyQualitySetting() {
  const int32 level = GetSetting(GraphicQuality);
  // The two highest levels share the engine's quality 8, while 9 stays stored, so GraphicLevel
  // still tells them apart.
  if (level >= 6 && level <= 9) Quality::level = std::min(level, 8);
  ResetQualityShadowSetting();
  applyAntiAliasingSetting(GetSetting(AntiAliasing));
  applyTargetFrameRate(GetSetting(FrameRate));
  applyQualityEffectSetting(GetSetting(EffectQuality));
  applyqualityRenderSetting(GetSetting(RenderQuality));
  applyqualityBloomSetting(GetSetting(BloomQuality));
  applyTextureAnisotropicSetting(GetSetting(TextureAnisotropic));
  applyVolumetricFogSetting(GetSetting(VolumetricFog));
  applyWaterQualitySetting(GetSetting(WaterQuality));
  applyRefelctQualitySetting(GetSetting(RefelctQuality));
  applyScreenResolutionSettingByHeight(GetSetting(Resolution));
}

void GameSystemSetting::ResetQualityShadowSetting() {
  const int32 level = GetSetting(GraphicQuality);
  // Only 6, the lowest, has plane shadows; 7 to 9 have projected ones. Without an active world
  // nothing happens, so this has to be called again once there is one.
  if (AppGlobal::ActiveGameWrold && level >= 6 && level <= 9)
    AppGlobal::ActiveGameWrold->SetShadowTypePre(level == 6 ? SHADOWTYPE::PLANE : SHADOWTYPE::PROJECTOR);
}

void GameSystemSetting::applyAntiAliasingSetting(int32 level) {
  SetSetting(AntiAliasing, level);
  if (AppGlobal::MCamera()) AppGlobal::MainCameraUpdateAntiAliasing(level);
}
void GameSystemSetting::applyqualityRenderSetting(int32 quality) {
  SetSetting(RenderQuality, quality);
  ShaderGlobals::EnableKeyword("_LowQuality", quality == 0);
}
void GameSystemSetting::applyqualityBloomSetting(int32 quality) {
  SetSetting(BloomQuality, quality);
  auto* picture = PictureOfScene();
  // The value is stored by now, even if this scene has no bloom to change. A negative one leaves
  // the picture as it is.
  if (!picture || !picture->bloom || quality < 0) return;
  auto& bloom = *picture->bloom;
  bloom.active = quality > 0;
  bloom.enabled.Override(quality > 0);
  if (quality > 0) bloom.fastMode.Override(true);
  // 0 switches bloom off, 1 keeps it on with both of these flags false, and 2 or more sets both.
  if (quality > 0) bloom.sampleMode = {quality > 1, quality > 1};
}
void GameSystemSetting::applyTextureAnisotropicSetting(int32 quality) {
  SetSetting(TextureAnisotropic, quality);
  Quality::anisotropicFiltering = quality;
}
void GameSystemSetting::applyVolumetricFogSetting(int32 quality) {
  SetSetting(VolumetricFog, quality);
  if (auto scene = SceneOfCamera()) scene->ApplyVolumetricFog();
}
void GameSystemSetting::applyWaterQualitySetting(int32 quality) {
  SetSetting(WaterQuality, quality);
  if (auto scene = SceneOfCamera()) scene->ApplyWaterQualitySetting();
}
void GameSystemSetting::applyRefelctQualitySetting(int32 quality) {
  SetSetting(RefelctQuality, quality);
  if (auto scene = SceneOfCamera()) scene->ApplyReflectQualitySetting();
}
void GameSystemSetting::applyAmbientOcclusion(bool enable) {
  SetSettingBool("setting.ambientOcclusion", enable);
  auto* picture = PictureOfScene();
  if (!picture || !picture->ambientOcclusion) return;
  picture->ambientOcclusion->active = enable;
  picture->ambientOcclusion->enabled.Override(enable);
}

void GameSystemSetting::applyQualityTexture(int32 quality) {
  SetSetting("setting.texturequality", quality);
  // The limit runs against the quality: 3 gives 0, 2 gives 1.
  Quality::textureLimit = 3 - quality;
}
// The assignment's own value is returned. Quality is counted from 6 to 9 here, so only the lowest
// level goes without distortion.
bool GameSystemSetting::applyQualityDistortionSetting(int32 quality) { return Distortion::Enable = quality != 6; }

// ---- How large the scene is drawn

GameSystemSetting::Size GameSystemSetting::GetResolutionByHeight(int32 height) const {
  const auto& screen = originResoution_;
  // Multiplying before dividing keeps the whole-number result right: on a 1920 by 1080 display,
  // 720 gives 720 * 1920 / 1080 = 1280, whereas 1920 / 1080 first would be cut to 1. The width is
  // 0 while the display's height is unknown.
  return {screen.height ? height * screen.width / screen.height : 0, height};
}

GameSystemSetting::Size GameSystemSetting::applyScreenResolutionSettingByHeight(int32 height) {
  constexpr int32 kMost = 720, kScaledUp = 800;  // from there on the picture is scaled up at the end
  // The scene is never drawn higher than 720. For 800 on a 16:9 display the target is 1280 by 720
  // and the upscaling below makes up the rest.
  const Size size = GetResolutionByHeight(std::min(height, kMost));
  auto camera = AppGlobal::MainCamera();
  if (camera && GameUIRoots::Instance) {
    camera->GetOrAdd<MainCameraFixResolution>()->ApplyTarget(size.width, size.height);
    if (auto* picture = PictureOfScene()) {
      // The upscaling settings are created only when first needed. Later they are switched off,
      // not removed, when a smaller height is chosen.
      if (height >= kScaledUp && !picture->upscaling) picture->upscaling.emplace();
      if (picture->upscaling) picture->upscaling->active = height >= kScaledUp;
    }
    camera->GetOrAdd<DepthAndColorRT>();
    camera->GetOrAdd<SceneRendererQualityManager>();
  }
  // The height asked for is stored, not the capped one. Storing 720 for 800 would leave the
  // upscaling off the next time the settings are applied.
  SetSetting(Resolution, height);
  return size;
}

GameSystemSetting::Size GameSystemSetting::applyScreenResolutionSetting(int32 quality) {
  const bool isKnown = quality >= 6 && quality <= 9;
  // Quality 9 is treated as 8 here, so both give level 3 and 720. An unknown quality falls back to
  // the display's own height, which still passes through the cap.
  return applyScreenResolutionSettingByHeight(
      isKnown ? GetScreenResolutionSettingHreightByLevel(std::min(quality, 8) - 5) : originResoution_.height);
}
GameSystemSetting::Size GameSystemSetting::ApplyScreenOriginResolutionSetting() {
  return applyScreenResolutionSettingByHeight(originResoution_.height);
}

// How many pixels of the display lie behind one of the scene's picture.
static float DisplayByScene() {
  auto camera = AppGlobal::MCamera();
  const float height = camera ? camera->PixelRect().height : 0;
  // A display of 1080 with a picture of 720 gives 1.5. No camera, or one without height, counts as
  // 1, which means nothing needs moving.
  return height > 0 ? static_cast<float>(Display::height) / height : 1;
}

void GameSystemSetting::FixUICameraPosOffset(Handle<SceneObject> widget) {
  const float scale = DisplayByScene();
  if (scale == 1) return;
  const Vector2 all = UIRoot::DisplaySize();
  const Vector3 corner{all.x / 2, all.y / 2, 0};
  // Positions count from the middle, but the scale holds from the corner, hence the shift there
  // and back. With 1920 by 1080 and a scale of 1.5, (-320, -180) becomes (640, 360), then (960,
  // 540), then (0, 0). Call it once for each placing, since a second call would scale again.
  widget->localPosition = (widget->localPosition + corner) * scale - corner;
}

// ---- Effects

void GameSystemSetting::applyQualityEffectSetting(int32 quality) {
  SetSetting(EffectQuality, quality);
  applyShaderLod(quality);
  // This overwrites what applyUseEffectDistortion stored: choosing an effect quality also decides
  // about distortion, on from 2 upwards.
  SetSetting(kDistortion, quality > 1);
}
// Nothing is stored here, so ReturnShaderLod can go back to the player's own quality afterwards.
void GameSystemSetting::applyShaderLodLOW() { applyShaderLod(1); }
void GameSystemSetting::ReturnShaderLod() { applyShaderLod(GetSetting(EffectQuality)); }

void GameSystemSetting::applyShaderLod(int32 quality) {
  // Quality 0, 1 and 2 give 100, 200 and 300. In the city and the guild camp it is 300 whatever is
  // set.
  const int32 detail = (IsAtHome() ? 3 : quality + 1) * 100;
  SetDetail({"Kyv2/Effect_Add_UV_DIssolve", "Kyv2/Effect_Blend_UV_DIssolve_2", "Kyv2/Effect_Add_UV_DIssolve_2",
             "Kyv2/Effect_Blend_UV_DIssolve"},
            detail);
  // A group of its own, so that a shader absent from the first doesn't hold these back.
  SetDetail({"E3D/Actor/PBR-Mask-Glow-Soul", "E3D/Actor/PBR-Mask-Glow-Soul-simple"}, detail);
  applyDistortionShaderLod(detail > 200);
}

void GameSystemSetting::applyUseEffectDistortion(bool use) {
  SetSetting(kDistortion, use);
  applyDistortionShaderLod(use);
}
void GameSystemSetting::applyDistortionShaderLod(bool use) {
  // At home the distortion shaders keep the detail they had, even when applyUseEffectDistortion
  // has just stored another choice.
  if (IsAtHome()) return;
  SetDetail({"Kyv2/Effect_Screen_Distortion_XY", "E3DEffect/AirDistort/AutoNoise-Mask", "Kyv2/Effect_Screen_Distortion",
             "E3D/Effect/distortion"},
            use ? 300 : 200);
}

static void SetFade(int32 percent) {
  // 50 per cent gives an end distance of 20 and an alpha of 0.9. Values outside 0 to 100 are held
  // to the ends, 8 and 0.8 or 32 and 1.
  const float share = Maths::Clamp01(static_cast<float>(percent) * 0.01f);
  ShaderGlobals::Values().SetFloat("_EndFrontFadeDistance", Maths::Lerp(8, 32, share));
  ShaderGlobals::Values().SetFloat("_FadeDistanceAlpha", Maths::Lerp(0.8f, 1, share));
}

void GameSystemSetting::applyUseEffectAlpha(bool use, bool save) {
  // Without save the shaders change but the stored choice doesn't, so a passing change leaves the
  // player's setting alone.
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
  // The percentage is stored as given; only SetFade limits it.
  SetSetting(kFadeShare, percent);
  SetFade(percent);
}
