#pragma once
#include "ui/Screen.h"

class StartPanelScreenControl;

// Leads on to the login as soon as it is there.
class StartScreen final : public Screen<StartPanelScreenControl> {
  void OnLoadSuccess() override;
  void OnClickStart();
};
