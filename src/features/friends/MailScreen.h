#pragma once
#include "Forward.h"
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

 private:
  void OnClickItem();
  void SetLightGroup();
  bool bInitComplete = false, beDark = false;
};

// The chosen mail.
class MailRewardsTips final : public Component {
 public:
  void Start() override;
  void ShowMailInfoTips(bool bShow, Shared<Proto::Com::MailInfo> info, Handle<MailScreenItem> item);

 private:
  void UpdateItem();
  void OnClickGet();
  void OnClickFavorite();
  Handle<MailRewardsTipsControl> mControl;
  Shared<Proto::Com::MailInfo> mInfo;
  Handle<MailScreenItem> mailScreenItem;
  bool bInitComplete = false;
};

class MailScreen final : public Screen<MailScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void Update() override;  // all rows
  void ShowMailInfoTips(bool bShow, Shared<Proto::Com::MailInfo> info, Handle<MailScreenItem> item);
  void DelItemByMailId(uint64 mailId);

 private:
  void OnClickClose();
  void OnClickGetAll();
  void OnClickDelAll();
  void SureDelAll();
  void InitChoose();
  void UpdateMailType();

  Handle<MailRewardsTips> mRewardsTips;
  std::vector<Handle<MailScreenItem>> mCurrentItem;  // as shown
  Shared<Proto::Com::MailInfo> mCurChooce;
};
