/*
 * Runs the login screen: a main view with a guest panel or the list of known accounts, a login
 * view and a registration form. Each way in builds a reply handler with Remember and sends its
 * request through Ask, which first connects to the gate if need be. All replies end in OnLoggedIn,
 * which stores the account and closes the screen. ProxyUser holds the remembered names and
 * passwords that the views are filled from.
 */
#include "account/AccountLogin.h"

#include "account/AccountLoginControl.h"
#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "core/MsgConst.h"
#include "data/Language.h"
#include "db/db_game.pb.h"
#include "net/GatewayServer.h"
#include "net/records/Login.h"
#include "net/send/Login.h"
#include "net/web/WebReqBase.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

// ---- Known accounts

void AccountHistoryLogin::Start() {
  auto user = ProxyUser::Instance();
  AccountList->Clear();
  // The current account goes first and is left out of the history below, so it isn't listed twice
  // and becomes the one selected.
  if (user->HaveLocalAccount()) AccountList->AddItem(user->AccountName(), user->AccountPassword());
  for (auto& name : user->HistoryAccount())
    if (!name.empty() && name != user->AccountName()) AccountList->AddItem(name, user->GetHistoryAccountPass(name));
  if (!AccountList->items.empty()) AccountList->SetValue(AccountList->items[0]);
}

void AccountHistoryLogin::Update() {
  // A negative height turns the arrow upside down while a list is open.
  if (ArrowSpr) ArrowSpr->object->localScale = Vector3{1, PopupList::open ? -1.0f : 1.0f, 1};
}

// ---- The screen

void AccountLogin::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto known = control->AHLControl;
  auto fresh = control->RegisterControl;
  // Makes a click handler that leads to the given view. The view is copied into it, since the
  // handler outlives this call.
  auto go = [this](View view) {
    return Action<Handle<SceneObject>>(this, [this, view] {
      Click();
      ShowView(view);
    });
  };
  BindClick(control->btnBack, On<&AccountLogin::GoBack>(this));
  BindClick(control->picMask, On<&AccountLogin::GoBack>(this));
  BindClick(control->btnLogin, On<&AccountLogin::OnClickedLogin>(this));
  BindClick(control->btnTourist, On<&AccountLogin::OnClickTourist>(this));
  BindClick(control->btn2LoginPanel, go(View::Login));
  BindClick(known->BtnChangeAccount, go(View::Login));
  BindClick(control->btn2Regiest, go(View::Register));
  BindClick(known->BtnRegist, go(View::Register));
  BindClick(control->ReturnBtn, go(View::Main));
  BindClick(fresh->btnLogin, go(View::Main));
  BindClick(known->BtnLogin, On<&AccountLogin::OnClickHistoryLogin>(this));
  BindClick(fresh->btnRegister, On<&AccountLogin::OnClickedRegister>(this));
  BindClick(fresh->BtnShowPass, On<&AccountRegisterControl::ShowPassword>(fresh.Get()));
  RefeshAccInfoDisplay();
  SetTxt(fresh->lbRegister, GetUIText("uiRegisterCreate"));
  Listen(MsgConst::Msg_SyncLoginRoleInfoToSrv, On<&AccountLogin::OnNotRegistered>(this));
  // Comes after the texts are set, and leaves just one of the views showing.
  ShowView(View::Main);
}

void AccountLogin::InitLanguage() {
  ScreenBase::InitLanguage();
  const std::pair<Handle<Label>, const char*> texts[] = {
      {control->lbBtnTourst, "uiAccountBtnTourst"},           {control->lbBtnLogin, "uiAccountBtnLogin"},
      {control->lbBtnLoginOther, "uiAccountBtnLogin"},        {control->lbBtnRegister, "uiAccountBtnRegister"},
      {control->lbBtnRegisterNew, "uiAccountBtnRegister"},    {control->lbBtnEnter, "uiAccountBtnEnter"},
      {control->lbChangeAccount, "uiAccountLoginTitle"},      {control->lbBtnChangeAccount, "uiSettingSwitchArchive"},
      {control->lbRegisterAccount, "uiAccountRegisterTitle"},
  };
  for (auto& [label, key] : texts) SetTxt(label, GetUIText(key));
  const std::pair<Handle<InputField>, const char*> hints[] = {
      {control->inAccUname, "uiAccountInputName"},
      {control->inPassword, "uiAccountInputPassword"},
      {control->RegisterControl->inNickname, "uiAccountInputName"},
      {control->RegisterControl->inPassword, "uiAccountInputPassword"},
  };
  for (auto& [input, key] : hints) {
    input->defaultText = GetUIText(key);
    input->UpdateLabel();
  }
}

void AccountLogin::ShowView(View view) {
  // The first name in the history decides what the main view offers: if it is empty, the guest
  // panel, otherwise the list of accounts.
  const std::string last = ProxyUser::Instance()->HistoryAccount()[0];
  const bool isGuest = view == View::Main && last.empty();
  // This also holds for an empty name, so the guest panel gets the same tip as an account whose
  // name is all digits.
  const bool isNumber = std::ranges::all_of(last, [](char c) { return c >= '0' && c <= '9'; });  // as guests have
  Show(control->TourstPanel, isGuest);
  Show(control->AHLControl, view == View::Main && !isGuest);
  Show(control->LogininPanel, view == View::Login);
  Show(control->ReturnBtn, view == View::Login);
  Show(control->RegisterControl, view == View::Register);
  Show(control->AccUname, view != View::Register);
  Show(control->tipText, view != View::Register);  // the form has its own
  Show(control->Title, !isGuest && view != View::Register);
  // The tip has to follow the Show calls above, because ShowTip picks its label by whether the
  // form is active.
  if (view == View::Register)
    RefeshTip("uiRegisterSubDesc_1");
  else if (view == View::Main && isNumber)
    RefeshTip("uiLoginDesc");
  else
    control->tipText->SetText("");
}

void AccountLogin::RefeshAccInfoDisplay() {
  auto user = ProxyUser::Instance();
  auto& account = AccountSystem::Instance()->accountData();
  control->AccUid->SetText(user->isRegisterAccount() ? std::to_string(account.role_id()) : GetUIText("uiLoginNoInfo"));
  // Prefers the name in the account data, then the one remembered on this device if an account is
  // logged in, and else says that there is none.
  control->AccUname->SetText(user->isRegisterAccountAndName() ? account.uname()
                             : AppGlobal::HaveAccountLogin()  ? user->AccountName()
                                                              : GetUIText("uiLoginNoInfo"));
}

void AccountLogin::ShowTip(const std::string& text) {
  // The form covers the tip with a label of its own, so the text goes to whichever of the two can
  // be seen.
  auto fresh = control->RegisterControl;
  (fresh->object->ActiveSelf() ? fresh->tipText : control->tipText)->SetText(text);
}
void AccountLogin::RefeshTip(const std::string& key) { ShowTip(GetUIText(key)); }

// ---- Logging in

void AccountLogin::OnClickedLogin() {
  Click();
  // Stands while the request is under way; each failed check below replaces it and sends nothing.
  RefeshTip("uiLoginSubDesc_1");
  const std::string password = control->inPassword->Value(), name = control->inAccUname->Value();
  if (name.empty()) return RefeshTip("uiLoginSubDesc_2");
  // A name of a single unit is refused here, with another tip than an empty one.
  if (Units(name) == 1) return RefeshTip("uiLoginSubDesc_3");
  if (password.empty()) return RefeshTip("uiLoginSubDesc_4");
  Login(password, name);
}

void AccountLogin::OnClickHistoryLogin() {
  auto accounts = control->AHLControl->AccountList;
  // Start stored each password as the data of its item and the name as its value, so the selected
  // item yields both. Without data the password is empty.
  Login(accounts->Data().Or(std::string()), accounts->Value());
}

// With a valid gate the request is made at once, otherwise the routine below connects first. The
// request may thus run after the caller has returned, so it must own what it uses: the lambdas
// passed here copy their strings.
void AccountLogin::Ask(Action<> request) {
  if (GameAppStateManager::Instance()->IsGateValid()) return request();
  StartRoutine(ConnectAndAsk(request));
}
Routine AccountLogin::ConnectAndAsk(Action<> request) {
  auto states = GameAppStateManager::Instance();
  // The request is handed over with the connection; this routine doesn't call it itself. It waits
  // until the gateway's waiting sign is gone and then only reports if there is still no gate.
  states->ConnectHttpLink(request);
  AWAIT(Until([] { return !UINetWaitting::GetTagExist(GatewayServer::kWait); }));
  if (!states->IsGateValid()) RefeshTip("uiLoginSubDesc_8");
}

void AccountLogin::OnNotRegistered() {
  // The message is of interest only where an account can be created: beside the guest panel or in
  // the form.
  if (control->TourstPanel->ActiveSelf() || control->RegisterControl->object->ActiveSelf())
    RefeshTip("uiRegisterFailed");
}

void AccountLogin::Login(const std::string& pswd, const std::string& accuname) {
  auto loggedIn = Remember(pswd, accuname);
  Ask([=] { CClientSendMessage::SendLoginAccountReq(pswd, accuname, "", SocketLoginType::accountname, "", loggedIn); });
}

void AccountLogin::OnClickTourist() {
  // A guest registers with no name and no password, and with a 1 where the form sends 0.
  // OnLoggedIn then gets two empty strings and stores neither.
  Ask([loggedIn = Remember("", "")] { CClientSendMessage::SendAccountRegisterReq("", "", 1, loggedIn); });
}

CClientSendMessage::LoggedIn AccountLogin::Remember(const std::string& pswd, const std::string& accuname) {
  // Name and password are copied into the handler, because the reply doesn't bring them back and
  // the input fields may have changed by then.
  return {this, [=, this](const Shared<RecAccountRoleList>& reply) { OnLoggedIn(reply, pswd, accuname); }};
}
void AccountLogin::OnLoggedIn(const Shared<RecAccountRoleList>& reply, const std::string& pswd,
                              const std::string& accuname) {
  RefeshAccInfoDisplay();  // whoever was logged in no longer is
  // No reply at all gets the same tip as a gate that can't be reached.
  if (!reply) return RefeshTip("uiLoginSubDesc_8");
  if (reply->result != 0) return;  // its reason stands there
  auto user = ProxyUser::Instance();
  // Blank credentials, as a guest has, must not overwrite the remembered account or enter the
  // history. The ids below are stored in either case.
  if (!Trim(accuname).empty() && !Trim(pswd).empty()) {
    user->SetAccountPassword(pswd);
    user->SetAccountName(accuname);
    user->AddHistoryAccount(accuname, pswd);
  }
  user->SetAccountID(reply->AccountId);
  user->SetAppleGameCenterPlayerID(reply->appleGameCenterPlayerId);
  RefeshTip("uiLoginSubDesc_12");
  Tip("uiLoginSubDesc_12");
  // Closing comes last, when everything from the reply has been stored.
  GoBack();
}

void AccountLogin::OnClickedRegister() {
  Click();
  auto fresh = control->RegisterControl;
  RefeshTip("uiRegisterSubDesc_3");
  if (!WebReqBase::IsNetReachable()) return RefeshTip("uiRegisterSubDesc_4");
  const std::string name = fresh->inNickname->Value(), password = fresh->inPassword->Value();
  using namespace AccountRules;
  // All three checks run, and the first that has something to say is shown, so their order sets
  // which complaint comes first. The form has one password field, which therefore stands in for
  // its own repetition.
  for (const std::string& why : {CheckLength(password, password), CheckName(name), CheckPassword(password, password)})
    if (!why.empty()) return ShowTip(why);
  // The handler is made before Ask, with the values that were checked; typing on while the gate
  // connects doesn't change what is sent.
  Ask([=, loggedIn = Remember(password, name)] {
    CClientSendMessage::SendAccountRegisterReq(name, password, 0, loggedIn);
  });
}

SCREEN(AccountLogin);
