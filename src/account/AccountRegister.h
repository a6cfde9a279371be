#pragma once
#include "ui/Screen.h"

class AccountRegisterControl;
struct RecAccountRoleList;

// A guest makes an account of his own.
class AccountRegister final : public Screen<AccountRegisterControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void ReqChangeACCName(const std::string& accountname);
  void OnShowScreenShot();  // asks whether the player wants to keep a picture of his account

 private:
  void OnClickedRegister();
  void OnLoggedIn(const Shared<RecAccountRoleList>& reply);
  void OnClickedRandomNickname();
  void OnRandomNameSuccess();
  void OnClickSwitchAcc();
  void OnClickedConfirmScreenShot();
  void OnFinishReg();
  void SetTip(const std::string& key);
};
