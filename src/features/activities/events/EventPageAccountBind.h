#pragma once
#include "Forward.h"
#include "features/activities/events/EventPage.h"

class AccountBindItem;
class InputField;
class Label;

// Ties the account to a phone number or a mail address. A code is sent there, which the player writes here.
class EventPageAccountBind final : public EventPage {
 public:
  static inline Shared<Proto::CS::ResActivityAccountBindInfo> info;  // as the server has told it last
  static inline int64 sendPhoneCodeDate = 0, sendMailCodeDate = 0;   // the last codes of this run, s

  bool isEventEnable() override;
  void EventInitialize() override;
  void Fields(FieldList& f) override;
  static bool CheckInputFormat(int32 bindType, const std::string& account);

  std::vector<Handle<AccountBindItem>> itemList;
  Handle<SceneObject> goBindPanel, goBind, goBindSuccess;
  Handle<SceneObject> btnSendCode, btnBindAccount, btnCancelBind;
  Handle<InputField> inputBindInfo, inputBindCode;
  Handle<Label> lbBindTitle, lbInputTip, lbErrorInfo, lbBindeSuccess;
  Handle<TextureWidget> bg;
  Handle<Texture> pcTexture;

 private:
  void Init();
  void InitItem(AccountBindItem& item);
  std::string BoundAccount() const;  // of the type that the dialog is for
  static int64& LastCode(int32 type);
  void OpenBindPanel(int32 type);
  void CloseBindPanel();
  void UpdateBtnSendCode();
  static Routine StartTimeCounter(int32 remainSecond, Handle<Label> label);
  void OnClickBtnSendCode();
  void OnClickBtnBindAccount();
  void OnMsgAccountBind(const Message<UIMsg>& message);
  void OnMsgAccountBindResult(const Message<UIMsg>& message);

  int32 currentBindType = 0;
  Handle<RoutineRun> timeCounter;
};
