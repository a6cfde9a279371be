#include "features/friends/MailScreen.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_social.pb.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/TransformExtension.h"
#include "core/UIMsg.h"
#include "core/common/Language.h"
#include "core/ex/Formatting.h"
#include "data/DataManager.h"
#include "features/friends/MailScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/Mail.h"
#include "ui/GameUIRoots.h"
#include "ui/RedPointManager.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"

using namespace Proto::Com;
using CommonUtil::GetUIText;
using Mark = MailRedPointType;

namespace {

RedPointState& Marks() { return RedPointManager::Instance()->MailRedPointState; }
void Tip(const char* key) { UISuspendTextMgr::PushCommonTipText(CommonUtil::GetPushText(key), false); }
void TellRedPoint() { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0); }

}  // namespace

// ---- Rows

void MailScreenItem::Start() {
  BindClick(mControl->btnItem, On<&MailScreenItem::OnClickItem>(this));
  bInitComplete = true;
  UpdateItem(mInfo);
}

void MailScreenItem::UpdateItem(Shared<MailInfo> info) {
  if (info) mInfo = info;
  if (!bInitComplete) return;
  mControl->lbTitle->SetText(DataManager::GetLanguageText(mInfo->title()));
  mControl->lbSender->SetText(DataManager::GetLanguageText(mInfo->sender_name()));
  const bool canExpire = mInfo->expire_time() != 0;
  mControl->lbEndTime->object->SetActive(canExpire);
  if (canExpire) {
    int64 left = static_cast<int64>(mInfo->expire_time()) - ProxyUser::Instance()->ServerTime();
    mControl->lbEndTime->SetText(
        DataManager::GetLanguageText("UIAdvertGift_TimeOut", {Ex::FormatTimeStrWithDays(std::max<int64>(left, 0))}));
  }
  if (mInfo->mail_type() == MT_Supplement) {
    if (mInfo->is_picked()) SetLightGroup();
  } else {
    if (mInfo->mail_type() == MT_Reward) Marks().Set(mInfo->id(), Mark::NotGetMail, !mInfo->is_picked());
    const bool isNew = Marks().Has(mInfo->id(), Mark::All), wasNew = mControl->redpoint->ActiveSelf();
    mControl->redpoint->SetActive(isNew);
    if (!isNew) SetLightGroup();
    mControl->goStartMark->SetActive(Marks().Has(mInfo->id(), Mark::StarMark));
    if (isNew != wasNew) TellRedPoint();
  }
  mControl->spType1->SetActive(mInfo->mail_type() == MT_Reward);
  mControl->spType2->SetActive(mInfo->mail_type() != MT_Reward);
}

void MailScreenItem::isChoosed(bool flag) {
  mControl->spChoosed->SetActive(flag);
  mControl->spUnChoosed->SetActive(!flag);
}

void MailScreenItem::SetLightGroup() {
  if (std::exchange(beDark, true)) return;
  for (auto& widget : mControl->spLightGroup->object->GetAllBelow<Widget>(true)) {
    Color color = widget->color;
    widget->color = {color.r / 2, color.g / 2, color.b / 2, color.a};
  }
}

void MailScreenItem::OnClickItem() {
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  mInfo->set_flag(1);
  if (mInfo->mail_type() != MT_Supplement) {
    Marks().Set(mInfo->id(), Mark::UnReadMail, false);
    TellRedPoint();
  }
  UpdateItem(mInfo);
  GameUIRoots::Get<MailScreen>()->ShowMailInfoTips(true, mInfo, this);
}

// ---- The chosen mail

void MailRewardsTips::Start() {
  mControl = Get<MailRewardsTipsControl>();
  BindClick(mControl->btnGet, On<&MailRewardsTips::OnClickGet>(this));
  BindClick(mControl->btnFavorite, On<&MailRewardsTips::OnClickFavorite>(this));
  bInitComplete = true;
  UpdateItem();
}

void MailRewardsTips::ShowMailInfoTips(bool bShow, Shared<MailInfo> info, Handle<MailScreenItem> item) {
  mailScreenItem = item;
  object->SetActive(bShow);
  if (!bShow) return;
  mInfo = info;
  UpdateItem();
}

void MailRewardsTips::UpdateItem() {
  object->SetActive(static_cast<bool>(mInfo));
  if (!mInfo || !bInitComplete) return;
  mControl->bgEmpty->SetActive(false);
  mControl->lbContent->SetText(DataManager::GetLanguageText(mInfo->content()));
  mControl->lbTitle->SetText(DataManager::GetLanguageText(mInfo->title()));
  mControl->lbSender->SetText(mInfo->sender_id() ? "[u]" + mInfo->sender_name() + "[/u]"
                                                 : DataManager::GetLanguageText(mInfo->sender_name()));
  mControl->lbSendTime->SetText(DateTime(static_cast<int64>(mInfo->send_time())).Format("yyyy-MM-dd HH:mm:ss"));

  TransformExtension::DestroyAllChild(mControl->grPrize->object);
  const bool hasGifts = mInfo->mail_type() != MT_System;
  mControl->goPrizeTip->SetActive(hasGifts);
  mControl->grPrize->object->SetActive(hasGifts);
  for (auto& gift : mInfo->drop_list())
    ItemShowCompent::CopyItemShowCompent(gift.item_id(), gift.item_count(), mControl->grPrize->object);
  mControl->lbbtnGet->SetText(GetUIText(hasGifts && !mInfo->is_picked() ? "uiMailGain" : "uiMailDelete"));
  mControl->btnFavorite->SetActive(mInfo->mail_type() != MT_Supplement);
  mControl->spFavoriteMark->color = Marks().Has(mInfo->id(), Mark::StarMark) ? Color::white : Color{0.03125f, 0, 0, 1};
}

void MailRewardsTips::OnClickGet() {
  if (mInfo->mail_type() == MT_Supplement)
    return CClientSendMessage::SendSupplementTransactionReq(mInfo->extend_info());
  if (mInfo->mail_type() == MT_Reward && !mInfo->is_picked()) {
    SoundManager::PlayUISound(UISoundID::GetRewards);
    return CClientSendMessage::SendGetMailRewardsReq({mInfo->id()});
  }
  if (Marks().Has(mInfo->id(), Mark::StarMark)) return Tip("uiMailProtect");
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  CClientSendMessage::SendDelMailReq({mInfo->id()});
}

void MailRewardsTips::OnClickFavorite() {
  const bool isMarked = !Marks().Has(mInfo->id(), Mark::StarMark);
  Marks().Set(mInfo->id(), Mark::StarMark, isMarked);
  SoundManager::PlayUISound(isMarked ? UISoundID::MailClickCollectBtn : UISoundID::MailDisCollectBtn);
  mailScreenItem->UpdateItem(mInfo);
  UpdateItem();
}

// ---- The screen

void MailScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  TittleBar::ShowTittle(true, On<&MailScreen::OnClickClose>(this), GetUIText("uiMailTitle"));
  BindClick(control->btnClaimAll, On<&MailScreen::OnClickGetAll>(this));
  BindClick(control->btnDelRead, On<&MailScreen::OnClickDelAll>(this));
  control->itemTemplet->object->SetActive(false);
  mRewardsTips = control->mailRewardsTip->Add<MailRewardsTips>();
  Listen(UIMsg::Mail_HandleMailList, On<&MailScreen::Update>(this));
  Listen(UIMsg::Mail_HandleGetMailRewards, On<&MailScreen::Update>(this));
  Listen(UIMsg::Mail_HandleDeleteMail, On<&MailScreen::Update>(this));
  CClientSendMessage::SendMailGetReq(true);
}

void MailScreen::InitLanguage() {
  control->lbAddresser->SetText(GetUIText("uiMailAddresser"));
  control->lbDefaultTitle->SetText(GetUIText("uiMailDefaultTitle"));
  control->lbDefaultDesc->SetText(GetUIText("uiMailDefaultDesc"));
}

void MailScreen::Update() {
  auto grid = control->grItemParent->object;
  TransformExtension::DestroyAllChild(grid);
  const size_t before = std::exchange(mCurrentItem, {}).size();
  auto& mails = AppGlobal::NetData()->LstMails;
  for (size_t i = mails.size(); i-- > 0;) {
    auto row = control->itemTemplet->object->Copy(grid);
    auto item = row->Add<MailScreenItem>();
    item->mControl = row->Get<MailScreenItemControl>();
    item->UpdateItem(mails[i]);
    row->SetActive(true);
    mCurrentItem.push_back(item);
  }
  if (mCurrentItem.size() + 5 < before) control->itemScrollView->ResetPosition();
  UpdateMailType();
  AppGlobal::NetData()->HaveMailNew = false;
  InitChoose();
}

void MailScreen::UpdateMailType() {
  for (auto& item : mCurrentItem) item->object->SetActive(true);
  control->grItemParent->Reposition();
}

void MailScreen::InitChoose() {
  control->bgEmpty->SetActive(mCurrentItem.empty());
  control->goContent->SetActive(!mCurrentItem.empty());
  if (mCurrentItem.empty()) return ShowMailInfoTips(false, nullptr, nullptr);
  auto chosen = std::ranges::find_if(mCurrentItem, [&](auto& item) { return item->mInfo == mCurChooce; });
  auto item = chosen == mCurrentItem.end() ? mCurrentItem[0] : *chosen;
  ShowMailInfoTips(true, item->mInfo, item);
}

void MailScreen::ShowMailInfoTips(bool bShow, Shared<MailInfo> info, Handle<MailScreenItem> item) {
  mRewardsTips->ShowMailInfoTips(bShow && info, info, item);
  mCurChooce = info;
  for (auto& row : mCurrentItem) row->isChoosed(info && row->mInfo->id() == info->id());
}

void MailScreen::DelItemByMailId(uint64 mailId) {
  auto found = std::ranges::find_if(mCurrentItem, [&](auto& item) { return item->mInfo->id() == mailId; });
  if (found == mCurrentItem.end()) return;
  Destroy((*found)->object);
  mCurrentItem.erase(found);
  AppGlobal::NetData()->DelByMailId(mailId);
  UpdateMailType();
}

void MailScreen::OnClickGetAll() {
  SoundManager::PlayUISound(UISoundID::MailClaimAll);
  std::vector<uint64> ids;
  for (auto& mail : AppGlobal::NetData()->GetMailInfoByMailType(MT_Reward))
    if (!mail->is_picked()) ids.push_back(mail->id());
  if (ids.empty()) return Tip("uiMailClaimNone");
  CClientSendMessage::SendGetMailRewardsReq(ids);
}

void MailScreen::OnClickDelAll() {
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  GameUIRoots::ShowDialogExWithLanguage("", "uiMailDeleteDecide", PopDlgStyle::PS_YESNO,
                                        On<&MailScreen::SureDelAll>(this), nullptr,
                                        {GetUIText("UIPopDialogSure"), GetUIText("UIPopDialogCancel")});
}

void MailScreen::SureDelAll() {
  std::vector<uint64> ids;
  for (auto& mail : AppGlobal::NetData()->LstMails)
    if (!Marks().Has(mail->id(), Mark::All) && !Marks().Has(mail->id(), Mark::StarMark)) ids.push_back(mail->id());
  if (ids.empty()) return Tip("uiMailDeleteNone");
  CClientSendMessage::SendDelMailReq(ids);
}

void MailScreen::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  OnClose();
}

SCREEN(MailScreen);
