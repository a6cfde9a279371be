/*
 * Shows the mails of the store as rows, newest first, and the chosen one beside them with its
 * gifts and buttons. Loading the screen asks for the list; its arrival, a claim and a deletion run
 * Update, which builds the rows anew and has InitChoose find the former choice again. A click on a
 * row goes through MailScreen::ShowMailInfoTips, which fills the detail panel, marks the mail read
 * and moves the highlight. Rows, panel and screen share the MailInfo objects and the marks kept by
 * mail id.
 */
#include "features/friends/MailScreen.h"

#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_social.pb.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/common/Typed.h"
#include "cs/cs_item.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "data/data_transactions.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/ScrollView.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/MailScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Mail.h"
#include "ui/ComeBack.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::Com;
using enum MailRedPointType;

namespace {

// Marks by mail id: unread, unclaimed and favourite. Supplement mails are kept out of them, for
// they have no ids of their own.
RedPoint<uint64>& Marks() { return RedPointManager::Instance()->MailRedPointState(); }
// With a sender id the name is what a player typed; with id 0 it is a key of the language table.
std::string Sender(const MailInfo& mail) {  // a player, or somebody of the harbour
  return mail.sender_id() ? CommonUtil::Typed(mail.sender_name()) : GetUIText(mail.sender_name());
}
void TellRedPoint() { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0); }

}  // namespace

// ---- Rows

void MailScreenItem::Start() {
  // The control must be set before Start runs, which is why MailScreen::Update assigns it right
  // after adding the component.
  BindClick(mControl->btnItem, On<&MailScreenItem::OnClickItem>(this));
  bInitComplete = true;
  UpdateItem(mInfo);
}

// Before Start has run it only stores the mail, and Start then draws it. A null info keeps the
// mail the row has and draws that again.
void MailScreenItem::UpdateItem(Shared<MailInfo> info) {
  if (info) mInfo = info;
  if (!bInitComplete) return;
  mControl->lbTitle->SetText(GetUIText(mInfo->title()));
  mControl->lbSender->SetText(Sender(*mInfo));
  // An expiry of 0 means that the mail stays, so the label is hidden rather than filled.
  const bool canExpire = mInfo->expire_time() != 0;
  Show(mControl->lbEndTime, canExpire);
  if (canExpire) {
    int64 left = static_cast<int64>(mInfo->expire_time()) - ProxyUser::Instance()->ServerTime();
    mControl->lbEndTime->SetText(GetUIText("UIAdvertGift_TimeOut", {Ex::FormatTimeStrWithDays(left)}));
  }
  // Without an id there is no mark to ask, so a supplement mail shows no red point and goes dark
  // by is_picked alone.
  if (mInfo->mail_type() == MT_Supplement) {
    Show(mControl->redpoint, false);
    if (mInfo->is_picked()) SetLightGroup();
  } else {
    // The mark follows the mail's own state at each redraw. SureDelAll goes by the marks and not
    // by is_picked, so this line is what tells it of an unclaimed reward.
    if (mInfo->mail_type() == MT_Reward) Marks().SetPoint(mInfo->id(), NotGetMail, !mInfo->is_picked());
    // The red point's visibility serves as the memory of the last state. It must be read before
    // the Show below changes it, so that the city is told only of a change.
    const bool isNew = Marks().CheckPointOneTrue(mInfo->id(), All), wasNew = mControl->redpoint->ActiveSelf();
    Show(mControl->redpoint, isNew);
    if (!isNew) SetLightGroup();
    Show(mControl->goStartMark, Marks().CheckPointOneTrue(mInfo->id(), StarMark));
    if (isNew != wasNew) TellRedPoint();
  }
  Show(mControl->spType1, mInfo->mail_type() == MT_Reward);
  Show(mControl->spType2, mInfo->mail_type() != MT_Reward);
}

void MailScreenItem::isChoosed(bool flag) {
  Show(mControl->spChoosed, flag);
  Show(mControl->spUnChoosed, !flag);
}

void MailScreenItem::SetLightGroup() {
  // Redraws come here again and again, and halving must happen once: 0.8 becomes 0.4, and without
  // the flag the next redraw would make it 0.2. Nothing brightens a row again; a new list brings
  // new rows.
  if (std::exchange(beDark, true)) return;
  for (auto& widget : mControl->spLightGroup->object->GetAllBelow<Widget>(true)) {
    Color color = widget->color;
    widget->color = {color.r / 2, color.g / 2, color.b / 2, color.a};
  }
}

void MailScreenItem::OnClickItem() {
  Click();
  GameUIRoots::Get<MailScreen>()->ShowMailInfoTips(mInfo, this);
}

// Called by MailScreen::ShowMailInfoTips for the row it chooses, by click or by program. The flag
// is set on the shared mail, so it outlasts the row.
void MailScreenItem::MarkRead() {
  mInfo->set_flag(1);
  if (mInfo->mail_type() != MT_Supplement) {
    Marks().RemovePoint(mInfo->id(), UnReadMail);
    Marks().SaveData();
    TellRedPoint();
  }
  // Draws after the mark is gone, so that red point and brightness show the new state.
  UpdateItem(mInfo);
}

// ---- The chosen mail

void MailRewardsTips::Start() {
  mControl = Get<MailRewardsTipsControl>();
  BindClick(mControl->btnGet, On<&MailRewardsTips::OnClickGet>(this));
  BindClick(mControl->btnFavorite, On<&MailRewardsTips::OnClickFavorite>(this));
  // The sign is a pattern for copies in ShowGifts and is not shown itself.
  Show(mControl->spPickedSign, false);
  bInitComplete = true;
  UpdateItem();
}

// A null mail comes with an empty list: the panel is switched off and UpdateItem shows the empty
// background. The row is kept so that a change of the favourite can be drawn there too.
void MailRewardsTips::ShowMailInfoTips(Shared<MailInfo> info, Handle<MailScreenItem> item) {
  mailScreenItem = item;
  mInfo = info;
  object->SetActive(static_cast<bool>(info));
  UpdateItem();
}

void MailRewardsTips::UpdateItem() {
  if (!bInitComplete) return;
  Show(mControl->bgEmpty, !mInfo);
  if (!mInfo) return;
  mControl->lbContent->SetText(GetUIText(mInfo->content()));
  mControl->lbTitle->SetText(GetUIText(mInfo->title()));
  const std::string sent = DateTime(static_cast<int64>(mInfo->send_time())).Format("yyyy-MM-dd HH:mm:ss");
  mControl->lbSendTime->SetText(TimeHere(sent));
  const std::string sender = Sender(*mInfo);
  // A player's name is underlined because it can be clicked.
  mControl->lbSender->SetText(mInfo->sender_id() ? "[u]" + sender + "[/u]" : sender);
  if (mInfo->sender_id()) BindClick(mControl->lbSender, On<&MailRewardsTips::OnClickSenderName>(this));
  ShowGifts();
  Show(mControl->btnFavorite, mInfo->mail_type() != MT_Supplement);
  const bool isFavorite = Marks().CheckPointOneTrue(mInfo->id(), StarMark);
  mControl->spFavoriteMark->color = isFavorite ? Color::white : Color{0.03125f, 0, 0, 1};
}

// Called by UpdateItem whenever the panel is drawn. It also decides what the one button means: to
// claim while gifts are unclaimed, otherwise to delete.
void MailRewardsTips::ShowGifts() {
  auto grid = mControl->grPrize;
  TransformExtension::DestroyAllChild(grid->object);
  // System mails carry no gifts, so their button deletes from the start.
  const bool hasGifts = mInfo->mail_type() != MT_System, isOpen = hasGifts && !mInfo->is_picked();
  const std::string claims = GetUIText("uiMailGain");
  // The old caption is compared before it is replaced: if it still offered the claim, the button
  // changes its meaning right now. That happens after a claim and also on going from an unclaimed
  // mail to a claimed one.
  if (!isOpen && mControl->lbbtnGet->Text() == claims) claimedAt_ = Time::unscaledTime;  // a second click means that
  mControl->lbbtnGet->SetText(isOpen ? claims : GetUIText("uiMailDelete"));
  MarkMain(mControl->btnGet->Get<Button>(), isOpen);  // Enter claims, but deletes nothing
  Show(mControl->goPrizeTip, hasGifts);
  Show(grid, hasGifts);
  if (!hasGifts) return;
  for (auto& gift : mInfo->drop_list()) {
    auto icon = ItemShowCompent::CopyItemShowCompent(gift.item_id(), gift.item_count(), grid->object);
    // Claimed gifts remain visible, with the sign laid over each icon.
    if (!isOpen) AddChild(icon->object, mControl->spPickedSign)->localPosition = {6, 0, 0};
  }
  grid->Reposition();
  if (auto view = grid->object->GetAbove<ScrollView>()) view->ResetPosition();
}

// The order decides: a supplement mail is asked for by its extend_info, an unclaimed reward by its
// id, and what is left is deleted unless it is a favourite.
void MailRewardsTips::OnClickGet() {
  if (IsSoonAfter(claimedAt_)) return;  // by now the button deletes
  if (mInfo->mail_type() == MT_Supplement)
    return CClientSendMessage::SendSupplementTransactionReq(mInfo->extend_info());
  if (mInfo->mail_type() == MT_Reward && !mInfo->is_picked()) {
    SoundManager::PlayUISound(UISoundID::GetRewards);
    // A quick second click would come before the answer and send the request twice.
    claimedAt_ = Time::unscaledTime;
    return CClientSendMessage::SendGetMailRewardsReq({mInfo->id()});
  }
  if (Marks().CheckPointOneTrue(mInfo->id(), StarMark)) return Refuse("uiMailProtect");
  Click();
  claimedAt_ = Time::unscaledTime;  // the next mail comes up under the pointer
  CClientSendMessage::SendDelMailReq({mInfo->id()});
}

// Turns the mark over and saves it at once. The colour is set here as well, since the panel is not
// drawn anew, and the row is redrawn for its star.
void MailRewardsTips::OnClickFavorite() {
  const bool isMarked = !Marks().CheckPointOneTrue(mInfo->id(), StarMark);
  Marks().SetPoint(mInfo->id(), StarMark, isMarked);
  Marks().SaveData();
  SoundManager::PlayUISound(isMarked ? UISoundID::MailClickCollectBtn : UISoundID::MailDisCollectBtn);
  mControl->spFavoriteMark->color = isMarked ? Color::white : Color{0.03125f, 0, 0, 1};
  mailScreenItem->UpdateItem(mInfo);
}

void MailRewardsTips::OnClickSenderName() {
  // The label keeps its click from an earlier player's mail, so one without a sender id has to be
  // turned away here.
  if (!mInfo->sender_id()) return;
  RoleInfoScreen::ShowOtherRoleInfo(
      mInfo->sender_id(), GameUIRoots::Get<MailScreen>()->mPanelRoot,
      [] {
        ComeBackTo<MailScreen>();
        TittleBar::InvokebtnClose();
      },
      false);
}

// ---- The screen

void MailScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  TittleBar::ShowTittle(true, On<&MailScreen::GoBack>(this), GetUIText("uiMailTitle"));
  BindClick(control->btnClaimAll, On<&MailScreen::OnClickGetAll>(this));
  BindClick(control->btnDelRead, On<&MailScreen::OnClickDelAll>(this));
  Show(control->itemTemplet, false);
  Show(control->goContent, false);  // until there are mails
  mRewardsTips = control->mailRewardsTip->Add<MailRewardsTips>();
  // The three answers lead to the same full rebuild, so none of them has to mend single rows.
  // Listening starts before the request below, so that its answer finds a listener.
  Listen(UIMsg::Mail_HandleMailList, On<&MailScreen::Update>(this));
  Listen(UIMsg::Mail_HandleGetMailRewards, On<&MailScreen::Update>(this));
  Listen(UIMsg::Mail_HandleDeleteMail, On<&MailScreen::Update>(this));
  Listen(UIMsg::Item_Get, On<&MailScreen::OnMsgItem_Get>(this));
  CClientSendMessage::SendMailGetReq(true);
}

void MailScreen::InitLanguage() {
  control->lbAddresser->SetText(GetUIText("uiMailAddresser"));
  control->lbDefaultTitle->SetText(GetUIText("uiMailDefaultTitle"));
  control->lbDefaultDesc->SetText(GetUIText("uiMailDefaultDesc"));
}

// The newest mail is the store's last.
void MailScreen::Update() {
  auto grid = control->grItemParent;
  TransformExtension::DestroyAllChild(grid->object);
  // Empties the handles of the destroyed rows and keeps their number for the scroll check below.
  const size_t before = std::exchange(mCurrentItem, {}).size();
  auto& mails = Store()->LstMails;
  // Counts down without going below zero, as size_t must: three mails give 2, 1, 0, and an empty
  // list gives no round.
  for (size_t i = mails.size(); i-- > 0;) {
    auto row = AddChild(grid->object, control->itemTemplet);
    auto item = row->Add<MailScreenItem>();
    item->mControl = row;
    item->UpdateItem(mails[i]);
    mCurrentItem.push_back(item);
  }
  // The scroll position is kept unless more than five rows have gone. From 20 to 14 it is reset,
  // as 19 < 20; from 20 to 15 it stays.
  if (mCurrentItem.size() + 5 < before) control->itemScrollView->ResetPosition();
  grid->Reposition();
  Store()->HaveMailNew = false;
  InitChoose();
}

// Keeps the player's choice across a rebuild, or takes the newest mail if the former one is gone.
// Taking it marks it as read, just as a click would.
void MailScreen::InitChoose() {
  Show(control->bgEmpty, mCurrentItem.empty());
  Show(control->goContent, !mCurrentItem.empty());
  if (mCurrentItem.empty()) return ShowMailInfoTips(nullptr, nullptr);
  auto isChosen = [&](auto& item) {  // the list may have come anew
    // The id alone would not tell supplement mails apart, so extend_info has to match as well.
    return mCurChooce && item->mInfo->id() == mCurChooce->id() &&
           item->mInfo->extend_info() == mCurChooce->extend_info();
  };
  auto chosen = std::ranges::find_if(mCurrentItem, isChosen);
  if (chosen == mCurrentItem.end()) {
    chosen = mCurrentItem.begin();
    control->itemScrollView->ResetPosition();
  }
  auto item = *chosen;
  ShowMailInfoTips(item->mInfo, item);
}

// Both ways of choosing end here. Without a row nothing is marked as read, and the former choice
// is forgotten.
void MailScreen::ShowMailInfoTips(Shared<MailInfo> info, Handle<MailScreenItem> item) {
  mRewardsTips->ShowMailInfoTips(info, item);
  if (item) item->MarkRead();
  mCurChooce = info;
  for (auto& row : mCurrentItem) row->isChoosed(row == item);
}

// Takes out one row and its mail without a rebuild. An id without a row changes nothing, not even
// the store. The erase comes after the last use of the iterator, which it makes invalid.
void MailScreen::DelItemByMailId(uint64 mailId) {
  auto found = std::ranges::find_if(mCurrentItem, [&](auto& item) { return item->mInfo->id() == mailId; });
  if (found == mCurrentItem.end()) return;
  Show(*found, false);
  Destroy((*found)->object);
  mCurrentItem.erase(found);
  Store()->DelByMailId(mailId);
  control->grItemParent->Reposition();
}

void MailScreen::OnClickGetAll() {
  std::vector<uint64> ids;
  // Only reward mails are claimed together; supplement mails have their own request and are left
  // for the single button.
  for (auto& mail : Store()->GetMailInfoByMailType(MT_Reward))
    if (!mail->is_picked()) ids.push_back(mail->id());
  if (ids.empty()) return Refuse("uiMailClaimNone");
  SoundManager::PlayUISound(UISoundID::MailClaimAll);
  CClientSendMessage::SendGetMailRewardsReq(ids);
}

void MailScreen::OnClickDelAll() {
  // Only asks; the deleting is done by SureDelAll once the player agrees.
  Click();
  GameUIRoots::ShowDialogExImpl("", GetUIText("uiMailDeleteDecide"), PopDlgStyle::PS_YESNO,
                                On<&MailScreen::SureDelAll>(this), nullptr,
                                {GetUIText("UIPopDialogSure"), GetUIText("UIPopDialogCancel")});
}

// What has been read and claimed, and is no favourite. Deliveries have no ids.
void MailScreen::SureDelAll() {
  std::vector<uint64> ids;
  for (auto& mail : Store()->LstMails)
    if (mail->mail_type() != MT_Supplement &&
        !Marks().CheckPointOneTrue(mail->id(), static_cast<int32>(All) | static_cast<int32>(StarMark)))
      ids.push_back(mail->id());
  if (ids.empty()) return Tip("uiMailDeleteNone");
  CClientSendMessage::SendDelMailReq(ids);
}

// Claimed packages open offers of the shop.
void MailScreen::OnMsgItem_Get(const Message<UIMsg>& message) {
  constexpr int32 kTransactionPackage = 18, kToGift = 16;  // kind and effect of the item
  auto used = message.data.As<Shared<Proto::CS::ItemUseGeneralRes>>();
  auto data = DataManager::Instance();
  for (auto& reward : (*used)->reward()) {
    auto item = data->GetItemInfo(reward.data_id());
    if (!item || item->type() != kTransactionPackage || item->effect_type() != kToGift) continue;
    if (auto offer = data->GetTransactionById(item->effect_value()))
      Tip("npcTalkUnlockGhost2", {GetUIText(offer->name())});
  }
}

SCREEN(MailScreen);
