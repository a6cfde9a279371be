/*
 * Puts the settings screen together: it adds a page component to each panel, lets two tabs choose
 * between game and account settings, and runs its own panel for redeeming codes. Switches sent
 * with the server's data decide whether the gift button and the account tab show. Texts are filled
 * again whenever the language changes. Leaving by the back button first commits what the game
 * settings page has put off.
 */
#include "features/settings/older/SystemSettingScreen.h"

#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "data/Language.h"
#include "features/settings/older/SettingPages.h"
#include "features/settings/older/SettingScreenControl.h"
#include "net/records/ServerControl.h"
#include "ui/SmallWords.h"

void SystemSettingScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnBack, On<&SystemSettingScreen::OnClickedBack>(this));
  // The one page whose handle is kept, because OnClickedBack has to call it.
  gameSettingPage = c.goGameSetting->object->Add<SystemSettingGameSettingPage>();
  c.goIDSetting->object->Add<SystemSettingAccountPage>();
  c.goFeedback->object->Add<SystemSettingFeedbackPage>();
  c.goGift->object->Add<SystemSettingGiftPage>();
  c.qualityPage->object->Add<SystemSettingQuality>();

  constexpr int32 kTabs = 65;
  for (auto& tab : {c.btnGameSetting, c.btnIDSetting}) {
    tab->group = kTabs;
    tab->onChange.Add(On<&SystemSettingScreen::ShowPages>(this));
  }
  c.btnGameSetting->SetValue(true);
  // Called by hand as well, so the panels are right even if SetValue reported no change.
  ShowPages();

  const auto& switches = ProxyUser::Instance()->ServerControl->SwitchControl;
  BindClick(c.btnGift, On<&SystemSettingScreen::OnClickedGift>(this));
  Show(c.btnGift, switches.Redeem == 1);
  BindClick(c.btnGiftBack, On<&SystemSettingScreen::OnClickedGiftBack>(this));
  BindClick(c.btnReqPickCDKey, On<&SystemSettingScreen::OnClickedReqPickCDKey>(this));
  Show(c.GiftCDKeyPanel, false);
  Show(c.btnChannelLogout, false);
  Listen(MsgConst::Msg_LanguageWordsSwitch, On<&SystemSettingScreen::InitLanguage>(this));
  if (switches.LoginBtn != 1) {
    Show(c.btnIDSetting, false);
    Show(c.lbIDSetting, false);
    Show(c.lbIDSettingSelect, false);
  }
  Show(c.spSettingRedPoint, !ProxyUser::Instance()->isRegisterAccountAndName());
}

void SystemSettingScreen::ShowPages() {
  // Both panels are read from their tabs each time, so it does not matter which tab reports first.
  Show(control->goGameSetting, control->btnGameSetting->Value());
  Show(control->goIDSetting, control->btnIDSetting->Value());
}

void SystemSettingScreen::InitLanguage() {
  auto& c = *control;
  // labels and kTexts go together by index, so kTexts needs an entry for each label.
  for (size_t i = 0; i < c.labels.size(); i++) c.labels[i]->SetText(GetUIText(c.kTexts[i].key));
  for (auto& label : {c.lbIDSetting, c.lbIDSettingSelect}) label->SetText(GetUIText("uiSettingAccountInfo"));
  for (auto [input, key] : {std::pair(c.inCDKey, "uiSettingCDK_InputText"),
                            {c.goIDSetting->inPassword1, "uiSettingPWNew"},
                            {c.goIDSetting->inPassword2, "uiSettingPWRe_enter"}}) {
    input->defaultText = GetUIText(key);
    // Brings the new default text into view.
    input->UpdateLabel();
  }
}

// Turning the tab on is enough, as its onChange calls ShowPages; OnLoadSuccess must have run to
// connect them.
void SystemSettingScreen::InitSelectColumnUserInfo() { control->btnIDSetting->SetValue(true); }

void SystemSettingScreen::OnClickedBack() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  // Must come before closing, or the put-off player display changes would not be applied.
  gameSettingPage->CommitChanges();
  OnClose();
}

// ---- Gift codes

void SystemSettingScreen::OnClickedGift() {
  Click();
  Show(control->GiftCDKeyPanel, true);
}

void SystemSettingScreen::OnClickedGiftBack() {
  Click();
  // Emptied so that the next opening does not start with an old code or message. A successful
  // redemption ends here too.
  control->inCDKey->SetValue("");
  control->tipCDKeyText->SetText("");
  Show(control->GiftCDKeyPanel, false);
}

void SystemSettingScreen::OnClickedReqPickCDKey() {
  Click();
  auto tell = [this](const std::string& key) { control->tipCDKeyText->SetText(GetUIText("uiSettingCDK_" + key)); };
  const std::string code = control->inCDKey->Value();
  if (code.empty()) return tell("Error_1");
  tell("Processing");
  // Copies tell, since the answer comes after this method has returned.
  auto failed = [tell](int32 why) {
    constexpr int32 kFirst = -162001;  // and down from there
    constexpr int32 kTexts[] = {5, 2, 3, 6, 4, 7, 8};
    // Counts down from kFirst: -162001 is place 0 and gives Error_5, -162003 is place 2 and gives
    // Error_3, -162008 is place 7, past the table, and gives Error_9. The 64 bits keep the
    // subtraction from overflowing for any int32.
    const int64 place = int64{kFirst} - why;
    const bool isKnown = place >= 0 && place < std::ssize(kTexts);
    tell("Error_" + std::to_string(isKnown ? kTexts[place] : 9));
  };
  // Success closes the panel; failure leaves it open with the code still in it, to be corrected.
  ProxyUser::Instance()->ReqPickCDKey(
      code, Action<const Shared<RecPickCDKey>&>(this, [this](const auto&) { OnClickedGiftBack(); }),
      Action<int32>(this, failed));
}

SCREEN(SystemSettingScreen);
