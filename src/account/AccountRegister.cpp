/*
 * Lets a guest register an account, and holds the name and password rules and the form that go
 * with it. A click on register checks the name, sends the request and waits for OnLoggedIn, which
 * closes the screen or shows why it failed. Random names come from a stock in ProxyUser that is
 * filled by a web request when it runs out. A changed account name is stored on this device after
 * the server has accepted it. Progress and errors share one tip label, so the latest message
 * replaces the one before.
 */
#include "account/AccountRegister.h"

#include "account/AccountRegisterControl.h"
#include "account/AccountRequests.h"
#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "data/Language.h"
#include "features/guide/GuideTypes.h"
#include "features/settings/older/SystemSettingScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/Login.h"
#include "net/send/Login.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

// A declaration is enough for these screens, since they serve here as template arguments to Open.
class AccountLogin;
class SystemSettingV2Screen;

// ---- What both screens have

void AccountRegisterControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  // Required are btnRegister, inNickname, inPassword and tipText. The rest may be missing, so this
  // code reaches it through BindClick, SetTxt and Show or tests it first.
  f("btnBack", btnBack, Optional)("btnRegister", btnRegister)("lbRegister", lbRegister, Optional);
  f("btnRandom", btnRandom, Optional)("inNickname", inNickname)("inNickname2", inNickname2, Optional);
  f("inPassword", inPassword)("tipText", tipText)("lbCreateAccount", lbCreateAccount, Optional);
  f("lbWriteYourName", lbWriteYourName, Optional)("lbBtnLater", lbBtnLater, Optional);
  f("lbAccountNameDes", lbAccountNameDes, Optional)("PicBgFrame", PicBgFrame, Optional);
  f("ScreenShot", ScreenShot, Optional)("btnConfirmSS", btnConfirmSS, Optional)("btnCancelSS", btnCancelSS, Optional);
  f("btnLogin", btnLogin, Optional)("BtnShowPass", BtnShowPass, Optional);
}

// Flips the field between hidden and readable. UpdateLabel redraws what has already been typed,
// and the icon follows the new state if the button exists.
void AccountRegisterControl::ShowPassword() {
  inPassword->isPassword = !inPassword->isPassword;
  if (BtnShowPass) BtnShowPass->spriteName = inPassword->isPassword ? "Icon_Eye" : "Icon_EyeOff";
  inPassword->UpdateLabel();
}

// The space is one of them. Names and passwords share this set, and passwords exclude the line
// break as well.
constexpr const char* kForbidden = "\"' [{]}|:,\\";

// Tests run from the length to the characters, and the first reason found is returned. Counted by
// Units, 2 to 8 are accepted: "A" gives uiRegisterSubDesc_7, a name of nine gives
// uiRegisterSubDesc_6.
std::string AccountRules::CheckName(const std::string& name) {
  const size_t length = Units(name);
  if (length == 0) return GetUIText("uiRegisterSubDesc_5");
  if (length > 8) return GetUIText("uiRegisterSubDesc_6");
  if (length == 1) return GetUIText("uiRegisterSubDesc_7");
  return CommonUtil::FindForbidden(name, kForbidden);
}

// The lower limit is read from the first text and the upper one from the second. CheckPassword
// also demands that both are equal, so what passes there has 6 to 12 units.
std::string AccountRules::CheckLength(const std::string& password, const std::string& repeated) {
  if (Units(password) < 6) return GetUIText("uiSettingAccountSub_1");
  return Units(repeated) > 12 ? GetUIText("uiSettingAccountSub_2") : "";
}

// Length comes first, then equality, then characters, so a short password that was also repeated
// wrongly is reported as short. find_first_of looks for any single character of the set, not for
// the whole string.
std::string AccountRules::CheckPassword(const std::string& password, const std::string& repeated) {
  if (std::string why = CheckLength(password, repeated); !why.empty()) return why;
  if (password != repeated) return GetUIText("uiSettingAccountSub_3");
  const bool isFine = password.find_first_of(std::string(kForbidden) + "\n") == std::string::npos;
  return isFine ? "" : GetUIText("uiSettingAccountSub_4");
}

// ---- The screen

void AccountRegister::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // Cancel just goes back, whereas btnBack goes through OnFinishReg and so ends the guide step
  // too.
  BindClick(control->btnCancelSS, On<&AccountRegister::GoBack>(this));
  BindClick(control->btnConfirmSS, On<&AccountRegister::OnClickedConfirmScreenShot>(this));
  BindClick(control->btnBack, On<&AccountRegister::OnFinishReg>(this));
  BindClick(control->btnLogin, On<&AccountRegister::OnClickSwitchAcc>(this));
  BindClick(control->BtnShowPass, On<&AccountRegisterControl::ShowPassword>(control.Get()));
  BindClick(control->btnRandom, On<&AccountRegister::OnClickedRandomNickname>(this));
  BindClick(control->btnRegister, On<&AccountRegister::OnClickedRegister>(this));
  SetTip("uiRegisterSubDesc_1");
  SetTxt(control->lbRegister, GetUIText("uiRegisterCreate"));
  SetTxt(control->inNickname2, "");
  // The picture question stays hidden until OnShowScreenShot puts it in place of the form's frame.
  Show(control->ScreenShot, false);
  Show(control->inNickname, true);
}

void AccountRegister::InitLanguage() {
  ScreenBase::InitLanguage();
  SetTxt(control->inNickname->label, GetUIText("uiRegisterInputTxt"));
  SetTxt(control->lbCreateAccount, GetUIText("uiRegisterTitle"));
  SetTxt(control->lbWriteYourName, GetUIText("uiRegisterDesc"));
  SetTxt(control->lbBtnLater, GetUIText("uiRegisterLate"));
  SetTxt(control->lbAccountNameDes, GetUIText("uiRegisterInfo"));
}

void AccountRegister::SetTip(const std::string& key) { control->tipText->SetText(GetUIText(key)); }

void AccountRegister::OnClickedRegister() {
  Click();
  // Shown before the checks, so that a failed check overwrites it and a request under way leaves
  // it standing.
  SetTip("uiRegisterSubDesc_3");
  if (!WebReqBase::IsNetReachable()) return SetTip("uiRegisterSubDesc_4");
  const std::string name = control->inNickname->Value();
  if (const std::string why = AccountRules::CheckName(name); !why.empty()) return control->tipText->SetText(why);
  CClientSendMessage::SendAccountRegisterReq(name, control->inPassword->Value(), 0,
                                             On<&AccountRegister::OnLoggedIn>(this));
}

// An empty reply leaves the tip as it is. Result 0 closes the screen; other results keep it open
// for another try.
void AccountRegister::OnLoggedIn(const Shared<RecAccountRoleList>& reply) {
  if (!reply) return;
  if (reply->result != 0) return SetTip("uiRegisterFailed");
  OnClose();
}

// The server is asked when the stock is empty; otherwise a click uses up one name already at hand.
void AccountRegister::OnClickedRandomNickname() {
  Click();
  if (!ProxyUser::Instance()->RandomNames.empty()) return OnRandomNameSuccess();
  ReqRandName request;
  request.ReqSuccessCallback =
      Action<const Shared<RecRoleRandName>&>(this, [this](const Shared<RecRoleRandName>& reply) {
        // Stored before the test, because OnRandomNameSuccess reads the stock and not the reply.
        // An empty list must not get there.
        ProxyUser::Instance()->RandomNames = reply->nameList;
        reply->nameList.empty() ? SetTip("uiRegisterSubDesc_14") : OnRandomNameSuccess();
      });
  request.ReqFailedCallback = Action<int32>(this, [this](int32) { SetTip("uiRegisterSubDesc_14"); });
  request.HttpRequest();
}

// Needs a stock that isn't empty, as front() has no meaning otherwise; both callers see to that.
// From {A, B} the field gets A and {B} is left for the next click.
void AccountRegister::OnRandomNameSuccess() {
  auto& names = ProxyUser::Instance()->RandomNames;
  control->inNickname->SetValue(names.front());
  names.erase(names.begin());
  SetTip("uiRegisterSubDesc_1");  // what was wrong with another name doesn't count for this one
}

// The leading :: picks the request type, since this method has the same name. The name is copied
// into the callback, which runs after this call has returned.
void AccountRegister::ReqChangeACCName(const std::string& accountname) {
  ::ReqChangeACCName request;
  request.AccountName = accountname;
  request.ReqSuccessCallback = Action<const Shared<RecChangeACCName>&>(this, [this, accountname](const auto&) {
    SetTip("uiRegisterSubDesc_11");
    // The local record follows the server's consent, so a refused name leaves it unchanged.
    AccountSystem::Instance()->SetUname(accountname);
    OnFinishReg();
    ProxyUser::Instance()->ReqServerControl(nullptr, nullptr);
  });
  request.ReqFailedCallback = Action<int32>(this, [this](int32 code) {
    constexpr int32 kTaken = -172002;
    // A taken name gets a tip of its own, as the player can help himself by choosing another;
    // other codes share a general one.
    SetTip(code == kTaken ? "uiRegisterSubDesc_12" : "uiRegisterSubDesc_13");
  });
  request.HttpRequest();
}

void AccountRegister::OnShowScreenShot() {
  Show(control->PicBgFrame, false);
  Show(control->ScreenShot, true);
}

void AccountRegister::OnClickSwitchAcc() {
  Click();
  GameUIRoots::Open<AccountLogin>();
  OnClose();
}

// The new account stands in the settings.
void AccountRegister::OnClickedConfirmScreenShot() {
  Click();
  // Settings that are already open are refreshed in place; otherwise the newer screen is opened.
  if (auto older = GameUIRoots::Get<SystemSettingScreen>())
    older->InitSelectColumnUserInfo();
  else
    GameUIRoots::Open<SystemSettingV2Screen>();
  GoBack();
}

// Reached by the back button and after a successful change of name; both count as the end of this
// guide step.
void AccountRegister::OnFinishReg() {
  Store()->TriggerGuideEnd(GuideEndType::GuideEndType_RegisterSuccess, 0);
  GoBack();
}

SCREEN(AccountRegister);
