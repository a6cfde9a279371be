#pragma once
#include <array>
#include <string>

#include "lang/Lang.h"

class SceneObject;

enum class staticFrameAction : int32 { NoInput, NoFight, ApplicationPause };

// What the player has set, and a few things remembered from day to day. Every change is kept on this device at once.
// Reached through AppGlobal::GameSetting().
class GameSystemSetting {
 public:
  static constexpr const char* Resolution = "setting.resolution_height";  // pixels
  static constexpr const char* AntiAliasing = "setting.anti_aliasing_Type";
  static constexpr const char* HidePlayer = "setting.hide_player";
  static constexpr const char* HidePlayerInfo = "setting.hide_player_info";
  static constexpr const char* HidePlayerEFX = "setting.hide_player_EFX";

  GameSystemSetting();

  int32 GetSetting(const std::string& key) const { return settings_.Or(key); }
  bool GetSettingBool(const std::string& key) const { return GetSetting(key) == 1; }
  void SetSetting(const std::string& key, int32 value);
  void SetSettingBool(const std::string& key, bool on) { SetSetting(key, on); }

  std::string GetStringSetting(const std::string& key) const;
  void SetStringSetting(const std::string& key, const std::string& value);

  // Frames a second: what the player has chosen, but few while any of these holds.
  int32 TargetFrame = 30;
  void SetStaticTargetFrameRate(staticFrameAction action, bool holds);

  void applyScreenResolutionSettingByHeight(int32 height) { NOT_SHOWN; }

  // ---- Graphics (Graphics.cpp)
  void ApplyQualitySetting();                             // all that is set
  void applyQualitySettingByRecommandLevel(int32 level);  // 1 low to 4 ultra, with all that goes with it
  void ResetQualityShadowSetting();
  void ReturnShaderLod();                         // effects as detailed as is set
  void applyUseEffectAlpha(bool use, bool save);  // effects fade with their distance
  void applyEffectAlpha(int32 percent);           // so much
  void applyUseEffectDistortion(bool use);
  void applyTargetFrameRate(int32 level);

  static void SetQualitySettingDefault() { NOT_SHOWN; }          // as good as the device allows
  static void OnUpdateSeverTime(int64 severTime) { NOT_SHOWN; }  // a new day lets the shop advertise again
  // Brings a widget that follows something in the scene in line with the chosen resolution.
  static void FixUICameraPosOffset(Handle<SceneObject> widget) { NOT_SHOWN; }

 private:
  void applyQualityEffectSetting(int32 quality);
  void applyShaderLod(int32 quality);
  void ApplyScene();

  Map<std::string, int32> settings_;
  std::array<bool, 3> staticFrameActions_{};
};
