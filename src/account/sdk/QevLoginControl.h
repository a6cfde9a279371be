/*
 * Holds the handles to the widgets of the login screen and of one account row. Fields hands each
 * handle to a FieldList under the handle's own name, after the base class has handed over its own.
 * QevLoginScreen then works on the handles directly: it binds the clicks, fills the labels and
 * shows one panel at a time. Only the row has a method of its own, which fills it from a user.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

namespace QevSDK {
struct User;
}

// A remembered account.
class QevSDKUserInfoItemControl final : public UIControlBase {
 public:
  Handle<Sprite> spItemBg, spUserIcon, spOfentTag, spDropDownArrow, spDeleteBtn;
  Handle<Label> lbUserName, lbLastLoginTime;
  // The account that Show put in last. Show reads from it at once, so it must not be given null.
  Shared<QevSDK::User> user;

  // With isHead the item stands on the login panel and has the arrow that opens the list; the rows
  // of the list go without it.
  void Show(Shared<QevSDK::User> newUser, bool isHead);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spItemBg", spItemBg)("spUserIcon", spUserIcon)("lbUserName", lbUserName)("lbLastLoginTime", lbLastLoginTime);
    f("spOfentTag", spOfentTag)("spDropDownArrow", spDropDownArrow)("spDeleteBtn", spDeleteBtn);
  }
};

class QevSDKLoginControl final : public UIControlBase {
 public:
  // goNormalState and goDeleteState take turns: SetDeleteMode shows one and hides the other.
  Handle<SceneObject> goMask, goLoginScreen, goLoginTipBar, goAntiAddictionScreen, goInputPhonePanel, goVerifyCodePanel,
      goMoreInfoPanel, goUserLoginPanel, goUserListPanel, goCountTime, goOptions, goNormalState, goDeleteState;
  Handle<Sprite> spBack, spClose, spNextStep, spDropDown, spLogin, spWelcomeUserIcon, spExitGame, spSubmitRealNameInfo,
      spAddNewAccount, spDeleteRecord;
  Handle<InputField> ipPhoneNum, ipVerifyCode, ipRealName, ipIdentity;
  Handle<Toggle> tgPolicyAgree;
  Handle<Label> lbUserPolicy, lbPricacyPolicy, lbSendTip, lbResend, lbCountTime, lbEncounterProblem, lbSwitchAccount,
      lbWelcomeUserName, lbDeleleFinish;
  // Label i shows character i of ipVerifyCode, and labels beyond the typed text stay blank.
  std::vector<Handle<Label>> lbVerifyCodeLine;  // a digit each
  // goHeadUserItem shows the chosen account, while userListItemControl is the pattern that is
  // copied into gdUserList for each row.
  Handle<QevSDKUserInfoItemControl> goHeadUserItem, userListItemControl;
  Handle<Grid> gdUserList;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("goMask", goMask)("goLoginScreen", goLoginScreen)("goLoginTipBar", goLoginTipBar)("spBack", spBack);
    f("goAntiAddictionScreen", goAntiAddictionScreen)("goInputPhonePanel", goInputPhonePanel)("spClose", spClose);
    f("goVerifyCodePanel", goVerifyCodePanel)("goMoreInfoPanel", goMoreInfoPanel)("goUserLoginPanel", goUserLoginPanel);
    f("goUserListPanel", goUserListPanel)("ipPhoneNum", ipPhoneNum)("spNextStep", spNextStep);
    f("tgPolicyAgree", tgPolicyAgree)("lbUserPolicy", lbUserPolicy)("lbPricacyPolicy", lbPricacyPolicy);
    f("lbSendTip", lbSendTip)("lbResend", lbResend)("goCountTime", goCountTime)("lbCountTime", lbCountTime);
    f("ipVerifyCode", ipVerifyCode)("lbVerifyCodeLine", lbVerifyCodeLine, 4)("lbEncounterProblem", lbEncounterProblem);
    f("goHeadUserItem", goHeadUserItem)("spDropDown", spDropDown)("spLogin", spLogin);
    f("lbSwitchAccount", lbSwitchAccount)("spWelcomeUserIcon", spWelcomeUserIcon)("lbWelcomeUserName",
                                                                                  lbWelcomeUserName);
    f("ipRealName", ipRealName)("ipIdentity", ipIdentity)("spExitGame", spExitGame);
    f("spSubmitRealNameInfo", spSubmitRealNameInfo)("goOptions", goOptions)("goNormalState", goNormalState);
    f("goDeleteState", goDeleteState)("spAddNewAccount", spAddNewAccount)("spDeleteRecord", spDeleteRecord);
    f("lbDeleleFinish", lbDeleleFinish)("gdUserList", gdUserList)("userListItemControl", userListItemControl);
  }
};
