#pragma once
#include "account/LoginPanel.h"

class LoginScreen : public Object {
 public:
  static constexpr const char* kPath = "$Login/LoginScreen";
  Handle<LoginPanel> loginPanel;
};
