#pragma once
#include "core/MessageDispatcher.h"
#include "ui/Screen.h"

class AccountLoginControl;
enum class MsgConst : int32;

// The player says who it is: by name and password, with an account that this device knows, as a guest, or anew.
class AccountLogin final : public Screen<AccountLoginControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;

 private:
  enum class View { Main, Login, Register };
  void ShowView(View view);
  void RefeshAccInfoDisplay();
  void RefeshTip(const std::string& key);
  void OnClickedLogin();
  void OnClickHistoryLogin();
  void OnClickTourist();
  void Login(const std::string& pswd, const std::string& accuname);
  void Ask(const std::string& pswd, const std::string& accuname, Action<> request);
  void OnMsg_Login(const Message<MsgConst>& message);
  void OnClickedRegister();
  void OnNotRegistered();
  void OnClickedBack();

  std::string mPswd_, mAccuname_;  // of the login that is under way
};
