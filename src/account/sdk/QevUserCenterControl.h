/*
 * Holds the widget handles of the user centre and of a single option button in it. There is a
 * panel for the options, one for help and two for changing the phone, with separate code fields,
 * resend labels and countdowns for the old and the new number. Neither class acts on its widgets.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class QevSDKOptionBtnControl final : public UIControlBase {
 public:
  Handle<Sprite> spOptionIcon, spOptionArrow;
  Handle<Label> lbOptionName;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spOptionIcon", spOptionIcon)("lbOptionName", lbOptionName)("spOptionArrow", spOptionArrow);
  }
};

class QevSDKUserCenterControl final : public UIControlBase {
 public:
  Handle<SceneObject> goOptionListPanel, goModifyPhonePanel, goNewPhonePanel, goHelpPanel;
  Handle<Sprite> spBack, spUserIcon, spSwitchAccount, spOldNextStep, spNewNextStep;
  /* goOldCountDown and goNewCountDown are labels in spite of their prefix, so a text can be set on
     them directly; goCountTime of the login screen is a scene object. */
  Handle<Label> lbUserName, lbOldPhone, lbOldResend, goOldCountDown, lbOldEnconterProblem, lbNewResend, goNewCountDown,
      lbNewEnconterProblem, lbHelpContent;
  Handle<InputField> ipOldVerifyCode, ipNewPhone, ipNewVerifyCode;
  Handle<Grid> gdOption;
  Handle<QevSDKOptionBtnControl> goOptionBtn;

  /* A new handle has to be added here too, or the FieldList never learns of it. */
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spBack", spBack)("spUserIcon", spUserIcon)("lbUserName", lbUserName)("spSwitchAccount", spSwitchAccount);
    f("goOptionListPanel", goOptionListPanel)("goModifyPhonePanel", goModifyPhonePanel);
    f("goNewPhonePanel", goNewPhonePanel)("goHelpPanel", goHelpPanel)("gdOption", gdOption)("goOptionBtn", goOptionBtn);
    f("lbOldPhone", lbOldPhone)("ipOldVerifyCode", ipOldVerifyCode)("lbOldResend", lbOldResend);
    f("goOldCountDown", goOldCountDown)("spOldNextStep", spOldNextStep)("lbOldEnconterProblem", lbOldEnconterProblem);
    f("ipNewPhone", ipNewPhone)("ipNewVerifyCode", ipNewVerifyCode)("lbNewResend", lbNewResend);
    f("goNewCountDown", goNewCountDown)("spNewNextStep", spNewNextStep)("lbNewEnconterProblem", lbNewEnconterProblem);
    f("lbHelpContent", lbHelpContent);
  }
};
