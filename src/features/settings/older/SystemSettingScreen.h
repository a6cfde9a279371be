#pragma once
#include "ui/Screen.h"

class SettingScreenControl;
class SystemSettingGameSettingPage;

// Settings as they were before SystemSettingV2Screen. No button leads here.
class SystemSettingScreen final : public Screen<SettingScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void InitSelectColumnUserInfo();  // starts with the account

 private:
  void ShowPages();
  void OnClickedBack();
  void OnClickedGift();
  void OnClickedGiftBack();
  void OnClickedReqPickCDKey();
  Handle<SystemSettingGameSettingPage> gameSettingPage;
};
