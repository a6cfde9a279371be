#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"

class InputField;
class Label;
enum class MsgConst : int32;

// A new password for the account, on the settings screen.
class ChangePasswordPanel final : public Component {
 public:
  Handle<InputField> inputField, inputField2;  // it is typed twice
  Handle<Label> warningText;
  Handle<SceneObject> btnNeedHelp, btnYes, btnCancel;

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void onClickYes();
  void onClickCancel();
  void onClickNeedHelp();
  void GetRes(int32 result);
};

// Gift codes, on the settings screen.
class RedeemCodePanel final : public Component {
 public:
  Handle<InputField> inputField;
  Handle<Label> warningText;
  Handle<SceneObject> btnNeedHelp, btnYes, btnCancel;

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void onClickYes();
  void onClickCancel();
  void onClickNeedHelp();
  void ReciveRedeemResult(int32 code, const std::string& content);
};
