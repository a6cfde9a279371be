/*
 * Shows one chapter package with its picture, price, rewards and buy state, and starts its
 * purchase. InitChapterPackage stores the package and fills the widgets from it; the click handler
 * works on that stored package, so filling has to come first. Money, free and item prices part
 * ways both in what is shown and in how the purchase goes out.
 */
#include "features/shop/pay/PackagePopInfoItem.h"

#include "account/QevCollectClient.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/shop/pay/PayShopScreen.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"

// Any other currency_type is an item id, looked up in the bag and drawn with that item's icon.
static constexpr int32 kMoney = 0, kFree = 1;

void PackagePopInfoItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbName", lbName)("lbPrice", lbPrice)("lbCurrencyCount", lbCurrencyCount)("lbTip1", lbTip1);
  f("lbLeftCount", lbLeftCount)("txIcon", txIcon)("spCurrency", spCurrency)("btnBuy", btnBuy)("btnSold", btnSold);
  f("templateReward", templateReward)("gridReward", gridReward)("panelParent", panelParent, Optional);
}

int32 PackagePopInfoItem::GetPackageTransactionId() const {
  // With money, the price field itself is handed out as the transaction id, the same number that
  // BuyForMoney gets.
  if (!chapterPackageInfo || chapterPackageInfo->Price().currency_type != kMoney) return -1;
  return chapterPackageInfo->Price().price;
}

void PackagePopInfoItem::InitChapterPackage(Shared<ChapterPackageInfo> info, QevCollectBillingEntrance entrance) {
  chapterPackageInfo = info;
  entrance_ = entrance;
  ShowPackagePicture(*info, txIcon);
  const auto cost = info->Price();
  // At most one of the two price forms shows; once the package is bought both are hidden, and
  // btnSold replaces btnBuy.
  const bool isInItems = cost.currency_type != kMoney && cost.currency_type != kFree;
  const bool isOnSale = !info->IsBuy();
  Show(lbPrice, isOnSale && !isInItems);
  Show(lbCurrencyCount, isOnSale && isInItems);
  Show(spCurrency, isOnSale && isInItems);
  if (isOnSale && isInItems) {
    ItemShowCompent::UpdateItemIcon(cost.currency_type, spCurrency, nullptr);
    SetTxt(lbCurrencyCount, cost.price);
    ShowLack(lbCurrencyCount, Store()->GetRoleBagItemVoQtyByDataId(cost.currency_type) < cost.price, ToColor(0xf2e8d1));
  } else {
    SetTxt(lbPrice, cost.currency_type == kFree ? GetUIText("ShopFreeBuyLb") : PriceInMoney(cost.price));
  }
  SetTxt(lbName, GetUIText(info->PackageName()));
  SetTxt(lbTip1, GetUIText("UIChapterPackage_PopTip1", {info->ChapterName()}) + "\n" +
                     GetUIText("UIChapterPackage_PopTip2", {info->Discount()}));
  SetTxt(lbLeftCount, GetUIText("UIChapterPackage_LeftCount", {info->IsBuy() ? "0" : "1"}));
  ShowRewards(rewards_, gridReward, templateReward, info->RewardDic(), {.scale = 1.2f});
  BindClick(btnBuy, On<&PackagePopInfoItem::OnClickBtnChapterPackageBuy>(this));
  Show(btnBuy, !info->IsBuy());
  Show(btnSold, info->IsBuy());
  // The item can be filled again with another package, but the effect is attached only the first
  // time.
  if (std::exchange(isEffectAsked_, true)) return;
  const float x = GameUIRoots::Get<AdvertGiftScreen>() ? 115 : 0;
  AttachShopEffect("UI_chapterbox_big_eff", object, {x, 0, 0}, 800, panelParent);
}

void PackagePopInfoItem::GoToHunYu() {
  GameUIRoots::Close<AdvertGiftScreen>();
  if (auto shop = GameUIRoots::Get<PayShopScreen>()) return shop->SelectMainPage(1);
  // A shop that isn't open yet reads defaultIndex while loading, so it is set before Open.
  PayShopScreen::defaultIndex = 1;
  GameUIRoots::Open<PayShopScreen>();
}

void PackagePopInfoItem::OnClickBtnChapterPackageBuy() {
  if (!CanPayPackage(*chapterPackageInfo))
    return GameUIRoots::ShowDialogExWithLanguage("UIPopTips_NotEnoughTitle", "UIAxeNotEnoughTip", PopDlgStyle::PS_YESNO,
                                                 On<&PackagePopInfoItem::GoToHunYu>());
  if (chapterPackageInfo->IsBuy()) return;
  // Holds the id alone, so the request doesn't depend on this item at the time it is run.
  auto buy = [id = chapterPackageInfo->Id()] { CClientSendMessage::SendShopChapterPackageBuy(id); };
  if (chapterPackageInfo->Price().currency_type == kMoney)
    BuyForMoney(chapterPackageInfo->Price().price, entrance_, buy);
  else
    buy();
}
