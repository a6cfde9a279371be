#pragma once
#include "Forward.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"

class MailRewardsTipsControl;
class MailScreenControl;
class MailScreenItemControl;

// A row of the list.
class MailScreenItem final : public Component {
 public:
  Handle<MailScreenItemControl> mControl;
  Shared<Proto::Com::MailInfo> mInfo;

  void Start() override;
  void UpdateItem(Shared<Proto::Com::MailInfo> info);
  void isChoosed(bool flag);
  void MarkRead();

 private:
  void OnClickItem();
  void SetLightGroup();
  bool bInitComplete = false, beDark = false;
};

// The chosen mail.
class MailRewardsTips final : public Component {
 public:
  void Start() override;
  void ShowMailInfoTips(Shared<Proto::Com::MailInfo> info, Handle<MailScreenItem> item);  // absent: hidden

 private:
  void UpdateItem();
  void ShowGifts();
  void OnClickGet();
  void OnClickFavorite();
  void OnClickSenderName();
  Handle<MailRewardsTipsControl> mControl;
  Shared<Proto::Com::MailInfo> mInfo;
  Handle<MailScreenItem> mailScreenItem;
  double claimedAt_ = -1;
  bool bInitComplete = false;
};

// The role's mails. It reads them from the store alone, and stays empty until the list has come.
class MailScreen final : public Screen<MailScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void Update() override;  // all rows
  void ShowMailInfoTips(Shared<Proto::Com::MailInfo> info, Handle<MailScreenItem> item);
  void DelItemByMailId(uint64 mailId);

 private:
  void OnClickGetAll();
  void OnClickDelAll();
  void SureDelAll();
  void OnMsgItem_Get(const Message<UIMsg>& message);
  void InitChoose();

  Handle<MailRewardsTips> mRewardsTips;
  std::vector<Handle<MailScreenItem>> mCurrentItem;  // as shown
  Shared<Proto::Com::MailInfo> mCurChooce;
};
