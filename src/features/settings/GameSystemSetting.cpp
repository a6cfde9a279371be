#include "features/settings/GameSystemSetting.h"

#include "engine/files/Preferences.h"
#include "engine/scene/Device.h"

namespace {

struct Default {
  const char* key;
  int32 value;
};
// Read from the device; other settings begin as 0 in every run.
constexpr Default kKept[] = {
    {"setting.first_check_quality", 0},
    {"setting.graphic_quality", 5},
    {"setting.sound_BGM", 1},
    {"setting.sound_SFX", 1},
    {"setting.volume_BGM", 100},  // per cent
    {"setting.volume_SFX", 100},
    {"setting.Volume_Audio", 100},
    {"setting.vibration", 1},
    {"setting.effectquality", 2},
    {"setting.texturequality", 4},
    {"setting.textureanisotropic", 2},
    {"setting.renderquality", 1},
    {GameSystemSetting::Resolution, 560},
    {"setting.FrameRate", 1},
    {GameSystemSetting::AntiAliasing, 1},
    {"setting.volumetricFog", 2},
    {"setting.waterQuality", 2},
    {"setting.reflectQuality", 1},
    {"setting.vSync", 0},
    {GameSystemSetting::HidePlayer, 1},
    {GameSystemSetting::HidePlayerInfo, 1},
    {GameSystemSetting::HidePlayerEFX, 1},
    {"setting.hide_blood", 1},
    {"setting.screenSize", 0},
    {"KeyBoardPos", 0},
    {"setting.version_push_ad_count", 0},
    {"setting.today_push_ad_count", 0},
};

}  // namespace

GameSystemSetting::GameSystemSetting() {
  for (auto [key, value] : kKept) settings_[key] = Preferences::GetInt(key, value);
  NOT_SHOWN;  // graphics, volumes and languages are to follow, and what the role refuses
}

void GameSystemSetting::SetSetting(const std::string& key, int32 value) {
  settings_[key] = value;
  Preferences::SetInt(key, value);
}

std::string GameSystemSetting::GetStringSetting(const std::string& key) const {
  return Preferences::GetString(key, "");
}
void GameSystemSetting::SetStringSetting(const std::string& key, const std::string& value) {
  Preferences::SetString(key, value);
}

void GameSystemSetting::SetStaticTargetFrameRate(staticFrameAction action, bool holds) {
  staticFrameActions_[static_cast<size_t>(action)] = holds;
  const bool isIdle =
      std::find(staticFrameActions_.begin(), staticFrameActions_.end(), true) != staticFrameActions_.end();
  Quality::targetFrameRate = isIdle ? 30 : TargetFrame;
}
