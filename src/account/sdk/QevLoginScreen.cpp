/*
 * Runs the login by phone, from the click to the moment when QevCore is told who logged in. The
 * panels lie on a stack: SwitchPanel opens one, BackPanel leaves it, and both let OnShown prepare
 * what is on top. A code or a remembered token is checked through QevCore; on success the user
 * becomes the current one, the screen closes and NotifyLogin follows, in that order. The list of
 * accounts edits the history that UserManager holds and has it saved when delete mode ends.
 */
#include "account/sdk/QevLoginScreen.h"

#include "account/sdk/QevCommonUtil.h"
#include "account/sdk/QevLoginControl.h"
#include "account/sdk/UserManager.h"
#include "core/TimerBehaviour.h"
#include "data/Language.h"
#include "engine/platform/WebView.h"
#include "engine/scene/World.h"
#include "engine/ui/ScrollView.h"
#include "lang/Text.h"
#include "net/web/WebServices.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using QevSDK::User, QevSDK::UserManager;

// The delete button starts hidden whatever the mode is, so SetDeleteMode has to run after new rows
// are made.
void QevSDKUserInfoItemControl::Show(Shared<User> newUser, bool isHead) {
  user = newUser;
  lbUserName->SetText(user->DisplayName());
  lbLastLoginTime->SetText(
      GetUIText("sdkLastLogin", {QevSDK::QevCommonUtil::GetHowLongSinceLastTime(user->lastLoginTimestamp)}));
  spUserIcon->spriteName = UserManager::GetIconNameByUser(*user);
  ::Show(spOfentTag, user == UserManager::Instance()->GetOftenLoginUser());
  ::Show(spDropDownArrow, isHead);
  ::Show(spDeleteBtn, false);
}

namespace QevSDK {

// The key of the one countdown timer, by which it is started, looked up and removed.
constexpr const char* kCountdown = "sendVerifyCodeKey";

// ---- Panels

void QevLoginScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->spBack, On<&QevLoginScreen::BackPanel>(this));
  BindClick(control->spClose, On<&QevLoginScreen::CloseLoginScreen>(this));
  BindClick(control->spNextStep, On<&QevLoginScreen::OnClickedNextStep>(this));
  BindClick(control->lbResend, On<&QevLoginScreen::OnClickedResendVerifyCode>(this));
  BindClick(control->spLogin, On<&QevLoginScreen::OnClickLogin>(this));
  BindClick(control->spDropDown, On<&QevLoginScreen::OnClickDropDown>(this));
  BindClick(control->spSubmitRealNameInfo, On<&QevLoginScreen::OnClickSubmitInfo>(this));
  // Ties a plain lambda to this screen as an action, so that short handlers need no method of
  // their own.
  auto click = [this](auto widget, auto handler) { BindClick(widget, {this, [handler] { handler(); }}); };
  click(control->lbEncounterProblem, [this] { SwitchPanel(LoginPanelType::MoreInfoPanel); });
  click(control->lbSwitchAccount, [this] { SwitchPanel(LoginPanelType::InputPhonePanel); });
  // The list is left first, so that going back from the phone panel doesn't lead to it again.
  click(control->spAddNewAccount, [this] {
    BackPanel();
    SwitchPanel(LoginPanelType::InputPhonePanel);
  });
  click(control->spDeleteRecord, [this] { SetDeleteMode(true); });
  click(control->lbDeleleFinish, [this] { SetDeleteMode(false); });
  click(control->spExitGame, [] { World::RequestQuit(); });
  click(control->lbUserPolicy, [] { WebView::OpenOutside(WebServices::Get().UserPolicy); });
  click(control->lbPricacyPolicy, [] { WebView::OpenOutside(WebServices::Get().PrivacyPolicy); });
  control->ipVerifyCode->onChange.Add(On<&QevLoginScreen::OnVerifyCodeChanged>(this));
  HideAllPanel();
}

// None has no panel and would fall to the phone panel here; SetView returns before that can
// happen.
Handle<SceneObject> QevLoginScreen::PanelOf(LoginPanelType panel) const {
  switch (panel) {
    case LoginPanelType::VerifyCodePanel: return control->goVerifyCodePanel;
    case LoginPanelType::MoreInfoPanel: return control->goMoreInfoPanel;
    case LoginPanelType::UserLoginPanel: return control->goUserLoginPanel;
    case LoginPanelType::UserListPanel: return control->goUserListPanel;
    default: return control->goInputPhonePanel;
  }
}

// With None only the mask appears, and the stack stays as it is.
void QevLoginScreen::SetView(LoginPanelType panel) {
  Show(control->goMask, true);
  if (panel == LoginPanelType::None) return;
  Show(control->goLoginScreen, true);
  SwitchPanel(panel);
}

void QevLoginScreen::SwitchPanel(LoginPanelType panel) {
  panels_.Open(PanelOf(panel));
  OnShown();
}
// With nothing left to go back to, the whole screen closes.
void QevLoginScreen::BackPanel() { panels_.Back() ? OnShown() : CloseLoginScreen(); }

// Needs at least one panel on the stack, since it reads the last one.
void QevLoginScreen::OnShown() {
  Show(control->spBack, panels_.panels.size() > 1);
  auto shown = panels_.panels.back();
  if (shown == control->goInputPhonePanel) {
    // Being back at the number means that another code will be asked for. The old countdown has to
    // go too, because StartCountdown does nothing while one is running.
    isFreshCode_ = true;
    StopCountdown();
  } else if (shown == control->goVerifyCodePanel) {
    // Only the first showing after the phone panel clears the digits and starts the count. Whoever
    // goes from here to the help panel and back finds the typed digits and the running seconds as
    // they were.
    if (std::exchange(isFreshCode_, false)) {
      ClearVerifyCode();
      StartCountdown();
    }
    control->lbSendTip->SetText(GetUIText("sdkSentTo", {phoneNum_}));
    control->ipVerifyCode->SetSelected(true);
  } else if (shown == control->goUserLoginPanel) {
    // An account picked from the list goes before that of the last login.
    ShowUser(displayedUser_ ? displayedUser_ : UserManager::Instance()->GetLastLoginUser());
  }
}

// Hides the parts but leaves the stack alone; CloseLoginScreen clears that itself.
void QevLoginScreen::HideAllPanel() {
  for (auto& part : {control->goMask, control->goLoginScreen, control->goLoginTipBar, control->goAntiAddictionScreen,
                     control->goInputPhonePanel, control->goVerifyCodePanel, control->goMoreInfoPanel,
                     control->goUserLoginPanel, control->goUserListPanel})
    Show(part, false);
}

void QevLoginScreen::CloseLoginScreen() {
  // The stage follows from the current user, so a login must set that user before it closes the
  // screen.
  QevCore::Instance()->CurrentLoginStage =
      UserManager::Instance()->CurrentUser() ? LoginStage::Logged : LoginStage::NotLogin;
  panels_.panels.clear();
  HideAllPanel();
  StopCountdown();
}

void QevLoginScreen::ShowLoginTipDialog(const User& user) {
  HideAllPanel();
  Show(control->goLoginTipBar, true);
  control->spWelcomeUserIcon->spriteName = UserManager::GetIconNameByUser(user);
  control->lbWelcomeUserName->SetText(GetUIText("sdkWelcome", {user.DisplayName()}));
}

// ---- By a code

void QevLoginScreen::OnClickedNextStep() {
  const std::string phone = control->ipPhoneNum->Value();
  if (!control->tgPolicyAgree->Value()) return Tip("sdkAgreeFirst");
  if (!QevCommonUtil::checkPhone(phone)) return Tip("sdkWrongPhone");
  // The number is kept only once the code is on its way, and as it was at the click. Later edits
  // of the field therefore don't change where a resend goes or which number the code is checked
  // against.
  auto sent = Action<>(this, [this, phone] {
    Tip("sdkCodeSent");
    phoneNum_ = phone;
    SwitchPanel(LoginPanelType::VerifyCodePanel);
  });
  QevCore::Instance()->RequestSendVerifyCode(QevCommonUtil::kAreaCode, phone, sent, On<&QevCore::ShowErrorTip>());
}

void QevLoginScreen::OnClickedResendVerifyCode() {
  auto sent = Action<>(this, [this] {
    Tip("sdkCodeSent");
    StartCountdown();
  });
  QevCore::Instance()->RequestSendVerifyCode(QevCommonUtil::kAreaCode, phoneNum_, sent, On<&QevCore::ShowErrorTip>());
}

// There is no button to confirm a code: as soon as the text passes CheckVerifyCode, the request
// goes out.
void QevLoginScreen::OnVerifyCodeChanged() {
  const std::string code = control->ipVerifyCode->Value();
  // With four labels, "12" gives 1, 2 and two blanks.
  for (size_t i = 0; i < control->lbVerifyCodeLine.size(); i++)
    control->lbVerifyCodeLine[i]->SetText(i < code.size() ? code.substr(i, 1) : "");
  if (!QevCommonUtil::CheckVerifyCode(code)) return;
  auto success = QevCore::LoggedIn(this, [this](const std::string& token, const std::string& account) {
    control->ipVerifyCode->SetSelected(false);
    Tip("sdkCodeRight");
    auto users = UserManager::Instance();
    // A number that is already remembered keeps its User; a new one is made only if none is found.
    auto user = users->GetUserByPhone(QevCommonUtil::kAreaCode, phoneNum_);
    if (!user) user = User::OfPhone(phoneNum_);
    user->LoggedIn(token);
    users->SetCurrentUser(user);
    // Closing comes before NotifyLogin, since it sets the stage and hides every panel. The other
    // way round it would undo what NotifyLogin shows here or sets.
    CloseLoginScreen();
    QevCore::Instance()->NotifyLogin(user, account);
  });
  auto failed = QevCore::Failed(this, [this](int32 why) {
    QevCore::ShowErrorTip(why);
    ClearVerifyCode();
  });
  QevCore::Instance()->RequestCheckVerifyCode(QevCommonUtil::kAreaCode, phoneNum_, code, success, failed);
}

void QevLoginScreen::ClearVerifyCode() {
  control->ipVerifyCode->SetValue("");
  for (auto& digit : control->lbVerifyCodeLine) digit->SetText("");
}

// Swaps the resend label for the seconds until the timer ends. A call during a running count
// changes nothing.
void QevLoginScreen::StartCountdown() {
  constexpr int32 kSeconds = 60;
  if (TimerBehaviour::Instance()->IsExecuting(kCountdown)) return;
  auto show = [this](bool isRunning) {
    Show(control->lbResend, !isRunning);
    Show(control->goCountTime, isRunning);
  };
  show(true);
  countdownIndex_ = kSeconds;
  // The number is shown before it is lowered, so the first tick reads 60s and the sixtieth 1s.
  auto tick = Action<>(this, [this] { control->lbCountTime->SetText(std::to_string(countdownIndex_--) + "s"); });
  TimerBehaviour::Instance()->StartTimer(0, 1, kSeconds, tick, Action<>(this, [show] { show(false); }), true,
                                         kCountdown);
}
// Sets both labels itself, so it also works when no timer is running.
void QevLoginScreen::StopCountdown() {
  TimerBehaviour::Instance()->RemoveTimer(kCountdown);
  Show(control->lbResend, true);
  Show(control->goCountTime, false);
}

// ---- By a remembered account

void QevLoginScreen::ShowUser(Shared<User> user) {
  // Null is kept as well: the head item then stays as it was, and OnClickLogin does nothing.
  displayedUser_ = user;
  if (user) control->goHeadUserItem->Show(user, true);
}

void QevLoginScreen::OnClickLogin() {
  // The callbacks hold this user, so the token goes to the account that was clicked even if
  // another is displayed by then.
  auto user = displayedUser_;
  if (!user || !user->IsPhone()) return;
  auto success = QevCore::LoggedIn(this, [this, user](const std::string& token, const std::string& account) {
    user->LoggedIn(token);
    UserManager::Instance()->SetCurrentUser(user);
    CloseLoginScreen();
    QevCore::Instance()->NotifyLogin(user, account);
  });
  // Whatever the code says, the way on is the same: log in again by phone.
  auto failed = QevCore::Failed(this, [this](int32) {
    Tip("sdkLoginAgain");
    SwitchPanel(LoginPanelType::InputPhonePanel);
  });
  QevCore::Instance()->RequestCheckToken(user->phone, user->areaCode, user->token, success, failed);
}

// The one that is shown comes first, then the others by their last login.
void QevLoginScreen::OnClickDropDown() {
  // One account gives -111, two give -222, three or more -330.
  constexpr float kPlaces[] = {-111, -222, -330};  // below so many accounts
  // A copy, so that sorting doesn't change the order of the history itself.
  auto users = UserManager::Instance()->AllHistoricalUsers;
  if (users.empty()) return;
  // Pairs compare by their first part, and true is greater than false. If the displayed account
  // has time 5 and the others 7 and 9, the order is 5, 9, 7.
  std::ranges::stable_sort(users, std::greater(),
                           [this](auto& user) { return std::pair(user == displayedUser_, user->lastLoginTimestamp); });
  for (auto& row : std::exchange(rows_, {})) {
    if (!row) continue;
    row->object->SetActive(false);  // the new ones take its place
    Destroy(row->object);
  }
  for (auto& user : users) AddRow(AddChild(control->gdUserList->object, control->userListItemControl), user);
  Show(control->userListItemControl, false);
  control->gdUserList->Reposition();
  // The list isn't empty here, so the index is at least 0; five accounts are cut to three and use
  // the last place.
  control->goOptions->localPosition = Vector3{0, kPlaces[std::min(users.size(), std::size(kPlaces)) - 1], 0};
  SetDeleteMode(false);
  auto list = control->gdUserList->object->GetAbove<ScrollView>();
  // After a deletion the list is already on top. It must not be opened a second time, and it isn't
  // scrolled back to its start.
  if (panels_.panels.back() == control->goUserListPanel) return list->UpdatePosition();
  SwitchPanel(LoginPanelType::UserListPanel);
  list->ResetPosition();
}

void QevLoginScreen::AddRow(Handle<QevSDKUserInfoItemControl> row, Shared<User> user) {
  row->Show(user, false);
  BindClick(row->spItemBg, {this, [this, user] { OnClickItem(user); }});
  BindClick(row->spDeleteBtn, {this, [this, user] { OnClickDelete(user); }});
  // Dragging is on from the fourth account, where goOptions has stopped moving down.
  row->spItemBg->Get<DragScroll>()->SetEnabled(UserManager::Instance()->AllHistoricalUsers.size() > 3);
  rows_.push_back(row);
}

void QevLoginScreen::OnClickItem(Shared<User> user) {
  // In delete mode a tap on a row must not choose the account and leave the list.
  if (deleteMode_) return;
  ShowUser(user);
  BackPanel();
}

// Deletions change only the history in memory until this mode ends. The count taken on entry tells
// whether there is anything to save: 4 on entry and 3 on leaving saves, 4 and 4 doesn't.
void QevLoginScreen::SetDeleteMode(bool on) {
  auto users = UserManager::Instance();
  if (on) userCountBeforeDelete_ = users->AllHistoricalUsers.size();
  if (!on && deleteMode_ && users->AllHistoricalUsers.size() != userCountBeforeDelete_) users->SaveUserData();
  deleteMode_ = on;
  Show(control->goNormalState, !on);
  Show(control->goDeleteState, on);
  for (auto& row : rows_) Show(row->spDeleteBtn, on);
}

void QevLoginScreen::OnClickDelete(Shared<User> user) {
  auto remove = Action<>(this, [this, user] {
    auto manager = UserManager::Instance();
    std::erase(manager->AllHistoricalUsers, user);
    // Replaced before the list is rebuilt, which sorts by the displayed account. The head item
    // follows when OnShown next shows the login panel.
    if (user == displayedUser_) displayedUser_ = manager->GetOftenLoginUser();
    if (manager->AllHistoricalUsers.empty()) {
      // Must come while deleteMode_ is still set, or the emptied history wouldn't be saved.
      SetDeleteMode(false);
      Show(control->goUserListPanel, false);
      // No account is left to go back to, so the phone panel becomes the only one on the stack.
      panels_.panels.clear();
      return SwitchPanel(LoginPanelType::InputPhonePanel);
    }
    // OnClickDropDown ends delete mode, and entering it again takes a new count. Clearing
    // deleteMode_ first avoids a save for each deletion, and putting the old count back keeps the
    // change noticeable: with 4 accounts and one deleted, 3 is still compared with 4 at the end.
    const size_t before = userCountBeforeDelete_;
    deleteMode_ = false;
    OnClickDropDown();
    SetDeleteMode(true);
    userCountBeforeDelete_ = before;
  });
  GameUIRoots::ShowDialogEx("", GetUIText("sdkForgetAccount"), PopDlgStyle::PS_YESNO, remove);
}

// ---- Real names

void QevLoginScreen::ShowAntiAddictionScreen() {
  HideAllPanel();
  Show(control->goMask, true);
  Show(control->goAntiAddictionScreen, true);
  for (auto& [input, hint] :
       {std::pair(control->ipRealName, "sdkEnterName"), {control->ipIdentity, "sdkEnterIdentity"}}) {
    input->defaultText = GetUIText(hint);
    input->SetValue("");
    input->UpdateLabel();
  }
}

void QevLoginScreen::OnClickSubmitInfo() {
  constexpr int32 kOfAge = 18;
  const std::string name = control->ipRealName->Value(), identity = control->ipIdentity->Value();
  if (Trim(name).empty()) return Tip("sdkWrongName");
  // The age is worked out only for an identity that passes the check; a failure of either step
  // gives the same tip.
  auto age = QevCommonUtil::CheckIdentify(identity) ? QevCommonUtil::GetAgeFromIdentity(identity) : std::nullopt;
  if (!age) return Tip("sdkWrongIdentity");
  // 17 is turned away here, 18 goes on to QevCore.
  if (*age < kOfAge) return Tip("sdkUnderAge");
  QevCore::Instance()->UpdateAntiAddiction(name, identity);
}

}  // namespace QevSDK

SCREEN(QevSDK::QevLoginScreen);
