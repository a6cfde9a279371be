/*
 * Presents one of three offers in the same item: a pushed gift with a time limit, a package for
 * the first draws, or that package as a free present of the tutorial. Each has an Init method that
 * fills in the texts and rewards, shows one of the three buttons and binds its click. The first
 * two are bought through BuyForMoney, whose callback sends the request to the server; the present
 * is claimed with a request alone, and its answer closes the screen. Only InitFirstDrawCard sets
 * package_, which the present uses if it is there.
 */
#include "features/activities/AdvertGiftInfoItem.h"

#include "account/QevCollectClient.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_push_gift.pb.h"
#include "data/data_transactions.pb.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/draws/DrawCardPanel.h"
#include "features/items/GetItemScreen.h"
#include "features/shop/pay/PushGiftManager.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

using enum QevCollectBillingEntrance;

void AdvertGiftInfoItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  // Parts marked Optional need not exist in each layout, so spZUDE, lbIcon and gridRewardIconList
  // are tested before use.
  f("spChest", spChest)("spZUDE", spZUDE, Optional)("lbIcon", lbIcon, Optional)("btnBuy", btnBuy);
  f("btnSold", btnSold)("btnGuideBuyGx", btnGuideBuyGx)("goDes1", goDes1, Optional)("goDes2", goDes2, Optional);
  f("lbPrice", lbPrice)("lbDiscount", lbDiscount)("lbTimeCounter", lbTimeCounter)("lbCount", lbCount, Optional);
  f("rewardItemTemplate", rewardItemTemplate)("gridRewardList", gridRewardList)("parentPanel", parentPanel, Optional);
  f("gridRewardIconList", gridRewardIconList, Optional);
}

// Leaves just the given button visible, so callers need not hide the other two.
void AdvertGiftInfoItem::ShowButton(Handle<SceneObject> button) {
  for (auto& one : {btnBuy, btnSold, btnGuideBuyGx}) Show(one, one == button);
}

// ---- A pushed gift

void AdvertGiftInfoItem::Init(Shared<PushGiftInfo> info) {
  info_ = info;
  auto& row = *info->data;
  if (auto transaction = DataManager::Instance()->GetTransactionById(row.payid())) {
    const float discount =
        row.pay_shouw() == 0 ? 1 : static_cast<float>(transaction->price()) / static_cast<float>(row.pay_shouw());
    const auto price = Store()->GetPriceInfo(transaction->id(), discount);
    std::string text = price.currency + MoneyText(price.price);
    // The full price is added, struck through, only where it differs.
    if (price.fullPrice != price.price) text += " [s]" + price.currency + MoneyText(price.fullPrice) + "[/s]";
    SetTxt(lbPrice, text);
    QevCollectClient::UpdateBillingDisplay(AdvertGiftSC, {transaction->id()});
  }
  auto rewards = ReadRewards(row.rewarditem());
  ShowRewards(rewards_, gridRewardList, rewardItemTemplate, rewards, {.showsName = true});
  for (auto& icon : rewards_.items) {  // long names end at their first point
    constexpr size_t kShort = 7;
    const std::string name = icon->lbItemName->Text();
    // Length is counted in UTF-16 units, so that a Chinese character counts as one and not as
    // three bytes. "Fire.Stone" has ten and becomes "Fire", while "A.Stone" has seven and stays.
    // Without a point, find returns npos and the whole name is kept.
    if (ToU16(name).size() > kShort) icon->lbItemName->SetText(name.substr(0, name.find('.')));
  }
  if (gridRewardIconList) {
    // The small icons go without real counts. This changes the same list, so it has to come after
    // the full rewards have been shown.
    for (auto& [item, count] : rewards) count = 1;
    ShowRewards(icons_, gridRewardIconList, rewardItemTemplate, rewards, {.scale = 0.5f});
  }
  ShowButton(btnBuy);
  Show(goDes1, false);
  Show(goDes2, false);
  BindClick(btnBuy, On<&AdvertGiftInfoItem::BuyGift>(this));
  SetTime(ToInt(info->GetRemainSecond()));
  SetTxt(lbDiscount, GetUIText("UIAdvertGift_Discount", {ToText(row.discount())}));
  // Init may run again for another gift, but the effects are attached once per item. As this
  // returns, anything needed each time belongs above it.
  if (std::exchange(areEffectsAsked_, true)) return;
  AttachShopEffect("UI_pushgift_light_eff", spChest->object, {8, 78, 0}, 1, parentPanel);
  AttachShopEffect("UI_btnBuy_light_eff", btnBuy, {}, 1, parentPanel);
}
void AdvertGiftInfoItem::SetTime(int32 seconds) {
  SetTxt(lbTimeCounter, GetUIText("UIAdvertGift_TimeOut", {TimeUtil::GetStringBySecond2(seconds, ":", false)}));
}
void AdvertGiftInfoItem::BuyGift() {
  if (!isAbleClick) return;
  // The callback keeps the gift and not the item, so it does not depend on the item when it runs.
  BuyForMoney(info_->data->payid(), AdvertGiftSC,
              [gift = info_->info] { CClientSendMessage::SendShopAdvertGiftBuyReq(gift->id(), gift->trap_id()); });
}

// ---- The package for the first draws

void AdvertGiftInfoItem::InitFirstDrawCard(QevCollectBillingEntrance entrance) {
  const auto offer = Store()->ShopInfoNew()->GetZUDEInfo();
  package_ = offer.package;
  if (spZUDE) CommonUtil::PictureSwitch(spZUDE, "Title_ZUDE");
  ShowButton(offer.isBought ? btnSold : btnBuy);
  Show(goDes1, true);
  Show(goDes2, false);
  Show(lbTimeCounter, false);
  BindClick(btnBuy, On<&AdvertGiftInfoItem::BuyFirstDraws>(this));
  // Without a package the button is already shown and bound, but price and rewards stay as they
  // were; BuyFirstDraws answers such a click with a tip.
  if (!package_) return;
  // The discount is the percentage taken off: "20" leaves a share of 0.8.
  const float share = 1 - Ex::ParseFloat(package_->Discount()) / 100;
  const auto price = Store()->GetPriceInfo(package_->Price().price, share);
  SetTxt(lbPrice, price.currency + MoneyText(price.price));
  // Here the label carries the full price struck through, or nothing if there is no reduction.
  SetTxt(lbDiscount,
         price.fullPrice == price.price ? "" : "[s]" + price.currency + MoneyText(price.fullPrice) + "[/s]");
  ShowRewards(rewards_, gridRewardList, rewardItemTemplate, package_->RewardDic(), {.showsName = true});
  // An offer that is already bought is not reported as displayed.
  if (!offer.isBought) QevCollectClient::UpdateBillingDisplay(entrance, {package_->Price().price});
}
void AdvertGiftInfoItem::BuyFirstDraws() {
  if (!isAbleClick) return;
  if (!package_) return Tip("PushTipConfigureFailed");
  BuyForMoney(package_->Price().price, AdvertGiftSC,
              [id = package_->Id()] { CClientSendMessage::SendShopChapterPackageBuy(id); });
}

// ---- The same as a present of the tutorial

void AdvertGiftInfoItem::InitFirstDrawCardGuide() {
  if (spZUDE) CommonUtil::PictureSwitch(spZUDE, "Title_ZUDE_2");
  ShowButton(btnGuideBuyGx);
  Show(goDes1, false);
  Show(goDes2, true);
  Show(lbTimeCounter, false);
  const auto gift = ReadRewards(DataManager::Instance()->GetGlobalValue(GlobalType::GuideFreeGift, ""));
  ShowRewards(rewards_, gridRewardList, rewardItemTemplate, gift, {.showsName = true});
  // Only the first reward gets the large icon; the test for an empty list protects begin().
  if (!gift.empty() && lbIcon) {
    ItemShowCompent::UpdateItemIcon(gift.begin()->key, lbIcon, nullptr);
    SetTxt(lbCount, "x" + std::to_string(gift.begin()->value));
  }
  BindClick(btnGuideBuyGx, On<&AdvertGiftInfoItem::ClaimGuided>(this));
}
void AdvertGiftInfoItem::ClaimGuided() {
  // Falls back to id 1 if InitFirstDrawCard has not given this item a package.
  CClientSendMessage::SendGuideBuyGx(package_ ? package_->Id() : 1, On<&AdvertGiftInfoItem::OnGuidedClaimed>(this));
}
void AdvertGiftInfoItem::OnGuidedClaimed(const CNetRecvMsg& msg) {
  // An error code leaves the reply null, which counts as not received, just like any state other
  // than 0.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<Proto::CS::ResGuideBuyGX>() : nullptr;
  const bool isReceived = reply && reply->state() == 0;
  Tip(isReceived ? "PushTipReceiveSucc" : "uiCampScreenAlreadyGet");
  if (isReceived && package_) GetItemScreen::ShowGetItems(package_->RewardDic());
  // This closes the screen that the item belongs to, so the steps below use no fields of the item.
  GameUIRoots::Close<AdvertGiftScreen>();
  if (auto draws = GameUIRoots::Get<DrawCardPanel>()) {
    draws->HideGuideGiftBtn();
    draws->CheckGiftBtn(true);
  }
  // Stored whatever the answer was, but only if no value is there yet, which spares a repeated
  // request.
  if (Store()->GetSignStrValueWithOutClear("ZUDEGuideFinish").empty())
    CClientSendMessage::SaveRoleSignStrValue("ZUDEGuideFinish", "true");
}
