#pragma once
#include <array>
#include <string>

#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class SceneObject;

enum class staticFrameAction : int32 { NoInput, NoFight, ApplicationPause };

// What the player has set, and a few things remembered from day to day. Every change is kept on this device at once.
// Reached through AppGlobal::GameSetting().
class GameSystemSetting {
 public:
  static constexpr const char* FirstCheckQualitySetting = "setting.first_check_quality";
  static constexpr const char* GraphicQuality = "setting.graphic_quality";  // 6 low to 9 ultra
  static int32 GraphicLevel();  // 1 low to 4 ultra; 0 for settings of the player's own
  static constexpr const char* EnableBGM = "setting.sound_BGM";
  static constexpr const char* EnableSFX = "setting.sound_SFX";
  static constexpr const char* VolumeBGM = "setting.volume_BGM";  // per cent
  static constexpr const char* VolumeSFX = "setting.volume_SFX";
  static constexpr const char* VolumeAudio = "setting.Volume_Audio";
  static constexpr const char* EnableVibration = "setting.vibration";
  static constexpr const char* EffectQuality = "setting.effectquality";
  static constexpr const char* TextureAnisotropic = "setting.textureanisotropic";
  static constexpr const char* RenderQuality = "setting.renderquality";
  static constexpr const char* Resolution = "setting.resolution_height";  // pixels
  static constexpr const char* FrameRate = "setting.FrameRate";           // 3: 60 a second, otherwise 30
  static constexpr const char* AntiAliasing = "setting.anti_aliasing_Type";
  static constexpr const char* VolumetricFog = "setting.volumetricFog";
  static constexpr const char* WaterQuality = "setting.waterQuality";
  static constexpr const char* RefelctQuality = "setting.reflectQuality";
  static constexpr const char* BloomQuality = "setting.bloomquality";
  // ("setting.hide_player" was written at each start, whatever the player had chosen.)
  static constexpr const char* HidePlayer = "setting.hide_others";
  static constexpr const char* HidePlayerInfo = "setting.hide_player_info";
  static constexpr const char* HidePlayerEFX = "setting.hide_player_EFX";
  static constexpr const char* HideBlood = "setting.hide_blood";
  static constexpr const char* WordsLanguage = "setting.words_language";
  static constexpr const char* VoiceLanguage = "setting.voice_language";
  static constexpr const char* ForbiddenTeamInvite = "setting.forbidden_team_invite";  // kept by the server
  static constexpr const char* ForbiddenAddFriend = "setting.forbidden_add_friend";    // the same
  static constexpr const char* TodayPushAdCount = "setting.today_push_ad_count";
  static constexpr const char* LastDaySeverTime = "setting.last_day_sever_time";

  GameSystemSetting();
  void initSystemSetting();  // brings the game in line with all of it, once it can be reached

  int32 GetSetting(const std::string& key) const { return settings_.Or(key); }
  bool GetSettingBool(const std::string& key) const { return GetSetting(key) == 1; }
  void SetSetting(const std::string& key, int32 value);
  void SetSettingBool(const std::string& key, bool on);
  std::string GetStringSetting(const std::string& key) const;
  void SetStringSetting(const std::string& key, const std::string& value);

  // Frames a second: what the player has chosen, but few while any of these holds.
  int32 TargetFrame = 30;
  void SetStaticTargetFrameRate(staticFrameAction action, bool holds);
  void applyTargetFrameRate(int32 level);
  static void setTargetFrameRate(bool isShow);  // at once, whatever holds; a mere show needs few

  // ---- Sound, words and other players
  void ApplyVolumeBGMSeeting();
  void ApplyVolumeSFXSeeting();
  void ApplyAudioVolumeSeeting();
  void BalanceSoundVoiceReduce(int32 volume);  // while others speak; nothing of it is kept
  void BalanceSoundVoiceBack();
  void ApplyWordsLanguageSeeting();
  void ApplySoundLanguageSeeting();
  void ApplySceneInfoSetting();  // what is hidden in the city

  // ---- Graphics (Graphics.cpp)
  void ApplyQualitySetting();                             // all that is set
  void applyQualitySettingByRecommandLevel(int32 level);  // 1 low to 4 ultra, with all that goes with it
  void ResetQualityShadowSetting();
  void applyAntiAliasingSetting(int32 level);
  void applyQualityEffectSetting(int32 quality);
  void applyqualityRenderSetting(int32 quality);
  void applyqualityBloomSetting(int32 quality);
  void applyTextureAnisotropicSetting(int32 quality);
  void applyVolumetricFogSetting(int32 quality);
  void applyWaterQualitySetting(int32 quality);
  void applyRefelctQualitySetting(int32 quality);
  void applyAmbientOcclusion(bool enable);
  void applyQualityTexture(int32 quality);                   // 3: pictures in their full size
  static bool applyQualityDistortionSetting(int32 quality);  // for a level of graphics; gives whether there is any
  void ReturnShaderLod();                                    // effects as detailed as is set
  void applyShaderLodLOW();                                  // as little as a duel needs
  void applyUseEffectAlpha(bool use, bool save);             // effects fade with their distance
  void applyEffectAlpha(int32 percent);                      // so much
  void applyUseEffectDistortion(bool use);
  static void applyDistortionShaderLod(bool use);  // for this fight alone

  struct Size {
    int32 width, height;
  };
  static int32 GetScreenResolutionSettingHreightByLevel(int32 level);  // 1 to 4
  Size GetResolutionByHeight(int32 height) const;                      // in the shape of the display
  Size applyScreenResolutionSettingByHeight(int32 height);             // gives what the scene is drawn in
  Size applyScreenResolutionSetting(int32 quality);                    // as a level of graphics has it
  Size ApplyScreenOriginResolutionSetting();                           // as the display
  void applyScreenSizeSetting(int32 level) { SetSetting("setting.screenSize", level); }

  // ---- What this device is good for (DeviceTiers.cpp)
  static int32 GetGraphRecommandLevel();                       // 1 to 4
  static int32 RecommendedLevel(const std::string& graphics);  // by the name of its graphics
  static int32 GetSettingLevel_Memory();                       // 0 to 2
  static void SetQualitySettingDefault();                      // at the first start

  static void OnUpdateSeverTime(int64 severTime);  // s; a new day lets the shop advertise again

  // The scene may be drawn smaller than the display. This moves a widget that was placed by the scene's camera to where
  // it belongs.
  static void FixUICameraPosOffset(Handle<SceneObject> widget);

 private:
  void applyShaderLod(int32 quality);

  Map<std::string, int32> settings_;
  Map<std::string, std::string> stringSettings_;
  std::array<bool, 3> staticFrameActions_{};
  bool defaultResetting_ = false;  // nobody has looked at the device yet
  Size originResoution_;
};
