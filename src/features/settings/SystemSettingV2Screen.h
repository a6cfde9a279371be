#pragma once
#include "ui/ScreenBase.h"

// Settings of the game and of the device.
class SystemSettingV2Screen : public ScreenBase {
 public:
  void OnUseGiftCode(bool isSuccess) { NOT_SHOWN; }
};
