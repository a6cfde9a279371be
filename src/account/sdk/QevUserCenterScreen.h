#pragma once
#include "account/sdk/PanelStack.h"
#include "ui/Screen.h"

class QevSDKUserCenterControl;

namespace QevSDK {

// The phone account that is logged in: its number and another one for it, policies, and its end.
class QevUserCenterScreen final : public Screen<QevSDKUserCenterControl> {
 public:
  void InitView();
  void OnClickModifyPhone();
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  // A code for the old number, or for the new one.
  struct Countdown {
    const char* timer;
    int32 seconds = 0;
  };
  void StartCountdown(Countdown& countdown);
  void AddOption(const std::string& icon, const std::string& name, Action<> onClick);
  void BackPanel();
  void OnClickHelp();
  void OnClickOldResend();
  void OnClickOldPhoneNext();
  bool CanBeNew(const std::string& phone) const;
  void OnClickNewResend();
  void OnClickNewPhoneNext();
  void OnClickDeleteAccount();
  void SendDeleteAccountReq();
  void OnClickSwitchAccount();

  PanelStack panels_;
  std::vector<Handle<SceneObject>> options_;
  Countdown old_{"modifyPhoneOldVerifyCode"}, new_{"modifyPhoneNewVerifyCode"};
};

}  // namespace QevSDK
