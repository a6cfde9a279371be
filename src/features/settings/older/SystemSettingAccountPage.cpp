/*
 * Shows the player's account and lets them log out, upload saves, register or set a new password.
 * A password change runs through a chain of answers: OnClickedCpSubmit checks the input, a guest's
 * name is sent first, ChangePass takes that answer, ChangePassword sends the password and GetRes
 * ends it. The input fields hold the state between these steps, so they must keep their contents
 * until GetRes.
 */
#include "account/AccountRegisterControl.h"
#include "account/ProxyUser.h"
#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "features/settings/AccountPages.h"
#include "features/settings/older/PageControls.h"
#include "features/settings/older/SettingPages.h"
#include "net/records/LoginRequests.h"
#include "net/records/ServerControl.h"
#include "net/send/Login.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class AccountRegister;
class SystemSettingScreen;
using Page = SystemSettingAccountPage;

void Page::Start() {
  mControls = Get<AccountSettingControl>();
  auto& c = *mControls;
  for (auto& button : {c.btnSwitchAcc, c.btnLogin}) BindClick(button, [](auto) { LogOutOfGame(); });
  BindClick(c.btnUpload, On<&Page::OnClickedUpload>(this));
  BindClick(c.btnChangePassword, On<&Page::OnClickedChangePswd>(this));
  BindClick(c.btnCpBack, On<&Page::OnClickedCpBack>(this));
  BindClick(c.btnCpSubmit, On<&Page::OnClickedCpSubmit>(this));
  BindClick(c.btnNeedRegister, On<&Page::OnClickedNeedRegister>(this));
  Show(c.ChangePasswordPanel, false);
  Refresh();
}

void Page::Refresh() {
  auto& c = *mControls;
  auto user = ProxyUser::Instance();
  const bool canLogIn = user->ServerControl->SwitchControl.LoginBtn == 1;
  // The panel is hidden only for a registered account with the login switch on. With the switch
  // off it stays up without the register button, and the labels below are not filled.
  Show(c.NeedLoginPanel, !canLogIn || !user->isRegisterAccountAndName());
  Show(c.btnNeedRegister, canLogIn);
  if (!canLogIn) return;
  c.lbAccountID->SetText(user->AccountID());
  c.lbNickName->SetText(user->AccountName());
  c.lbPassWord->SetText("********");  // whatever it is
}

void Page::OnClickedNeedRegister() {
  Click();
  GameUIRoots::Open<AccountRegister>();
  GameUIRoots::Close<SystemSettingScreen>();
}

void Page::OnClickedUpload() {
  Click();
  ProxyUser::Instance()->ReqUploadSaves();
}

// ---- A new password, and for a guest a name

void Page::OnClickedChangePswd() {
  Click();
  Show(mControls->ChangePasswordPanel, true);
  // OnClickedCpSubmit reads this visibility back to decide whether a name is needed.
  Show(mControls->inName, ProxyUser::Instance()->IsTourst());
}

void Page::OnClickedCpBack() {
  // Also the tidying up after a successful change, called by GetRes.
  Show(mControls->ChangePasswordPanel, false);
  mControls->inPassword1->SetValue("");
  mControls->inPassword2->SetValue("");
  mControls->tipText->SetText("");
}

void Page::OnClickedCpSubmit() {
  Click();
  auto& c = *mControls;
  const std::string password = c.inPassword1->Value(), name = c.inName->Value();
  const bool needsName = c.inName->object->ActiveSelf();
  // An empty text means that the input passed. The name is looked at only when the passwords are
  // fine, so one complaint shows at a time.
  std::string why = AccountRules::CheckPassword(password, c.inPassword2->Value());
  if (why.empty() && needsName && name.empty()) why = GetUIText("uiRegisterDesc");
  // This tip stands while the requests are under way, until an answer replaces or clears it.
  c.tipText->SetText(why.empty() ? GetUIText("uiSettingAccountTips_3") : why);
  if (!why.empty()) return;
  if (!needsName) return ChangePassword();
  CClientSendMessage::SendChangeAccountNameReq({name}, On<&Page::ChangePass>(this));
}

void Page::ChangePassword() {
  CClientSendMessage::SendChangeAccountPasswordReq({mControls->inPassword1->Value()}, On<&Page::GetRes>(this));
}

void Page::ChangePass(int32 result) {
  // A refused name ends the chain here, before any password is sent.
  if (result != 0) return mControls->tipText->SetText(GetUIText("uiSettingAccountSub_7"));
  ProxyUser::Instance()->autoGen = 0;
  ChangePassword();
}

void Page::GetRes(int32 result) {
  // On failure the panel and its inputs stay as they are for another try.
  if (result != 0) return mControls->tipText->SetText(GetUIText("uiSettingAccountSub_7"));
  OnClickedCpBack();
  Refresh();
}
