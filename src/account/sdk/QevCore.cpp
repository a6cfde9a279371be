/*
 * Leads a player from login through the real-name check to the game, and sends the account
 * requests that this needs. CurrentLoginStage records how far it has come: Login starts or resumes
 * from it, NotifyLogin stores the account id and begins the check, and PassRealName reports the
 * finished login to ProxyUser. Account requests share Ask, which adds the common fields and sorts
 * replies into success or an error number; the real-name requests share AskRealName. Answers
 * arrive later in callbacks, so the login screen is looked up anew each time and may be gone by
 * then.
 */
#include "account/sdk/QevCore.h"

#include "account/Identity.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/sdk/QevLoginScreen.h"
#include "account/sdk/QevRequests.h"
#include "account/sdk/QevUserCenterScreen.h"
#include "account/sdk/UserManager.h"
#include "app/GameCommon.h"
#include "core/TimerBehaviour.h"
#include "data/Language.h"
#include "engine/scene/World.h"
#include "net/Json.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

namespace QevSDK {

namespace {

constexpr const char* kWait = "QevSDK";
// Stands for a reply without a usable number and for a failed connection, so callers handle both
// like an error from the service.
constexpr int32 kUnreadable = 500;
constexpr const char *kVerified = "100", *kUnknownPerson = "101", *kUnderAge = "102";

// The tag links this wait to CloseLoading. The timeout only shows a tip; the request isn't
// cancelled here, and a late reply still runs its callbacks.
void ShowLoading() {
  UINetWaitting::WaitForSeconds(
      kWait, 10, [](int32) { Tip("sdkTimeout"); }, true);
}
void CloseLoading() { UINetWaitting::RemoveByTag(kWait); }

void TellUnderAge() {
  GameUIRoots::ShowDialogEx("", GetUIText("sdkUnderAge"), PopDlgStyle::PS_YESNO, [] { World::RequestQuit(); }, nullptr,
                            {GetUIText("sdkQuit"), GetUIText("commonCancel")});
}

}  // namespace

// ---- Requests

struct QevCore::Response {
  // What a reply may hold: result is "ok" or an error number as text, and the other two matter
  // only to the requests that log in.
  std::string result, account_id, token;
  void Fields(FieldList& f) { f("result", result)("account_id", account_id)("token", token); }
};

// The map is taken by value, so the common fields are added to a copy; they replace any of the
// same name that a caller passes.
void QevCore::Ask(URLCode page, Map<std::string, std::string> fields, Action<const Response&> success, Failed failed) {
  auto platform = PlatformInteraction::Instance();
  fields["game_name"] = kGame;
  fields["game_version"] = GameCommon::Version();
  fields["channel_name"] = platform->GameChannelName();
  fields["qevsdk_version"] = kVersion;
  fields["device_id"] = CommonUtil::GetReallyDeviceId();
  fields["plf"] = platform->PlatformType();
  // A mail code request reports such a failure as 0, which is not among the numbers that
  // ShowErrorTip has a text for.
  const int32 unreadable = page == URLCode::REQUEST_MAIL_VERIFY_CODE ? 0 : kUnreadable;
  ShowLoading();
  ProxyUser::SendNetworkRequest(
      URLProvider::GetUrl(page, URLArea::China, platform->IsPrd()), ToJson(fields),
      [=](const std::string& text) {
        // The wait is closed before any callback runs, since a callback may start the next
        // request, which opens a wait of its own.
        CloseLoading();
        auto reply = FromJson<Response>(text);
        if (reply && reply->result == "ok") return success(*reply);
        // "103" gives 103; a result that is no number, or a reply that can't be read, gives the
        // fallback.
        failed(reply ? ParseNumber<int32>(reply->result).value_or(unreadable) : unreadable);
      },
      [=](const std::string& why) {
        CloseLoading();
        Console::Warning(NameOf(page) + ": " + why);
        failed(unreadable);
      });
}

void QevCore::RequestSendVerifyCode(const std::string& areaCode, const std::string& phone, Action<> success,
                                    Failed failed) {
  Ask(
      URLCode::REQUEST_VERIFY_CODE_URL, {{"phone", phone}, {"area_code", areaCode}}, [=](auto&) { success(); }, failed);
}
void QevCore::RequestSendMailVerifyCode(const std::string& mailAddress, Action<> success, Failed failed) {
  Ask(
      URLCode::REQUEST_MAIL_VERIFY_CODE, {{"mail", mailAddress}}, [=](auto&) { success(); }, failed);
}
void QevCore::RequestCheckVerifyCode(const std::string& areaCode, const std::string& phone,
                                     const std::string& verifyCode, LoggedIn success, Failed failed) {
  Ask(
      URLCode::CHECK_VERIFY_CODE_URL, {{"phone", phone}, {"area_code", areaCode}, {"verify_code", verifyCode}},
      [=](auto& reply) { success(reply.token, reply.account_id); }, failed);
}
void QevCore::RequestCheckToken(const std::string& phone, const std::string& areaCode, const std::string& token,
                                LoggedIn success, Failed failed) {
  // A blank token can't be accepted, so no request is sent; failed then runs before this method
  // returns.
  if (Trim(token).empty()) return failed(kUnreadable);
  Ask(
      URLCode::CHECK_USER_TOKEN_URL, {{"phone", phone}, {"area_code", areaCode}, {"token", token}},
      [=](auto& reply) { success(reply.token, reply.account_id); }, failed);
}
void QevCore::RequestModifyPhone(const User& user, const std::string& newAreaCode, const std::string& newPhone,
                                 const std::string& newVerifyCode, Action<> success, Failed failed) {
  Ask(
      URLCode::MODIFY_PHONE_URL,
      {{"old_area_code", user.areaCode},
       {"old_phone", user.phone},
       {"new_area_code", newAreaCode},
       {"new_phone", newPhone},
       {"new_verify_code", newVerifyCode}},
      [=](auto&) { success(); }, failed);
}
void QevCore::RequestDeleteAccount(const std::string& areaCode, const std::string& phone, Action<> success,
                                   Failed failed) {
  // The account id is the one that NotifyLogin stored and NotifyLogout clears, so this needs a
  // finished login.
  Ask(
      URLCode::DELETE_ACCOUNT, {{"phone", phone}, {"area_code", areaCode}, {"account_id", accountId_}},
      [=](auto&) { success(); }, failed);
}

void QevCore::ShowErrorTip(int32 errorCode) {
  static constexpr int32 known[] = {50, 51, 100, 101, 102, 103, 104, 200, 201, 500};
  // Each number listed needs its own text, as 103 needs "sdkError_103". Any other is logged and
  // shown inside the general text.
  if (Has(known, errorCode)) return Tip("sdkError_" + std::to_string(errorCode));
  Console::Warning("The account service answers with " + std::to_string(errorCode));
  Tip("sdkError", {std::to_string(errorCode)});
}

// ---- Login

void QevCore::StartLogin() {
  if (GameUIRoots::Get<QevLoginScreen>()) return Login();
  // Login waits until the screen is open, because its later steps look the screen up to show
  // panels and tips.
  GameUIRoots::Open<QevLoginScreen>({.post = On<&QevCore::Login>(this)});
}

void QevCore::Login() {
  // The account is known but its real-name check isn't done, so only the check is repeated. The id
  // tells a login that went through NotifyLogin from a stage without an account.
  const bool isUnchecked = CurrentLoginStage == LoginStage::VerifyingRealName ||
                           (CurrentLoginStage == LoginStage::Logged && !accountId_.empty());
  if (isUnchecked) return VerifyAntiAddiction();
  // While a login is under way or after it has passed, another call does nothing, so two logins
  // can't overlap.
  if (CurrentLoginStage != LoginStage::NotLogin) return;
  CurrentLoginStage = LoginStage::LoggingIn;
  auto last = UserManager::Instance()->WaitCheckedUser;
  // Only phone users can be logged in again without input, because the token check asks for a
  // phone and area code.
  last && last->IsPhone() ? StartVerifyAutoLogin(last) : StartManualLogin();
}

void QevCore::StartVerifyAutoLogin(Shared<User> user) {
  auto success = [this, user](const std::string& token, const std::string& account) {
    // The new token goes into the user before NotifyLogin, which saves the user data; the current
    // user is set first too, as PassRealName reads it.
    user->LoggedIn(token);
    auto users = UserManager::Instance();
    users->SetCurrentUser(user);
    users->WaitCheckedUser = nullptr;
    NotifyLogin(user, account);
  };
  auto failed = [this](int32) {
    // Whatever the reason, the remembered user is dropped, so the next login doesn't try the
    // refused token again.
    UserManager::Instance()->WaitCheckedUser = nullptr;
    StartManualLogin();
  };
  RequestCheckToken(user->phone, user->areaCode, user->token, success, failed);
}

void QevCore::StartManualLogin() {
  // Without any earlier user there is none to pick, so the phone number is asked for at once.
  const bool isNew = UserManager::Instance()->AllHistoricalUsers.empty();
  PopLoginScreen(isNew ? LoginPanelType::InputPhonePanel : LoginPanelType::UserLoginPanel);
}

void QevCore::PopLoginScreen(LoginPanelType panel) {
  // Looks the screen up when it runs, so it serves both an open screen and one that is just being
  // opened.
  auto show = [panel] { GameUIRoots::Get<QevLoginScreen>()->SetView(panel); };
  if (GameUIRoots::Get<QevLoginScreen>()) return show();
  GameUIRoots::Open<QevLoginScreen>({.post = show});
}

// Needs the current user to be set already. The account id must be stored before the check starts,
// since AskRealName sends it along.
void QevCore::NotifyLogin(Shared<User> user, const std::string& account) {
  constexpr float kWelcome = 2;  // s
  accountId_ = account;
  CurrentLoginStage = LoginStage::Logged;
  if (auto screen = GameUIRoots::Get<QevLoginScreen>()) screen->ShowLoginTipDialog(*user);
  UserManager::Instance()->SaveUserData();
  // Runs after the welcome has been visible for 2 s. The stage changes only now, so Login can tell
  // the welcome from the check.
  auto check = [this] {
    if (auto screen = GameUIRoots::Get<QevLoginScreen>()) screen->HideAllPanel();
    CurrentLoginStage = LoginStage::VerifyingRealName;
    VerifyAntiAddiction();
  };
  TimerBehaviour::After(kWelcome, check);
}

void QevCore::NotifyLogout() {
  // Back at this stage, and with the id cleared, the next Login starts from the beginning instead
  // of resuming a real-name check.
  CurrentLoginStage = LoginStage::NotLogin;
  accountId_.clear();
  ProxyUser::Instance()->notifyLogout();
}

void QevCore::OpenUserCenter() {
  if (!UserManager::Instance()->CurrentUser()) return StartManualLogin();
  if (auto screen = GameUIRoots::Get<QevUserCenterScreen>()) return screen->InitView();
  GameUIRoots::Open<QevUserCenterScreen>();
}

// ---- Real name and age

void QevCore::AskRealName(const char* operation, const std::string& realName, const std::string& identity,
                          Action<const std::string&> answered, Failed failed) {
  // Operation "2" goes with empty names and only asks for the state; "1" submits a name and
  // identity number. Both use the stored account id.
  ReqCheckAntiAddiction request(operation, accountId_, realName, identity);
  request.ReqSuccessCallback = [answered](const Shared<RecCheckAntiAddiction>& reply) {
    CloseLoading();
    answered(reply->returnCode);
  };
  request.ReqFailedCallback = [failed](int32 code) {
    CloseLoading();
    failed(code);
  };
  // Shown before the request starts, so that even an immediate answer finds the wait there to
  // close.
  ShowLoading();
  request.HttpRequest();
}

void QevCore::VerifyAntiAddiction() {
  AskRealName("2", "", "", On<&QevCore::OnAntiAdditiconVerifyReturn>(this),
              On<&QevCore::OnAntiAdditiconVerifyError>(this));
}

void QevCore::OnAntiAdditiconVerifyReturn(const std::string& code) {
  // Any other code counts as a failed check and goes through the retries. The three known ones are
  // real answers, so they set the count back.
  if (code != kVerified && code != kUnknownPerson && code != kUnderAge) return OnAntiAdditiconVerifyError();
  retryCount_ = 0;
  if (code == kVerified) return PassRealName();
  if (code == kUnderAge) return TellUnderAge();
  // The person isn't known yet, so the form opens; UpdateAntiAddiction sends what is entered.
  if (auto screen = GameUIRoots::Get<QevLoginScreen>()) screen->ShowAntiAddictionScreen();
}

void QevCore::OnAntiAdditiconVerifyError() {
  constexpr int32 kRetries = 2;
  // The count rises only when the player chooses to retry. The first and second failures offer a
  // dialog with counts 0 and 1; the third finds 2, resets it and opens the form instead.
  if (retryCount_ == kRetries) {
    retryCount_ = 0;
    Tip("sdkRealNameAgain");
    if (auto screen = GameUIRoots::Get<QevLoginScreen>()) screen->ShowAntiAddictionScreen();
    return;
  }
  auto again = [this] {
    retryCount_++;
    VerifyAntiAddiction();
  };
  GameUIRoots::ShowDialogEx("", GetUIText("sdkRealNameFailed"), PopDlgStyle::PS_YESNO, again,
                            [] { World::RequestQuit(); }, {GetUIText("uiNetErrorRetry"), GetUIText("sdkQuit")});
}

void QevCore::UpdateAntiAddiction(const std::string& realName, const std::string& identity) {
  AskRealName("1", realName, identity, On<&QevCore::OnAntiAddictionUpdateReturn>(this),
              [](int32) { Tip("sdkRealNameRefused"); });
}

void QevCore::OnAntiAddictionUpdateReturn(const std::string& code) {
  if (code == kUnderAge) return TellUnderAge();
  if (code != kVerified) return Tip("sdkRealNameRefused");
  // The form closes only for a verified person; the other answers return above and leave it open.
  if (auto screen = GameUIRoots::Get<QevLoginScreen>()) screen->HideAllPanel();
  PassRealName();
}

// The last step of each path: the stage must be RealNamePass before ProxyUser hears of the login,
// so that a Login call made from there does nothing.
void QevCore::PassRealName() {
  CurrentLoginStage = LoginStage::RealNamePass;
  auto user = UserManager::Instance()->CurrentUser();
  static constexpr const char* ways[] = {"phone", "weixin", "qq", "taptap"};
  // Login types count from 1 and the array from 0, so type 3 gives index 2, "qq". Clamping keeps
  // the index inside the array: 0 becomes "phone" and 9 becomes "taptap".
  const auto way = static_cast<size_t>(std::clamp(user->loginType, 1, 4) - 1);
  // Three parts joined by semicolons: account id, way, then the phone number or open id. For
  // account 77 with type 1 it begins with "77;phone;".
  ProxyUser::Instance()->notifyLoginSuccess(accountId_ + ";" + ways[way] + ";" +
                                            (user->IsPhone() ? user->phone : user->openId));
}

}  // namespace QevSDK
