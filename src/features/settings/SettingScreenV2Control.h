/*
 * Gives the settings screen one set of handles to its frame, left menu, back and log-out buttons,
 * right-hand button column and five content pages, and names each of them once for the field list.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/settings/AccountPages.h"
#include "features/settings/GameSettingPage.h"
#include "features/settings/KeySettingPage.h"
#include "features/settings/SystemSettingV2RightButtons.h"
#include "features/settings/SystemSettingV2SoundSetting.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/LeftMenuGeneral.h"

class SettingScreenV2Control final : public UIControlBase {
 public:
  Handle<Widget> fitScreen, fullFitScreen;
  Handle<LeftMenuGeneral> leftMenu;
  Handle<Widget> leftMenuBG;
  Handle<SceneObject> btnBack, btnLogout;
  Handle<SystemSettingV2RightButtons> rightButtons;
  Handle<SystemSettingV2GameSetting> gameSetting;
  Handle<SystemSettingV2Account> accountInfo;
  Handle<SystemSettingV2SoundSetting> soundSetting;
  Handle<SystemSettingV2OtherInfo> otherInfo;
  Handle<SystemSettingV2ButtonSetting> buttonSetting;

  /* The base class lists its fields first. A new handle needs an entry here too. fullFitScreen is
     the one marked Optional, so code that uses it has to test it first. */
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("fitScreen", fitScreen)("fullFitScreen", fullFitScreen, Optional)("leftMenu", leftMenu)("leftMenuBG", leftMenuBG);
    f("btnBack", btnBack)("btnLogout", btnLogout)("rightButtons", rightButtons)("gameSetting", gameSetting);
    f("accountInfo", accountInfo)("soundSetting", soundSetting)("otherInfo", otherInfo)("buttonSetting", buttonSetting);
  }
};
