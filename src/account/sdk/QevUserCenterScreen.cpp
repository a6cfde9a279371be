/*
 * Runs the page of the logged-in account: a list of options, a change of phone number in two
 * steps, a help text, and leaving by deletion or by a switch of account. InitView builds the page
 * from the current user, and the click handlers then move through a stack of panels until going
 * back closes the screen. The change of number first checks a code for the old phone, whose answer
 * brings a fresh token, and then one for the new phone. Deleting and switching both clear the
 * current user, close the screen and then announce the logout.
 */
#include "account/sdk/QevUserCenterScreen.h"

#include "account/LoginScreen.h"
#include "account/sdk/QevCommonUtil.h"
#include "account/sdk/QevCore.h"
#include "account/sdk/QevUserCenterControl.h"
#include "account/sdk/UserManager.h"
#include "core/TimerBehaviour.h"
#include "data/Language.h"
#include "engine/platform/WebView.h"
#include "net/web/WebServices.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

namespace QevSDK {

namespace {
Shared<User> Current() { return UserManager::Instance()->CurrentUser(); }

// Who logs out in the city is led to the title first, and that closes all that is open.
Routine AskForAccount(LoginPanelType panel) {
  AWAIT(Until([] { return static_cast<bool>(GameUIRoots::Get<LoginScreen>()); }));
  QevCore::Instance()->PopLoginScreen(panel);
}
// The wait runs as a routine of TimerBehaviour and not of the screen, because both callers have
// closed the screen by then.
void LogOut(LoginPanelType next) {
  QevCore::Instance()->NotifyLogout();
  TimerBehaviour::Instance()->StartRoutine(AskForAccount(next));
}

}  // namespace

void QevUserCenterScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->spBack, On<&QevUserCenterScreen::BackPanel>(this));
  BindClick(control->spSwitchAccount, On<&QevUserCenterScreen::OnClickSwitchAccount>(this));
  BindClick(control->lbOldResend, On<&QevUserCenterScreen::OnClickOldResend>(this));
  BindClick(control->spOldNextStep, On<&QevUserCenterScreen::OnClickOldPhoneNext>(this));
  BindClick(control->lbNewResend, On<&QevUserCenterScreen::OnClickNewResend>(this));
  BindClick(control->spNewNextStep, On<&QevUserCenterScreen::OnClickNewPhoneNext>(this));
  for (auto& label : {control->lbOldEnconterProblem, control->lbNewEnconterProblem})
    BindClick(label, On<&QevUserCenterScreen::OnClickHelp>(this));
  // InitView stays apart from the bindings so that it can run again without binding the fixed
  // buttons a second time.
  InitView();
}

// Needs a current user, who is dereferenced for the icon and the name.
void QevUserCenterScreen::InitView() {
  for (auto& panel :
       {control->goOptionListPanel, control->goModifyPhonePanel, control->goNewPhonePanel, control->goHelpPanel})
    Show(panel, false);
  control->spUserIcon->spriteName = UserManager::GetIconNameByUser(*Current());
  control->lbUserName->SetText(Current()->DisplayName());
  // The member is emptied before the old rows are destroyed, so a second run neither doubles the
  // rows nor keeps handles to destroyed ones.
  for (auto& option : std::exchange(options_, {})) Destroy(option);
  AddOption("Pic_YingSi", "sdkPrivacyPolicy", [] { WebView::OpenOutside(WebServices::Get().PrivacyPolicy); });
  AddOption("Pic_YongHU", "sdkUserPolicy", [] { WebView::OpenOutside(WebServices::Get().UserPolicy); });
  AddOption("Pic_Help", "sdkDeleteAccount", On<&QevUserCenterScreen::OnClickDeleteAccount>(this));
  // This is the pattern that AddOption copies, so it must not show as a row itself. The grid is
  // laid out after that, when its rows are final.
  Show(control->goOptionBtn, false);
  control->gdOption->Reposition();
  // The option list has to be the bottom entry: OnClickNewPhoneNext cuts the stack down to one
  // entry and counts on it being this one.
  panels_.panels.clear();
  panels_.Open(control->goOptionListPanel);
}

void QevUserCenterScreen::AddOption(const std::string& icon, const std::string& name, Action<> onClick) {
  auto row = AddChild(control->gdOption->object, control->goOptionBtn);
  row->spOptionIcon->spriteName = icon;
  row->lbOptionName->SetText(GetUIText(name));
  BindClick(row->spOptionArrow, [onClick](auto) { onClick(); });
  options_.push_back(row->object);
}

void QevUserCenterScreen::BackPanel() {
  if (!panels_.Back()) OnClose();
}

void QevUserCenterScreen::OnClose() {
  // The ticks write to labels of this screen, so both countdowns end before it closes.
  for (auto* countdown : {&old_, &new_}) TimerBehaviour::Instance()->RemoveTimer(countdown->timer);
  panels_.panels.clear();
  ScreenBase::OnClose();
}

void QevUserCenterScreen::OnClickHelp() {
  // Set at each opening, because a finished change of number writes its own message to the same
  // label.
  control->lbHelpContent->SetText(GetUIText("sdkContact", {WebServices::Get().SupportContact}));
  panels_.Open(control->goHelpPanel);
}

// ---- Another number

void QevUserCenterScreen::StartCountdown(Countdown& countdown) {
  constexpr int32 kSeconds = 60;
  auto timers = TimerBehaviour::Instance();
  if (timers->IsExecuting(countdown.timer)) return;
  // The side is told by the address of the member, so the countdown must come by reference and be
  // old_ or new_ itself.
  const bool isOld = &countdown == &old_;
  auto resend = isOld ? control->lbOldResend : control->lbNewResend;
  auto label = isOld ? control->goOldCountDown : control->goNewCountDown;
  Show(resend, false);
  Show(label, true);
  countdown.seconds = kSeconds;
  // The value is lowered after it was read, so the first tick shows 60s and the next 59s.
  auto tick = Action<>(this, [&countdown, label] { label->SetText(std::to_string(countdown.seconds--) + "s"); });
  auto end = Action<>(this, [resend, label] {
    Show(resend, true);
    Show(label, false);
  });
  timers->StartTimer(0, 1, kSeconds, tick, end, true, countdown.timer);
}

void QevUserCenterScreen::OnClickModifyPhone() {
  control->lbOldPhone->SetText(Current()->phone);
  panels_.Open(control->goModifyPhonePanel);
}

void QevUserCenterScreen::OnClickOldResend() {
  // The countdown starts only once the code was sent. After a failure the resend button stays, and
  // the user can try again at once.
  auto sent = Action<>(this, [this] {
    Tip("sdkCodeSent");
    StartCountdown(old_);
  });
  QevCore::Instance()->RequestSendVerifyCode(Current()->areaCode, Current()->phone, sent, On<&QevCore::ShowErrorTip>());
}

void QevUserCenterScreen::OnClickOldPhoneNext() {
  const std::string code = control->ipOldVerifyCode->Value();
  if (!QevCommonUtil::CheckVerifyCode(code)) return Tip("sdkError_102");
  auto success = QevCore::LoggedIn(this, [this](const std::string& token, const std::string&) {
    Tip("sdkCodeRight");
    // The token is replaced and saved before the next panel opens, since RequestModifyPhone later
    // gets the whole current user, token included.
    Current()->token = token;
    UserManager::Instance()->SaveUserData();
    panels_.Open(control->goNewPhonePanel);
  });
  auto failed = QevCore::Failed(this, [this](int32 why) {
    QevCore::ShowErrorTip(why);
    control->ipOldVerifyCode->SetValue("");
  });
  QevCore::Instance()->RequestCheckVerifyCode(Current()->areaCode, Current()->phone, code, success, failed);
}

// Shows the tip itself when it refuses, so callers just return. The form is checked before the
// comparison with the current number, and one tip at most appears.
bool QevUserCenterScreen::CanBeNew(const std::string& phone) const {
  const char* why = !QevCommonUtil::checkPhone(phone) ? "sdkWrongPhone"
                    : phone == Current()->phone       ? "sdkSamePhone"
                                                      : nullptr;
  if (why) Tip(why);
  return !why;
}

void QevUserCenterScreen::OnClickNewResend() {
  const std::string phone = control->ipNewPhone->Value();
  if (!CanBeNew(phone)) return;
  auto sent = Action<>(this, [this] {
    Tip("sdkCodeSent");
    StartCountdown(new_);
  });
  QevCore::Instance()->RequestSendVerifyCode(QevCommonUtil::kAreaCode, phone, sent, On<&QevCore::ShowErrorTip>());
}

void QevUserCenterScreen::OnClickNewPhoneNext() {
  const std::string phone = control->ipNewPhone->Value(), code = control->ipNewVerifyCode->Value();
  // Checked again, because the field may have been edited since the code was sent.
  if (!CanBeNew(phone)) return;
  if (!QevCommonUtil::CheckVerifyCode(code)) return Tip("sdkError_102");
  // The number is captured by value: what gets stored is the one the service accepted, even if the
  // field has changed while waiting.
  auto success = Action<>(this, [this, phone] {
    Tip("sdkCodeRight");
    Current()->areaCode = QevCommonUtil::kAreaCode;
    Current()->phone = phone;
    control->lbUserName->SetText(Current()->DisplayName());
    UserManager::Instance()->SaveUserData();
    control->lbHelpContent->SetText(GetUIText("sdkPhoneChanged"));
    // Shortening the stack hides nothing, so this panel is hidden by hand. Options, old number and
    // new number are three entries; they become one, and the help panel makes it two.
    Show(control->goNewPhonePanel, false);
    panels_.panels.resize(1);  // the way back leads to the options
    panels_.Open(control->goHelpPanel);
  });
  auto failed = QevCore::Failed(this, [this](int32 why) {
    QevCore::ShowErrorTip(why);
    control->ipNewVerifyCode->SetValue("");
  });
  QevCore::Instance()->RequestModifyPhone(*Current(), QevCommonUtil::kAreaCode, phone, code, success, failed);
}

// ---- Leaving

void QevUserCenterScreen::OnClickDeleteAccount() {
  GameUIRoots::ShowDialogEx("", GetUIText("sdkDeleteWarning"), PopDlgStyle::PS_YESNO,
                            On<&QevUserCenterScreen::SendDeleteAccountReq>(this));
}

void QevUserCenterScreen::SendDeleteAccountReq() {
  // Held until the answer comes, so the record removed is the one the request was made for.
  auto user = Current();
  auto success = Action<>(this, [this, user] {
    auto users = UserManager::Instance();
    // Compares pointers, not guids. That works because SetCurrentUser puts the very same object
    // into the list.
    std::erase(users->AllHistoricalUsers, user);
    // Cleared before saving, so the file doesn't name a deleted account as the current one.
    users->SetCurrentUser(nullptr);
    users->SaveUserData();
    OnClose();
    LogOut(LoginPanelType::InputPhonePanel);
    Tip("sdkAccountDeleted");
  });
  QevCore::Instance()->RequestDeleteAccount(user->areaCode, user->phone, success,
                                            [](int32) { Tip("sdkAccountNotDeleted"); });
}

void QevUserCenterScreen::OnClickSwitchAccount() {
  // The record stays in the remembered list, unlike after a deletion.
  UserManager::Instance()->SetCurrentUser(nullptr);
  OnClose();
  LogOut(LoginPanelType::UserLoginPanel);
}

}  // namespace QevSDK

SCREEN(QevSDK::QevUserCenterScreen);
