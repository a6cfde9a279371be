#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// Name and password of a new account. Two screens have it.
class AccountRegisterControl final : public UIControlBase {
 public:
  Handle<Button> btnBack, btnRegister, btnRandom, btnConfirmSS, btnCancelSS, btnLogin;
  Handle<Label> lbRegister, inNickname2, tipText, lbCreateAccount, lbWriteYourName, lbBtnLater, lbAccountNameDes;
  Handle<InputField> inNickname, inPassword;
  Handle<SceneObject> PicBgFrame, ScreenShot;
  Handle<Sprite> BtnShowPass;

  void ShowPassword();  // or hides it

  void Fields(FieldList& f) override;
};

namespace AccountRules {
// Why a name or a password can't be; empty when it can.
std::string CheckName(const std::string& name);
std::string CheckLength(const std::string& password, const std::string& repeated);
std::string CheckPassword(const std::string& password, const std::string& repeated);
}  // namespace AccountRules
