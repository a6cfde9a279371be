/*
 * Builds the settings screen, swaps its pages and fits its frame to the display. OnLoadSuccess
 * fills the left menu from kMenu, hooks up the buttons and chooses between the right-hand column
 * and a log-out button. After that a menu choice arrives in onClickLeftButton as a Page value,
 * which decides the page to show, and a language change renames the menu entries. The back button
 * goes through OnClose, which also saves the preferences.
 */
#include "features/settings/SystemSettingV2Screen.h"

#include "account/LoginScreen.h"
#include "account/ProxyUser.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "core/TransformExtension.h"
#include "data/Language.h"
#include "engine/scene/Device.h"
#include "engine/ui/UIRoot.h"
#include "features/settings/SettingScreenV2Control.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/AnnouncementPage.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/LanguageSwitches.h"

namespace {
// These values double as menu ids. Sound and Role have a page to show but no entry in kMenu.
enum Page : int32 { Game, Account, Sound, Role, KeyPage };
const Map<int32, const char*> kMenu = {
    {Game, "uiSettingBasis"}, {Account, "uiAccountSetting"}, {KeyPage, "UISetting_Keys"}};
}  // namespace

void SystemSettingV2Screen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  const bool isAtStart = static_cast<bool>(GameUIRoots::Get<LoginScreen>());
  for (auto& [page, title] : kMenu)
    if (page != Account || ProxyUser::Instance()->HaveLocalAccount()) control->leftMenu->AddPage(page, title, false);
  control->leftMenu->RepositionPage();
  control->leftMenu->SelectPage(0);
  BindClick(control->btnBack, On<&SystemSettingV2Screen::onClickBack>(this));
  control->leftMenu->SetOnSelectCallBack(On<&SystemSettingV2Screen::onClickLeftButton>(this));
  Listen(MsgConst::Msg_LanguageWordsSwitch, On<&SystemSettingV2Screen::OnLanguageWordsSwitchHandle>(this));
  BindClick(control->btnLogout, [](auto) { LogOutOfGame(); });
  SetComponentForPCVersion();
  // While the login screen exists, the log-out button stands in for the right-hand column and, if
  // it has a SetLabelLanguage, takes the exit text.
  Show(control->rightButtons, !isAtStart);
  Show(control->btnLogout, isAtStart);
  if (auto words = control->btnLogout->GetBelow<SetLabelLanguage>(true); isAtStart && words)
    words->SetKey("UISetting_ExitGame");
}

void SystemSettingV2Screen::onClickLeftButton(int32 sid) {
  // Side panels open at centerPoint, so switching pages puts them away too.
  TransformExtension::SetAllChildActive(control->rightButtons->centerPoint, false);
  Show(control->gameSetting, sid == Game);
  Show(control->accountInfo, sid == Account);
  Show(control->soundSetting, sid == Sound);
  Show(control->otherInfo, sid == Role);
  Show(control->buttonSetting, sid == KeyPage);
}

void SystemSettingV2Screen::OnLanguageWordsSwitchHandle() {
  auto menu = control->leftMenu;
  // Titles are looked up by the id a page carries, not by its position: without Account, KeyPage
  // has id 4 but sits at an index below 2.
  for (int32 i = 0; i < menu->actualPageCount; i++)
    menu->SetPageTitleByIndex(i, kMenu.Or(menu->menuPageList[static_cast<size_t>(i)]->AnnouncementID()));
}

void SystemSettingV2Screen::onClickBack() {
  Click();
  OnClose();
}

void SystemSettingV2Screen::OnClose() {
  ScreenBase::OnClose();
  QevPlayerPrefs::Instance()->Save();  // whatever happens to the game from now on
}

void SystemSettingV2Screen::OnUseGiftCode(bool isSuccess) {
  GameUIRoots::ShowDialogEx("", GetUIText(isSuccess ? "uiSettingCDK_SubDesc_2" : "uiSettingCDK_SubDesc_3"),
                            PopDlgStyle::PS_YES, nullptr);
}

// The frame keeps its shape inside of what the display can safely show.
void SystemSettingV2Screen::FitScreen() {
  auto root = mPanelRoot->GetAbove<UIRoot>();
  // A root fitted to neither side leaves all sizes as they are.
  if (!root || (!root->fitHeight && !root->fitWidth)) return;
  const float width = static_cast<float>(Display::width), height = static_cast<float>(Display::height);
  const Rect safe = Display::SafeArea();
  auto& frame = *control->fitScreen;
  if (root->fitHeight) {
    // A safe area of the full width gives 2400 / 1080 * 640, about 1422; one of 90 percent gives
    // about 1280. The float division comes first, so the constants are not cut to whole numbers.
    frame.SetSize(ToInt(safe.width / width * 2400 / 1080 * 640), 640);
    if (control->fullFitScreen) control->fullFitScreen->SetSize(frame.Width(), ToInt(640 / mPanelRoot->localScale.x));
  } else {
    // Here the width stays 1422 and the height follows the safe share, about 640 for all of it.
    // fullFitScreen ignores the safe area: a 1920 by 1080 display gives it a height of about 800.
    frame.SetSize(1422, ToInt(safe.height / height * 1080 / 2400 * 1422));
    if (control->fullFitScreen) control->fullFitScreen->SetSize(1422, ToInt(height / width * 1422));
  }
}

void SystemSettingV2Screen::SetComponentForPCVersion() {
  if (auto screen = control->fullFitScreen) Tie(control->leftMenuBG, screen->object, {0, 0}, {0, 288}, {0, 0}, {1, 0});
}

SCREEN(SystemSettingV2Screen);
