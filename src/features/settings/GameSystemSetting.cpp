/*
 * Holds the player's settings in memory, keeps them on the device and passes them on to sound,
 * frame rate, language and the game world. The constructor loads the stored values or their
 * defaults, and initSystemSetting then applies them. Setters change the value in memory and the
 * Apply methods read it from there, so a value must be set before it is applied. It also notices
 * when the server's day changes, to reset what is counted by the day.
 */
#include "features/settings/GameSystemSetting.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/RoleKey.h"
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Device.h"
#include "net/NetDataMgr.h"
#include "net/send/Login.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

// The value counts only while the device has none stored under the key.
struct Default {
  const char* key;
  int32 value;
};
// Read from the device; other settings begin as 0 in every run.
constexpr Default kKept[] = {
    {GameSystemSetting::FirstCheckQualitySetting, 0},
    {GameSystemSetting::GraphicQuality, 5},
    {GameSystemSetting::EnableBGM, 1},
    {GameSystemSetting::EnableSFX, 1},
    {GameSystemSetting::VolumeBGM, 100},
    {GameSystemSetting::VolumeSFX, 100},
    {GameSystemSetting::VolumeAudio, 100},
    {GameSystemSetting::EnableVibration, 1},
    {GameSystemSetting::EffectQuality, 2},
    {"setting.texturequality", 4},
    {GameSystemSetting::TextureAnisotropic, 2},
    {GameSystemSetting::RenderQuality, 1},
    {GameSystemSetting::BloomQuality, 0},
    {GameSystemSetting::Resolution, 560},
    {GameSystemSetting::FrameRate, 1},
    {GameSystemSetting::AntiAliasing, 1},
    {GameSystemSetting::VolumetricFog, 2},
    {GameSystemSetting::WaterQuality, 2},
    {GameSystemSetting::RefelctQuality, 1},
    {"setting.vSync", 0},
    {"setting.useEffectAlpha", 0},
    {"setting.effectAlpha", 0},
    {GameSystemSetting::HidePlayer, 0},
    {GameSystemSetting::HidePlayerInfo, 0},
    {GameSystemSetting::HidePlayerEFX, 1},
    {GameSystemSetting::HideBlood, 1},
    {"setting.screenSize", 0},
    {"KeyBoardPos", 0},
    {"setting.version_push_ad_count", 0},
    {GameSystemSetting::TodayPushAdCount, 0},
};

LanguageType DefaultWords() {
  // The platform's language wins if its name is one of LanguageType; otherwise the account's
  // default is taken.
  auto named = ParseEnum<LanguageType>(PlatformInteraction::Instance()->GetDefaultLanguage());
  return named ? *named : ProxyUser::GetDefaultLanguage();
}

// What the role refuses stands in its record; only the settings pages tell the server.
bool IsKeptByServer(const std::string& key) {
  return key == GameSystemSetting::ForbiddenTeamInvite || key == GameSystemSetting::ForbiddenAddFriend;
}

}  // namespace

// The longer side of the display is put first, whichever way the device is held.
GameSystemSetting::GameSystemSetting()
    : originResoution_{std::max(Display::width, Display::height), std::min(Display::width, Display::height)} {
  for (auto [key, value] : kKept) settings_[key] = Preferences::GetInt(key, value);
  for (auto [key, value] : {std::pair(WordsLanguage, DefaultWords()), {VoiceLanguage, ProxyUser::GetDefaultLanguage()}})
    settings_[key] = Preferences::GetInt(key, static_cast<int32>(value));
  // Must follow the loading above, as it reads the loaded value. SetQualitySettingDefault uses up
  // the flag.
  defaultResetting_ = GetSetting(FirstCheckQualitySetting) == 0;
  stringSettings_[LastDaySeverTime] = Preferences::GetString(LastDaySeverTime, "0");
  stringSettings_["setting.seen_fashion_sales"] = Preferences::GetString("setting.seen_fashion_sales");
  if (auto role = Store()->RoleBaseInfo) {
    // Bit 0 refuses team invites and bit 1 friend requests: a record of 2 gives 0 and 1. Without a
    // role's record neither is set here.
    settings_[ForbiddenTeamInvite] = role->system_setup() & 1;
    settings_[ForbiddenAddFriend] = role->system_setup() >> 1 & 1;
  }
}

void GameSystemSetting::initSystemSetting() {
  ApplyQualitySetting();
  ApplyVolumeBGMSeeting();
  ApplyVolumeSFXSeeting();
  ApplyAudioVolumeSeeting();
  ApplyWordsLanguageSeeting();
  ApplySoundLanguageSeeting();
}

void GameSystemSetting::SetSetting(const std::string& key, int32 value) {
  settings_[key] = value;
  // The refusals change in memory only, so that the device doesn't keep a second copy beside the
  // role's record.
  if (!IsKeptByServer(key)) Preferences::SetInt(key, value);
}
void GameSystemSetting::SetSettingBool(const std::string& key, bool on) {
  settings_[key] = on;
  Preferences::SetInt(key, on);
}

std::string GameSystemSetting::GetStringSetting(const std::string& key) const { return stringSettings_.Or(key); }
void GameSystemSetting::SetStringSetting(const std::string& key, const std::string& value) {
  Preferences::SetString(key, value);
  stringSettings_[key] = value;
}

// ---- Frames a second

void GameSystemSetting::SetStaticTargetFrameRate(staticFrameAction action, bool holds) {
  // Each reason has its own place, so ending one doesn't end another. As long as one of them
  // holds, the rate is 30; after the last it returns to TargetFrame.
  staticFrameActions_[static_cast<size_t>(action)] = holds;
  const bool isIdle = Has(staticFrameActions_, true);
  Quality::targetFrameRate = isIdle ? 30 : TargetFrame;
}

void GameSystemSetting::applyTargetFrameRate(int32 level) {
  TargetFrame = level == 3 ? 60 : 30;
  SetSetting(FrameRate, level);
  constexpr auto kNoFight = staticFrameAction::NoFight;
  // Writing the reason's own value back changes no reason but works out the rate anew. A choice of
  // 60 therefore still waits while a reason holds.
  SetStaticTargetFrameRate(kNoFight, staticFrameActions_[static_cast<size_t>(kNoFight)]);  // it counts at once
}

// Goes past TargetFrame and the reasons, so the next call of SetStaticTargetFrameRate replaces
// this rate.
void GameSystemSetting::setTargetFrameRate(bool isShow) { Quality::targetFrameRate = isShow ? 30 : 60; }

// ---- Sound, words and other players

void GameSystemSetting::ApplyVolumeBGMSeeting() {
  SoundManager::SetBGMVolumeSetting(static_cast<float>(GetSetting(VolumeBGM)));
}
void GameSystemSetting::ApplyVolumeSFXSeeting() {
  SoundManager::SetSoundVolumeSetting(static_cast<float>(GetSetting(VolumeSFX)));
}
void GameSystemSetting::ApplyAudioVolumeSeeting() {
  SoundManager::SetAudioVolumeSetting(static_cast<float>(GetSetting(VolumeAudio)));
}
// Lowers the sound for a while without touching the stored volumes, from which
// BalanceSoundVoiceBack restores it. The smaller value wins, so nothing gets louder: 30 against a
// stored 100 and 20 gives 30 and 20.
void GameSystemSetting::BalanceSoundVoiceReduce(int32 volume) {
  SoundManager::SetBGMVolumeSetting(static_cast<float>(std::min(volume, GetSetting(VolumeBGM))));
  SoundManager::SetSoundVolumeSetting(static_cast<float>(std::min(volume, GetSetting(VolumeSFX))));
}
void GameSystemSetting::BalanceSoundVoiceBack() {
  ApplyVolumeBGMSeeting();
  ApplyVolumeSFXSeeting();
}

void GameSystemSetting::ApplyWordsLanguageSeeting() {
  // Set first, since the next line takes the name from it. The server is told of the language
  // before the announcements are asked for again.
  AppGlobal::WordsLanguage = static_cast<LanguageType>(GetSetting(WordsLanguage));
  PlatformInteraction::Instance()->ChangeLanguage(NameOf(AppGlobal::WordsLanguage));
  CClientSendMessage::SendSwitchLanguage();
  if (!Store()->AnnountcementList.empty()) CClientSendMessage::SendAnnouncementReq();  // the server translates them
}
void GameSystemSetting::ApplySoundLanguageSeeting() {
  AppGlobal::SoundLanguage = static_cast<LanguageType>(GetSetting(VoiceLanguage));
}

void GameSystemSetting::ApplySceneInfoSetting() {
  auto world = AppGlobal::ActiveGameWrold;
  // Without a world there is nothing to show or hide; the values stay stored for a later call.
  if (!world) return;
  world->DisplayAnotherPlayerBody(!GetSettingBool(HidePlayer));
  world->DisplayAnotherPlayerTopInfo(!GetSettingBool(HidePlayerInfo));
  world->DisplayPlayerEquipEffect(!GetSettingBool(HidePlayerEFX));
}

// ---- Days

void GameSystemSetting::OnUpdateSeverTime(int64 severTime) {
  if (!Store()->roleId || !Store()->RoleBaseInfo->id()) return;
  auto settings = AppGlobal::GameSetting();
  // A stored text that is no number counts as time 0.
  const int64 last = ParseNumber<int64>(settings->GetStringSetting(LastDaySeverTime)).value_or(0);
  const int32 today = Ex::Convert2DayIndex_CCT(severTime);
  // Only a later day resets the count; a server time on the same or an earlier day leaves it.
  if (today > Ex::Convert2DayIndex_CCT(last)) {
    settings->SetSetting(TodayPushAdCount, 0);
    settings->SetStringSetting(LastDaySeverTime, std::to_string(severTime));
  }
  // Each hero has an exchange of his own.
  const std::string key = RoleKey("LastExchangeDay");
  // While the data isn't loaded the day is not marked as done, so a later call tries again. Once
  // marked, the red point is refreshed only when the day differs.
  if (!DataManager::DataAssetBundle || QevPlayerPrefs::Instance()->GetInt(key, 0) == today) return;
  QevPlayerPrefs::Instance()->SetInt(key, today);
  RedPointManager::Instance()->RefreshShopPoint();
}
