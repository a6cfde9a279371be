// What the buttons of a cell do.
#include "account/QevCollectClient.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_normal_goods.pb.h"
#include "data/rows/Fashions.h"
#include "features/guide/RecommendScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipContrastControl.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/ExchangeShopScreen.h"
#include "features/shop/GoodItem.h"
#include "features/shop/ShopWords.h"
#include "features/shop/pay/PayShopScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<UIMsg>;

static constexpr int32 kUnlimited = 99;  // that often at once
static constexpr int32 kDrawing = 9;     // type of items

static void SayLack(int32 item, Action<> onYes = nullptr) {
  GameUIRoots::ShowDefDialog(GetUIText("uiCompoundLackMaterial", {DataManager::Instance()->GetItemName(item)}), onYes);
}

// ---- Pay shop

void GoodItem::ShowGoodItemInfoAndSellOut() { Refuse("ShopBuyTimesUsedupLb"); }

// Fashions and papers for another job are only for those who can use them.
bool GoodItem::FitsJob() const {
  constexpr int32 kFashion = 26, kJobChange = 35;
  // itemData is null for equipment and for packages of several things, so these pass. For a
  // fashion or a change of job effect_value is the id of the row to compare with the role; an id
  // without a row passes too.
  if (!itemData) return true;
  auto tables = DataManager::Instance();
  auto store = Store();
  if (itemData->effect_type() == kFashion) {
    auto fashion = tables->GetFashionDataById(itemData->effect_value());
    return !fashion || IsAbleWear(*fashion, store->OnlyJobId(), 0);
  }
  if (itemData->effect_type() != kJobChange) return true;
  auto change = tables->GetJobChangeById(itemData->effect_value());
  return !change || change->id() == store->RoleJobId();
}

void GoodItem::ShowGoodDetial() {
  int32 left = kUnlimited;
  if (goodFormSever && goodFormSever->limitnum() > 0) {
    if (!FitsJob()) return Refuse("UIBuyItem_JobError");
    // With a limit of 5 and 2 bought, 3 are left, and CommonBuyItem is told that number. The count
    // may have changed since the handler was bound, so it is checked at the click as well.
    left = goodFormSever->limitnum() - goodFormSever->boughtcount();
    if (left <= 0) return ShowGoodItemInfoAndSellOut();
  }
  Click();
  // Pieces of equipment and what costs money can't be bought here.
  if (goods_.empty() || ItemShowCompent::IsEquip(goods_[0].first) || goodInfo->currency_type() == 0) return;
  GameUIRoots::Instance->CommonBuyItem->InitGoodId(index, this, activityId, leftTimeText, leftTimesText, left);
}

// ---- Packages for each day

void GoodItem::OnClickBtnBuy() {
  // Only the id goes into the callback, so it doesn't depend on the cell, which may show another
  // package by the time it runs.
  BuyForMoney(dailyPackage_->price(), QevCollectBillingEntrance::AdvertGiftSC,
              [id = dailyPackage_->id()] { CClientSendMessage::Send_BuyDailyRewardsReq(id); });
}
void GoodItem::OnClickBtnClaim() { CClientSendMessage::Send_GetDailyRewardsReq({dailyPackage_->id()}); }
void GoodItem::OnClickBtnClaimed() { Refuse("PushTipTodayRewarded"); }

// ---- Exchange shops

void GoodItem::ShowNormalGoodDetial() {
  if (!exchangeGoodNormalGood) return;
  int32 left = kUnlimited;
  if (normalGood->limit_num() > 0) {
    // exchangetime is how often it has been exchanged already: a limit of 3 with 1 exchange leaves
    // 2.
    left = normalGood->limit_num() - exchangeGoodNormalGood->exchangetime();
    if (left <= 0) return ShowGoodItemInfoAndSellOut();
    Click();
  }
  GameUIRoots::Instance->CommonBuyItem->InitGoodId(this, leftTimeText, leftTimesText, left);
}

// A piece of equipment is compared with what the role wears in its place.
void GoodItem::ShowItemDetial() {
  if (goods_.empty()) return;
  const int32 id = goods_[0].first;
  if (!ItemShowCompent::IsEquip(id)) {
    const bool isDrawing = itemData && itemData->type() == kDrawing;
    return OpenDetails(this, isDrawing ? ItemShowType::ItemShowType_Drawing : ItemShowType::ItemShowType_Item, id, 0);
  }
  auto screen = GameUIRoots::Get<ExchangeShopScreen>();
  auto worn = Store()->GetRoleEquipByWearPos(equipData->wear_pos(), 0);
  // Comparing needs both a worn piece in the same place and the screen that holds the panel;
  // otherwise the plain details are shown.
  if (!worn || !screen) return OpenDetails(this, ItemShowType::ItemShowType_Equip, id, 0);
  Click();
  // The panel takes a bag item, so the table row is wrapped in a temporary one that the role
  // doesn't own; bItem is false because it is equipment.
  auto offer = MakeShared<RoleBagItemVo>();
  offer->bItem = false;
  offer->eData = equipData;
  auto panel = screen->ShowComparison();
  panel->InitPanel(offer, normalGood->currency_type(), std::to_string(price_));
  // The panel belongs to the screen and serves each cell in turn, so its button is bound anew to
  // the cell that was clicked.
  BindClick(panel->btnBuy, On<&GoodItem::BuyEquipGood>(this));
  for (auto& part : {panel->btnBuy, panel->costIcon->object, panel->costLabel->object}) Show(part, !IsExchangedOut());
}

bool GoodItem::IsExchangedOut() const {
  const int32 limit = normalGood->limit_num();
  return limit > 0 && exchangeGoodNormalGood->exchangetime() >= limit;
}

// Bound to the panel's button by ShowItemDetial. The limit is asked again, and what the role holds
// is compared with price_, which already includes the rise by up_step. The callback looks the
// screen up afresh, as it may be closed by then.
void GoodItem::BuyEquipGood() {
  const int32 currency = normalGood->currency_type();
  if (IsExchangedOut()) return ShowGoodItemInfoAndSellOut();
  Click();
  if (Store()->GetRoleBagItemVoQtyByDataId(currency) < price_) return SayLack(currency);
  CommonBuyItem::Exchange(*this, 1, [] {
    if (auto screen = GameUIRoots::Get<ExchangeShopScreen>()) screen->OnClickBtnEquipShowPanelClose();
  });
}

void GoodItem::ExchangeSoulcore() {
  auto& good = *exchangeGoodFormSever;
  if (good.exchangetime() > 0) return Refuse("UIGoodItem_Exchange");
  // CheckConsumeEnough gives the id of an item that falls short, or 0 if there is enough. A yes in
  // the dialog leads to RecommendScreen for that item.
  if (const int32 lack = RecommendScreen::CheckConsumeEnough({{good.cost_item_id(), good.price()}}))
    return SayLack(lack, [lack] { RecommendScreen::OpenRecommendScreenByItemId(lack); });
  Click();
  CClientSendMessage::Send_BuySoulcoreReq(good.index());
}

// ---- Packages of chapters

void GoodItem::OnClickBtnChapterPackageBuy() {
  if (chapterPackageInfo->IsBuy()) return Refuse("PushTipPurchased");
  // Nothing is bought here: the package goes out with the message, for a listener to take over.
  if (CanPayPackage(*chapterPackageInfo))
    return Bus::SendMessage(UIMsg::Shop_ChapterPackage_Select, 0, chapterPackageInfo);
  // If the package can't be paid, a yes leads to main page 1 of the shop, provided that screen
  // still exists.
  GameUIRoots::ShowDialogExWithLanguage("UIPopTips_NotEnoughTitle", "HunYuNotEnoughTip", PopDlgStyle::PS_YESNO, [] {
    if (auto shop = GameUIRoots::Get<PayShopScreen>()) shop->SelectMainPage(1);
  });
}
