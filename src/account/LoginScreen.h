#pragma once
#include "ui/ScreenBase.h"
#include "account/LoginPanel.h"

class LoginScreen : public ScreenBase {
 public:
  Handle<LoginPanel> loginPanel;
};
