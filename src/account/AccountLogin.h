#pragma once
#include "ui/Screen.h"

class AccountLoginControl;
struct RecAccountRoleList;

// The player says who it is: by name and password, with an account that this device knows, as a guest, or anew.
class AccountLogin final : public Screen<AccountLoginControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void ShowTip(const std::string& text);  // below the form

 private:
  enum class View { Main, Login, Register };
  void ShowView(View view);
  void RefeshAccInfoDisplay();
  void RefeshTip(const std::string& key);
  void OnClickedLogin();
  void OnClickHistoryLogin();
  void OnClickTourist();
  void Login(const std::string& pswd, const std::string& accuname);
  void Ask(Action<> request);
  Routine ConnectAndAsk(Action<> request);
  // What to do with the answer: the account is known from then on.
  Action<const Shared<RecAccountRoleList>&> Remember(const std::string& pswd, const std::string& accuname);
  void OnLoggedIn(const Shared<RecAccountRoleList>& reply, const std::string& pswd, const std::string& accuname);
  void OnClickedRegister();
  void OnNotRegistered();
};
