#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class SettingScreenV2Control;

// Settings of the game and of the device. It opens above the start, too.
class SystemSettingV2Screen final : public Screen<SettingScreenV2Control> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;
  void FitScreen() override;
  static void OnUseGiftCode(bool isSuccess);  // says how it went

 private:
  void onClickBack();
  void onClickLeftButton(int32 sid);
  void OnLanguageWordsSwitchHandle();
  void SetComponentForPCVersion();
};
