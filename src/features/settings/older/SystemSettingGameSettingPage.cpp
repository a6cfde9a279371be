/*
 * Ties the toggles and sliders of the game settings page to the stored settings. Two tables,
 * kSwitches and kChoices, drive both Fill and BindChanges, so a new row is filled and listened to
 * without further code. Start fills the controls first and listens to them later. Most changes
 * take effect at once, but those to the display of players and blood only raise a flag, which
 * CommitChanges turns into one update of the scene.
 */
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "com/com_role.pb.h"
#include "features/settings/GameSettingPage.h"
#include "features/settings/GameSystemSetting.h"
#include "features/settings/older/PageControls.h"
#include "features/settings/older/SettingPages.h"
#include "net/send/Roles.h"
#include "ui/SmallWords.h"

using Settings = GameSystemSetting;
using Page = SystemSettingGameSettingPage;
using Controls = GameSettingControl;

namespace {

struct Switch {
  Handle<Toggle> Controls::*toggle;
  const char* key;
};
// On/off settings: the toggle's value is the setting's value.
constexpr Switch kSwitches[] = {
    {&Controls::tglSoundBgm, Settings::EnableBGM},
    {&Controls::tglSoundSFX, Settings::EnableSFX},
    {&Controls::tglVibration, Settings::EnableVibration},
    {&Controls::tglHidePlayer, Settings::HidePlayer},
    {&Controls::tglHidePlayerInfo, Settings::HidePlayerInfo},
    {&Controls::tglHidePlayerEFX, Settings::HidePlayerEFX},
    {&Controls::tglHideBlood, Settings::HideBlood},
    {&Controls::tglForbiddenTeamInvite, Settings::ForbiddenTeamInvite},
    {&Controls::tglForbiddenAddFriend, Settings::ForbiddenAddFriend},
};

// A toggle of a group, and the value that a setting gets when it is turned on.
struct Choice {
  Handle<Toggle> Controls::*toggle;
  const char* key;
  int32 value;
  int32 group;
};
// Rows with one key are the options of one setting and share a group. A stored quality of 7 turns
// on the middle toggle and leaves low and high off.
constexpr Choice kChoices[] = {
    {&Controls::tglGraphicLow, Settings::GraphicQuality, 6, 651},
    {&Controls::tglGraphicMiddle, Settings::GraphicQuality, 7, 651},
    {&Controls::tglGraphicHigh, Settings::GraphicQuality, 8, 651},
    {&Controls::tglChWords, Settings::WordsLanguage, 0, 652},
    {&Controls::tglJpnWords, Settings::WordsLanguage, 1, 652},
    {&Controls::tglTcWords, Settings::WordsLanguage, 2, 652},
    {&Controls::tglEnWords, Settings::WordsLanguage, 3, 652},
    {&Controls::tglChVoice, Settings::VoiceLanguage, 0, 653},
    {&Controls::tglJpnVoice, Settings::VoiceLanguage, 1, 653},
};

void Apply(const Choice& chosen) {
  Click();
  auto settings = AppGlobal::GameSetting();
  // Keys are compared by address, which works because the table uses the very same Settings
  // constants; an equal string from elsewhere need not match. The language switch takes over here,
  // so nothing is stored in this method.
  if (chosen.key == Settings::WordsLanguage) return SwitchWordsLanguage(static_cast<LanguageType>(chosen.value));
  settings->SetSetting(chosen.key, chosen.value);
  // Whatever is neither text language nor quality ends up as a voice language. A row with a new
  // key needs a branch of its own.
  chosen.key == Settings::GraphicQuality ? settings->ApplyQualitySetting() : settings->ApplySoundLanguageSeeting();
}

void ChangeVolume(const char* key, Handle<Slider> slider, void (Settings::*apply)()) {
  auto settings = AppGlobal::GameSetting();
  // The slider runs from 0 to 1 and the setting holds percent: 0.5 is stored as 50, which Fill
  // divides by 100 again. It is stored before apply, which gets no value passed.
  settings->SetSetting(key, ToInt(slider->Value() * 100));
  ((*settings).*apply)();
  Click();
}

}  // namespace

void Page::Start() {
  mControls = Get<Controls>();
  Fill();
  StartRoutine(BindChanges());
}

void Page::Fill() {
  auto& c = *mControls;
  auto settings = AppGlobal::GameSetting();
  for (auto& choice : kChoices) {
    (c.*choice.toggle)->group = choice.group;
    (c.*choice.toggle)->SetValue(settings->GetSetting(choice.key) == choice.value);
  }
  for (auto& each : kSwitches) (c.*each.toggle)->SetValue(settings->GetSettingBool(each.key));
  c.slVolumeBgm->SetValue(static_cast<float>(settings->GetSetting(Settings::VolumeBGM)) / 100);
  c.slVolumeSFX->SetValue(static_cast<float>(settings->GetSetting(Settings::VolumeSFX)) / 100);
}

// Listens to the toggles once the page has been filled, which is no change.
Routine Page::BindChanges() {
  // Handlers added sooner could take the filling for the player's doing, and would then click,
  // write settings and send requests to the server.
  AWAIT(EndOfFrame());
  AWAIT(EndOfFrame());
  auto& c = *mControls;
  // The handlers refer to rows of the tables, which live as long as the program, but copy the
  // toggle's handle, since c is gone when they run.
  for (auto& choice : kChoices)
    (c.*choice.toggle)->onChange.Add(Action<>(this, [&choice, toggle = c.*choice.toggle] {
      // A toggle that goes off reports a change too. Without this test the option just left could
      // be applied over the new one.
      if (toggle->Value()) Apply(choice);
    }));
  for (auto& each : kSwitches)
    (c.*each.toggle)->onChange.Add(Action<>(this, [&each, toggle = c.*each.toggle] {
      AppGlobal::GameSetting()->SetSettingBool(each.key, toggle->Value());
    }));
  // A second handler beside the one from the table: storing the setting does not stop music that
  // is already playing.
  c.tglSoundBgm->onChange.Add(Action<>(this, [this] {
    if (!mControls->tglSoundBgm->Value()) SoundManager::StopAllBGM();
  }));
  for (auto& toggle : {c.tglHidePlayer, c.tglHidePlayerInfo, c.tglHidePlayerEFX, c.tglHideBlood})
    toggle->onChange.Add(Action<>(this, [this] { isPlayerInfoChanged = true; }));
  // These two are stored by the table's handler like the others, and the server is told as well.
  for (auto [toggle, type] : {std::pair(c.tglForbiddenTeamInvite, Proto::Com::SST_RefuseInvitedInTeam),
                              {c.tglForbiddenAddFriend, Proto::Com::SST_RefuseAppliedForFriend}})
    toggle->onChange.Add(Action<>(
        this, [toggle = toggle, type = type] { CClientSendMessage::SendRoleDoSystemSetupReq(type, toggle->Value()); }));
  c.slVolumeBgm->onChange.Add(Action<>(
      this, [slider = c.slVolumeBgm] { ChangeVolume(Settings::VolumeBGM, slider, &Settings::ApplyVolumeBGMSeeting); }));
  c.slVolumeSFX->onChange.Add(Action<>(
      this, [slider = c.slVolumeSFX] { ChangeVolume(Settings::VolumeSFX, slider, &Settings::ApplyVolumeSFXSeeting); }));
}

void Page::CommitChanges() {
  // Reading the flag also resets it, so a second call without new changes does nothing.
  if (std::exchange(isPlayerInfoChanged, false)) AppGlobal::GameSetting()->ApplySceneInfoSetting();
}
