/*
 * Binds the login screen's controls by name, those of the base class first.
 */
#pragma once
#include "account/login/LoginPanelControl.h"

class LoginScreenControl2 final : public UIControlBase {
 public:
  Handle<LoginPanelControl> goLogin;  // the panel sits beside it
  Handle<Label> lbBtnSwitchAcc;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // lbBtnSwitchAcc may be missing, so users check it first.
    f("goLogin", goLogin)("lbBtnSwitchAcc", lbBtnSwitchAcc, Optional);
  }
};
