// What the cell shows. GoodItemBuy.cpp has what its buttons do.
#include "features/shop/GoodItem.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Pairs.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_normal_goods.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_transactions.pb.h"
#include "data/rows/Items.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/SalesManager.h"
#include "features/shop/ShopWords.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/NetDataMgr.h"

using namespace Proto::CS;

// Two currency types that are no items. Any other value is the id of an item in the bag, and
// ShowPrice is for those.
static constexpr int32 kMoney = 0, kFree = 1;

// "a/b/Chest01.png": Chest01
static std::string PictureOf(const std::string& path) {
  // Without a slash rfind gives npos, which wraps to 0 here, so a bare file name works too. For
  // "a/b/Chest01.png" from is 4 and the dot is at 11, so 7 characters are taken.
  const size_t from = path.rfind('/') + 1;
  return path.substr(from, path.rfind('.') - from);
}
static Color ColorOf(int32 quality) {
  return DataManager::Instance()->GetColorByItemQuality(static_cast<ItemOREquipQuality>(quality));
}
static std::string SoldOut() { return "[9fb2c1]" + GetUIText("uiNPCStoreSoldOut") + "[-]"; }  // no button any more
// Goods that came in packages have a page of their own.
static bool IsPackagePage() { return PayShopScreen::defaultIndex == 2; }

int32 GoodItem::TransactionIdToPrice(int32 transactionId) {
  auto row = SalesManager::Instance()->GetTransactionsById(transactionId);
  return row ? row->price() : 0;
}

void GoodItem::Fields(FieldList& f) {
  f("itemBg", itemBg, Optional)("itemSpr", itemSpr, Optional)("itemTexture", itemTexture, Optional);
  f("bgQualityBox", bgQualityBox, Optional)("currencyIcon", currencyIcon, Optional)("qualityBox", qualityBox, Optional);
  f("spIconChest", spIconChest, Optional)("soulcoreIcon", soulcoreIcon, Optional)("txChestIcon", txChestIcon, Optional);
  f("labName", labName)("lbEnName", lbEnName, Optional)("labPrice", labPrice, Optional);
  f("lbTranstractionPrice", lbTranstractionPrice, Optional)("labDiscountPrice", labDiscountPrice, Optional);
  f("labGet", labGet, Optional)("labLeftTime", labLeftTime, Optional)("labBuyTimes", labBuyTimes, Optional);
  f("labCount", labCount, Optional)("leftTimeGo", leftTimeGo, Optional)("goRedpoint", goRedpoint, Optional);
  f("btnBuy", btnBuy, Optional)("btnClaim", btnClaim, Optional)("btnClaimed", btnClaimed, Optional);
  f("panelParent", panelParent, Optional)("rewardList", rewardList, Optional);
}

// ---- Goods of the pay shop

void GoodItem::Take(Shared<GoodInfo> good, Ptr<Shop_goods> row, ShopIndex shop) {
  index = shop;
  goodFormSever = good;
  activityId = good->activityid();
  goodInfo = row;
  object->SetActive(true);
  // Goods without a start are always on sale, so their end is dropped: 0 keeps StartCountDown from
  // running.
  endTime = good->starttime() != 0 ? good->endtime() : 0;
  onsale = ProxyUser::Instance()->ServerTime() >= good->starttime();
  LimitBuy(good->limitnum(), good->limittype(), good->boughtcount());
  goods_ = Ex::LeadingPairsOf(row->items());
}

// Cells are reused, so each step overwrites what earlier goods left. Take fills the fields that
// the rest reads, and countsSeconds_ has to be set before StartCountDown because the routine picks
// its format by it.
void GoodItem::InitInfo(Shared<GoodInfo> good, Ptr<Shop_goods> row, ShopIndex shop) {
  Take(good, row, shop);
  countsSeconds_ = false;
  SetName();
  leftTimeText.clear();
  SetTxt(labLeftTime, "");
  Show(labLeftTime, true);
  Show(goPackageEff, false);
  Show(leftTimeGo, endTime != 0);
  StartCountDown();
  SetPriceText();
  SetIconAndNum();
}

void GoodItem::InitRecommendPackage(Shared<GoodInfo> good, Ptr<Shop_goods> row, ShopIndex shop) {
  Take(good, row, shop);
  countsSeconds_ = true;
  SetTxt(labName, GetUIText(row->goodname()));
  if (labName) labName->color = ToColor(0xf2e8d1);  // what was sold out here was dim
  Show(labLeftTime, endTime != 0);
  StartCountDown();
  Show(labGet, false);
  Show(labDiscountPrice, good->saleprice() != 0);
  SetTxt(labDiscountPrice, GetUIText("AddBuffFormat", {"-" + std::to_string(good->saleprice())}));
  Show(goRedpoint, !IsSoldOut() && row->currency_type() == kFree);
  if (IsSoldOut())
    ShowPriceText(SoldOut());
  else if (row->currency_type() == kFree)
    ShowPriceText(GetUIText("ShopFreeBuyLb"));
  else if (row->currency_type() == kMoney)
    ShowPriceText(PriceInMoney(row->price()));
  else
    ShowPrice(row->price(), row->currency_type());
  BindClick(object, nullptr);  // what was sold out here refused clicks beside the button, too
  BindClick(btnBuy, IsSoldOut() ? Action<Handle<SceneObject>>(On<&GoodItem::ShowGoodItemInfoAndSellOut>(this))
                                : On<&GoodItem::ShowGoodDetial>(this));
  SetIconAndNum();
  UpdateRecommendPackageEff();
}

// A limit of 0 or less means no limit, and goods without word from the server count as available.
// With a limit of 3 the third purchase sells them out.
bool GoodItem::IsSoldOut() const {
  return goodFormSever && goodFormSever->limitnum() > 0 && goodFormSever->boughtcount() >= goodFormSever->limitnum();
}

void GoodItem::SetName() {
  std::string key = goodInfo->goodname();
  // A single item goes by its own name, except on the page of packages. An id that has no item row
  // keeps the name of the goods.
  if (!IsPackagePage() && goods_.size() == 1)
    if (auto item = DataManager::Instance()->GetItemInfo(goods_[0].first)) key = item->name();
  SetTxt(labName, GetUIText(key));
  if (labName) labName->color = ColorOf(1);
}

const Map<int32, std::string>& GoodItem::LimitTexts() {
  static const Map<int32, std::string> keys = {{0, "ShopLimitBuyLb"},
                                               {1, "ShopLimitBuyEachDayLb"},
                                               {2, "ShopLimitBuyEachWeekLb"},
                                               {3, "ShopLimitBuyEachMonthLb"}};
  return keys;
}

// Keeps the text in leftTimesText as well as in the label, because ShowGoodDetial hands it to
// CommonBuyItem. A limit of 5 with 2 bought passes "5" and "2"; without a limit, or for an unknown
// kind, the text is empty and the label hidden.
void GoodItem::LimitBuy(int32 LimitNum, int32 LimitType, int32 boughtCount) {
  leftTimesText.clear();
  if (auto key = LimitTexts().Find(LimitType); key && LimitNum > 0)
    leftTimesText = GetUIText(*key, {std::to_string(LimitNum), std::to_string(boughtCount)});
  SetTxt(labBuyTimes, leftTimesText);
  Show(labBuyTimes, !leftTimesText.empty());
}

void GoodItem::ShowPrice(int32 amount, int32 currency) {
  // Stored before the check below, and kept for Refresh_Currency, which calls ShowWhetherPayable
  // without arguments.
  price_ = amount;
  currency_ = currency;
  ShowWhetherPayable();
  Show(lbTranstractionPrice, false);
  Show(labPrice, true);
  SetTxt(labPrice, amount);
  Show(currencyIcon, true);
  ItemShowCompent::UpdateItemIcon(currency, currencyIcon, nullptr);
}
void GoodItem::ShowWhetherPayable() {
  if (labPrice) ShowLack(labPrice, Store()->GetRoleBagItemVoQtyByDataId(currency_) < price_, ToColor(0xf2e8d1));
}
void GoodItem::ShowPriceText(const std::string& text) {
  // With a price of 0 a later Refresh_Currency can't mark the words as a lack of some item the
  // cell asked for before.
  price_ = currency_ = 0;
  ShowWhetherPayable();
  Show(currencyIcon, false);
  // A layout with lbTranstractionPrice shows the text there and hides labPrice; otherwise labPrice
  // itself carries it.
  Show(labPrice, !lbTranstractionPrice);
  Show(lbTranstractionPrice, true);
  SetTxt(lbTranstractionPrice ? lbTranstractionPrice : labPrice, text);
}

void GoodItem::SetPriceText() {
  const int32 currency = goodInfo->currency_type();
  const bool isFree = currency == kFree;
  Show(goRedpoint, !IsSoldOut() && isFree);
  Show(labDiscountPrice, false);
  Show(labGet, true);
  SetTxt(labGet, IsSoldOut() ? GetUIText("uiNPCStoreSoldOut") : isFree ? GetUIText("ShopFreeBuyLb") : "");
  if (IsSoldOut() || isFree) {
    Show(labPrice, false);
    Show(lbTranstractionPrice, false);
    Show(currencyIcon, false);
  } else if (currency == kMoney) {
    ShowPriceText(PriceInMoney(goodInfo->price()));
  } else {
    ShowPrice(goodInfo->price(), currency);
  }
  BindClick(object, IsSoldOut() ? Action<Handle<SceneObject>>(On<&GoodItem::ShowGoodItemInfoAndSellOut>(this))
                                : On<&GoodItem::ShowGoodDetial>(this));
}

// Starts from everything visible and no row, then hides what the goods don't use. itemData and
// equipData stay null for a package of several things; FitsJob and the name in the exchange shop
// read them afterwards.
void GoodItem::SetIconAndNum() {
  auto tables = DataManager::Instance();
  for (auto& icon : rewardList) Show(icon, false);
  Show(itemSpr, true);
  Show(itemTexture, true);
  Show(labCount, true);
  itemData = nullptr;
  equipData = nullptr;
  const int32 giftQuality = goodFormSever ? goodFormSever->gift_quality() : 0;
  // The quality from the server is the start. On the page of packages a single item keeps it,
  // elsewhere the item's own replaces it.
  int32 quality = giftQuality;
  if (goods_.size() == 1) {
    const auto [id, count] = goods_[0];
    SetTxt(labCount, count);
    if (qualityBox) qualityBox->SetEnabled(!IsPackagePage());
    if (ItemShowCompent::IsEquip(id)) {
      equipData = tables->GetEquipInfo(id);
      ItemShowCompent::UpdateItemIcon(id, itemSpr, qualityBox);
      if (equipData) quality = equipData->quality();
    } else if ((itemData = tables->GetItemInfo(id))) {
      if (!IsPackagePage()) quality = itemData->quality();
      // A soul core has its picture in itemTexture, other items in itemSpr, so each branch hides
      // the other widget.
      if (itemData->type() == Proto::Com::IT_SoulCore) {
        auto core = tables->GetSoulcoreInfo(id);
        SoulCoreBagItem::SetSoulCoreIcon(itemTexture, core ? core->icon_res() : itemData->icon_res());
        Show(itemSpr, false);
        ItemShowCompent::SetItemQuality(qualityBox, quality, 1);
        // The background has pictures up to 4, so a core of quality 5 is shown as 4. qualityBox
        // was set before this and keeps the item's own quality.
        if (!IsPackagePage() && core) quality = std::min(core->quality(), 4);
      } else {
        Show(itemTexture, false);
        ItemShowCompent::UpdateItemIcon(id, itemSpr, nullptr);
        ItemShowCompent::SetItemQuality(qualityBox, quality);
      }
    }
  } else {
    // Several things, or none, have no single count, frame or quality: the count reads 1 and
    // giftQuality colours the cell.
    SetTxt(labCount, 1);
    if (qualityBox) qualityBox->SetEnabled(false);
    Show(itemTexture, false);
  }
  SetItemNameColor(quality);
  if (!spIconChest || !goodInfo) return;
  Show(spIconChest, !goodInfo->texture_path().empty());
  spIconChest->spriteName = PictureOf(goodInfo->texture_path());
}

// Without bgQualityBox the name keeps its colour. Qualities 2, 3 and 4 have a picture each, and
// every other value, 0 and 1 included, gets the last one.
void GoodItem::SetItemNameColor(int32 quality) {
  if (!bgQualityBox) return;
  labName->color = ColorOf(quality);
  bgQualityBox->spriteName = quality == 2   ? "Pic_TuiJianKuang_Lan"
                             : quality == 3 ? "Pic_TuiJianKuang_Zi"
                             : quality == 4 ? "Pic_TuiJianKuang_Cheng"
                                            : "Pic_TuiJianKuang_Bai";
}

// Has to follow an InitInfo that sets goodInfo, because SetIconAndNum hides the list and shows the
// single icon again.
void GoodItem::UpdateIconList() {
  Show(itemSpr, false);
  Show(itemTexture, false);
  Show(labCount, false);
  ShowContents(goodInfo->items(), 3);
}
void GoodItem::ShowContents(const std::string& items, size_t most) {
  goods_ = Ex::LeadingPairsOf(items);
  for (size_t i = 0; i < rewardList.size(); i++) {
    // With 5 icons, most at 3 and 2 pairs, the first 2 icons are filled and the other 3 hidden.
    // Pairs beyond the icons stay in goods_ unseen.
    const bool isUsed = i < std::min(most, goods_.size());
    Show(rewardList[i], isUsed);
    if (!isUsed) continue;
    rewardList[i]->SetItemIcon(goods_[i].first, goods_[i].second);
    rewardList[i]->BindClick();
  }
}

void GoodItem::UpdateRecommendPackageEff() {
  Show(goPackageEff, true);
  // Set before the effect is there, so a second call can't attach another. The callback fills
  // goPackageEff, and later calls only show it again.
  if (std::exchange(isEffectAsked_, true)) return;
  AttachShopEffect("UI_discountbox_eff", object, {3.8f, -10.5f, 0}, 1, panelParent,
                   {this, [this](Handle<SceneObject> effect) { goPackageEff = effect; }});
}

// ---- How long it is still for sale

int64 GoodItem::SecondsLeft() const { return endTime - ProxyUser::Instance()->ServerTime(); }

// The listener is off while the cell is disabled, so both the time and the lack are worked out
// again here. StartCountDown also makes up for an InitInfo on an inactive cell, where it starts
// nothing.
void GoodItem::OnEnable() {
  StartCountDown();
  ShowWhetherPayable();
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&GoodItem::ShowWhetherPayable>(this));
}
void GoodItem::OnDisable() {
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&GoodItem::ShowWhetherPayable>(this));
}
void GoodItem::StartCountDown() {
  // Stops the former run first: two of them would write into the same label, maybe for different
  // goods.
  if (timeCountDown) StopRoutine(timeCountDown);
  timeCountDown = nullptr;
  if (endTime != 0 && IsActiveAndEnabled()) timeCountDown = StartRoutine(CountDown());
}

Routine GoodItem::CountDown() {
  struct Unit {
    int32 seconds;
    const char* key;
  };
  static constexpr Unit units[] = {
      {86400, "ShopGoodRestDay"}, {3600, "ShopGoodRestHour"}, {60, "ShopGoodRestMinutes"}, {1, "ShopGoodRestOneMin"}};
  // Asks for the server's time on each round instead of counting down itself, so late wake-ups
  // don't add up. If the end has passed already, the body never runs.
  for (int64 left = SecondsLeft(); left > 0; left = SecondsLeft()) {
    if (countsSeconds_) {
      SetTxt(labLeftTime, Ex::FormatTimeLeft(left));
    } else {
      // The largest unit that fits wins: 90000 s gives 1 with the key for days, 7300 s gives 2
      // with the one for hours, and 45 s takes the last key. left is at least 1 here, so the last
      // unit fits and unit is never the end.
      auto unit = std::ranges::find_if(units, [&](auto& unit) { return left >= unit.seconds; });
      leftTimeText = GetUIText(unit->key, {std::to_string(left / unit->seconds)});
      SetTxt(labLeftTime, leftTimeText);
    }
    AWAIT(RealSeconds(1));
  }
  if (countsSeconds_) Show(labLeftTime, false);
}

// ---- Packages for each day

void GoodItem::InitInfo(int32 state, Ptr<Daily_rewards_shop> info) {
  dailyPackage_ = info;
  // Keeps OnEnable from starting a countdown for a package that has none.
  endTime = 0;
  if (bgQualityBox && !info->bg_path().empty()) bgQualityBox->spriteName = PictureOf(info->bg_path());
  SetTxt(labName, GetUIText(info->name()));
  ShowContents(info->itemlist(), rewardList.size());
  // A primary_price of 0 means there is no former price. With 600 now and 1000 before, discount is
  // 0.6; equal prices give 1.
  const bool isReduced = info->primary_price() != 0 && info->primary_price() != info->price();
  const float discount =
      isReduced ? static_cast<float>(info->price()) / static_cast<float>(info->primary_price()) : 1.0f;
  const auto price = Store()->GetPriceInfo(info->price(), discount);
  std::string text = "[FDC47B]" + price.currency + MoneyText(price.price) + "[-]";
  if (price.price != price.fullPrice) text += " [727272][s]" + MoneyText(price.fullPrice) + "[/s][-]";
  SetTxt(labPrice, text);
  Show(btnBuy, state == 0);
  Show(btnClaim, state == 1);
  Show(btnClaimed, state == 2);
  BindClick(btnBuy, On<&GoodItem::OnClickBtnBuy>(this));
  BindClick(btnClaim, On<&GoodItem::OnClickBtnClaim>(this));
  BindClick(btnClaimed, On<&GoodItem::OnClickBtnClaimed>(this));
}

// ---- Goods of the exchange shops

void GoodItem::InitInfo(const ExchangeGood& good, ShopIndex shop) {
  auto core = DataManager::Instance()->GetSoulcoreInfo(good.id());
  index = shop;
  // A copy of its own, as good is only a reference and ExchangeSoulcore reads the data at a later
  // click.
  exchangeGoodFormSever = MakeShared<ExchangeGood>(good);
  goodInfo = DataManager::Instance()->GetGoods(good.id());
  // A soul core can be exchanged once, so any count above 0 means sold.
  const bool isSold = good.exchangetime() > 0;
  SetTxt(labName, GetUIText(core ? core->name() : good.name()));
  SetTxt(labGet, GetUIText("uiNPCStoreSoldOut"));
  ShowPrice(good.price(), good.cost_item_id());
  // ShowPrice has just made these visible, so hiding them for a sold core has to come after it.
  Show(labPrice, !isSold);
  Show(currencyIcon, !isSold);
  Show(labGet, isSold);
  BindClick(btnBuy, On<&GoodItem::ExchangeSoulcore>(this));
  BindClick(labPrice, On<&GoodItem::ExchangeSoulcore>(this));
  BindClick(itemBg, {this, [this, id = good.id()] { OpenDetails(this, ItemShowType::ItemShowType_Item, id, 0); }});
  if (!core) return;
  SoulCoreBagItem::SetSoulCoreIcon(soulcoreIcon, core->icon_res());
  ItemShowCompent::SetItemQuality(qualityBox, core->quality(), 1);
  SetItemNameColor(std::min(core->quality(), 4));
}

void GoodItem::InitInfo(const ExchangegoodInfo& good, int32 tabID) {
  activityId = tabID;
  exchangeGoodNormalGood = good.netGoodInfo;
  normalGood = good.goodData;
  object->SetActive(static_cast<bool>(normalGood));
  if (!normalGood)
    return Console::Error("The exchange shop has unknown goods: " + std::to_string(good.netGoodInfo->id()));
  goods_ = Ex::LeadingPairsOf(normalGood->items());
  const int32 sold = exchangeGoodNormalGood->exchangetime(), limit = normalGood->limit_num();
  leftTimesText = limit < 1 ? ""
                            : GetUIText(LimitTexts().Or(normalGood->refresh_type(), "ShopLimitBuyEachDayLb"),
                                        {std::to_string(limit), std::to_string(sold)});
  SetTxt(labBuyTimes, leftTimesText);
  // Each exchange raises the price by up_step: 100 with a step of 20 and 3 exchanges is 160, and a
  // max_price of 150 cuts that to 150. A max_price of 0 sets no bound.
  price_ = normalGood->price() + sold * normalGood->up_step();
  if (normalGood->max_price() != 0) price_ = std::min(price_, normalGood->max_price());
  ShowPrice(price_, normalGood->currency_type());
  const bool isSoldOut = IsExchangedOut();
  Show(labPrice, !isSoldOut);
  Show(currencyIcon, !isSoldOut);
  Show(labGet, isSoldOut);
  SetTxt(labGet, GetUIText("uiNPCStoreSoldOut"));
  BindClick(itemBg, On<&GoodItem::ShowItemDetial>(this));
  BindClick(labPrice, On<&GoodItem::ShowNormalGoodDetial>(this));
  BindClick(btnBuy, On<&GoodItem::ShowNormalGoodDetial>(this));
  SetIconAndNum();
  // SetIconAndNum writes 1 when there are several things; here the count of the first is shown
  // instead.
  if (!goods_.empty()) SetTxt(labCount, goods_[0].second);
  // Needs SetIconAndNum to have filled itemData or equipData; with neither the name is empty.
  SetTxt(labName, itemData ? FullName(*itemData) : equipData ? GetUIText(equipData->name()) : "");
}

// ---- Packages of chapters

void GoodItem::Init(Shared<ChapterPackageInfo> info) {
  chapterPackageInfo = info;
  const auto cost = info->Price();
  if (info->IsBuy())
    ShowPriceText(SoldOut());
  else if (cost.currency_type == kMoney)
    ShowPriceText(PriceInMoney(cost.price));
  else if (cost.currency_type == kFree)
    ShowPriceText(GetUIText("ShopFreeBuyLb"));
  else
    ShowPrice(cost.price, cost.currency_type);
  SetTxt(labDiscountPrice, info->Discount());
  SetTxt(labName, GetUIText(info->PackageName()));
  SetTxt(lbEnName, GetUIText(info->PackageEnName()));
  Show(lbEnName, AppGlobal::WordsLanguage == LanguageType::zh_CN);
  // A package can be bought once, so the count left is 1 or 0.
  SetTxt(labLeftTime, GetUIText("UIChapterPackage_LeftCount2", {info->IsBuy() ? "0" : "1"}));
  ShowPackagePicture(*info, txChestIcon);
  BindClick(btnBuy, On<&GoodItem::OnClickBtnChapterPackageBuy>(this));
  // The rest attaches the effect once per cell, so anything to be done at each Init has to come
  // before this line.
  if (std::exchange(isEffectAsked_, true)) return;
  auto panel = object->Find("PanelChest");
  AttachShopEffect("UI_chapterbox_small_eff_shop", object, {0, 150, 0}, 1118.571f,
                   panel ? panel->Get<Panel>() : Handle<Panel>(),
                   {this, [this](Handle<SceneObject> effect) { goPackageEff = effect; }});
}
