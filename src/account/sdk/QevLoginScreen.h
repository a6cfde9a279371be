#pragma once
#include "account/sdk/PanelStack.h"
#include "account/sdk/QevCore.h"
#include "ui/Screen.h"

class QevSDKLoginControl;
class QevSDKUserInfoItemControl;

namespace QevSDK {

// Login by phone: a number and the code that is sent there, or an account that this device remembers. The form for real
// names is here too. When it closes, the screen stays and only hides.
class QevLoginScreen final : public Screen<QevSDKLoginControl> {
 public:
  void SetView(LoginPanelType panel);
  void SwitchPanel(LoginPanelType panel);
  void ShowLoginTipDialog(const User& user);  // a welcome
  void ShowAntiAddictionScreen();
  void HideAllPanel();
  void OnLoadSuccess() override;

 private:
  Handle<SceneObject> PanelOf(LoginPanelType panel) const;
  void CloseLoginScreen();
  void BackPanel();
  void OnShown();
  void OnClickedNextStep();
  void OnVerifyCodeChanged();
  void ClearVerifyCode();
  void OnClickedResendVerifyCode();
  void StartCountdown();
  void StopCountdown();
  void OnClickLogin();
  void ShowUser(Shared<User> user);
  void OnClickDropDown();
  void AddRow(Handle<QevSDKUserInfoItemControl> row, Shared<User> user);
  void OnClickItem(Shared<User> user);
  void SetDeleteMode(bool on);
  void OnClickDelete(Shared<User> user);
  void OnClickSubmitInfo();

  PanelStack panels_;
  std::string phoneNum_;      // the last code went there
  bool isFreshCode_ = true;   // the next time that the panel for codes shows
  int32 countdownIndex_ = 0;  // s until another code can be sent
  Shared<User> displayedUser_;
  std::vector<Handle<QevSDKUserInfoItemControl>> rows_;
  bool deleteMode_ = false;
  size_t userCountBeforeDelete_ = 0;
};

}  // namespace QevSDK
