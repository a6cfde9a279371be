#pragma once
#include <string>

#include "core/Singletons.h"
#include "lang/Action.h"
#include "lang/Map.h"
#include "net/web/URLProvider.h"

namespace QevSDK {

class QevLoginScreen;
struct User;

enum class LoginStage { NotLogin, LoggingIn, Logged, VerifyingRealName, RealNamePass };
enum class LoginPanelType { None, InputPhonePanel, VerifyCodePanel, MoreInfoPanel, UserLoginPanel, UserListPanel };

// Accounts by phone number, kept by a service of the maker's. Who logs in with one has to be known by his real name and
// of age; then ProxyUser hears of it.
class QevCore {
 public:
  static Ptr<QevCore> Instance() { return Singleton<QevCore>::Instance(); }

  using Failed = Action<int32>;                                     // the service's code
  using LoggedIn = Action<const std::string&, const std::string&>;  // token, account

  LoginStage CurrentLoginStage = LoginStage::NotLogin;

  void StartLogin();  // with the account of the last time if that still works
  void NotifyLogin(Shared<User> user, const std::string& account);
  void NotifyLogout();
  void PopLoginScreen(LoginPanelType panel);
  void OpenUserCenter();
  void UpdateAntiAddiction(const std::string& realName, const std::string& identity);
  static void ShowErrorTip(int32 errorCode);

  void RequestSendVerifyCode(const std::string& areaCode, const std::string& phone, Action<> success, Failed failed);
  void RequestSendMailVerifyCode(const std::string& mailAddress, Action<> success, Failed failed);
  void RequestCheckVerifyCode(const std::string& areaCode, const std::string& phone, const std::string& verifyCode,
                              LoggedIn success, Failed failed);
  void RequestCheckToken(const std::string& phone, const std::string& areaCode, const std::string& token,
                         LoggedIn success, Failed failed);
  void RequestModifyPhone(const User& user, const std::string& newAreaCode, const std::string& newPhone,
                          const std::string& newVerifyCode, Action<> success, Failed failed);
  void RequestDeleteAccount(const std::string& areaCode, const std::string& phone, Action<> success, Failed failed);

 private:
  struct Response;
  void Ask(URLCode page, Map<std::string, std::string> fields, Action<const Response&> success, Failed failed);
  void AskRealName(const char* operation, const std::string& realName, const std::string& identity,
                   Action<const std::string&> answered, Failed failed);
  void Login();
  void StartVerifyAutoLogin(Shared<User> user);
  void StartManualLogin();
  void VerifyAntiAddiction();
  void OnAntiAdditiconVerifyReturn(const std::string& code);
  void OnAntiAdditiconVerifyError();
  void OnAntiAddictionUpdateReturn(const std::string& code);
  void PassRealName();

  std::string accountId_;
  int32 retryCount_ = 0;
};

}  // namespace QevSDK
