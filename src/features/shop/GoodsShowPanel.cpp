#include "features/shop/GoodsShowPanel.h"

#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_transactions.pb.h"
#include "features/items/GetItemScreen.h"
#include "lang/Lists.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<UIMsg>;
using enum QevCollectBillingEntrance;

void GoodsShowPanel::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("gridGoodsList", gridGoodsList)("itemTemplate", itemTemplate, Optional);
  f("templateChapterPackageItem", templateChapterPackageItem, Optional)("btnDailyFree", btnDailyFree, Optional);
  f("goDailyFreeRP", goDailyFreeRP, Optional);
  f("freeDailyRewardList", freeDailyRewardList, Optional)("btnBuyAllOneDay", btnBuyAllOneDay, Optional);
  f("btnBuyAllSevenDay", btnBuyAllSevenDay, Optional)("btnClaimAll", btnClaimAll, Optional);
  f("goClaimAllRP", goClaimAllRP, Optional)("lbOneDayPrice", lbOneDayPrice, Optional);
  f("lbSevenDayPrice", lbSevenDayPrice, Optional)("lbSevenDayDiscount", lbSevenDayDiscount, Optional);
  f("lbRemainDay", lbRemainDay, Optional)("btnGroup", btnGroup, Optional)("buyReward", buyReward, Optional);
  f("popItem", popItem, Optional)("btnClosePopItem", btnClosePopItem, Optional);
}

void GoodsShowPanel::Init() {
  Bus::AddListener(UIMsg::Shop_DailyPackageBuy, On<&GoodsShowPanel::OnDailyPackageBuy>(this));
  Bus::AddListener(UIMsg::Shop_DailyPackageGet, On<&GoodsShowPanel::OnDailyPackageGet>(this));
  Bus::AddListener(UIMsg::Shop_ChapterPackage_Select, On<&GoodsShowPanel::OnChapterPackageSelect>(this));
  Bus::AddListener(UIMsg::Shop_ChapterPackage_Buy, On<&GoodsShowPanel::OnChapterPackageBuy>(this));
}
void GoodsShowPanel::OnClose() {
  Bus::RemoveListener(UIMsg::Shop_DailyPackageBuy, On<&GoodsShowPanel::OnDailyPackageBuy>(this));
  Bus::RemoveListener(UIMsg::Shop_DailyPackageGet, On<&GoodsShowPanel::OnDailyPackageGet>(this));
  Bus::RemoveListener(UIMsg::Shop_ChapterPackage_Select, On<&GoodsShowPanel::OnChapterPackageSelect>(this));
  Bus::RemoveListener(UIMsg::Shop_ChapterPackage_Buy, On<&GoodsShowPanel::OnChapterPackageBuy>(this));
}
void GoodsShowPanel::OnEnable() {
  isOpened_ = true;
  if (btnGroup) btnGroup->Reposition();
}

// ---- Goods on sale

bool GoodsShowPanel::Offer::IsSoldOut() const {
  return good->limitnum() != 0 && good->boughtcount() >= good->limitnum();
}

std::vector<GoodsShowPanel::Offer> GoodsShowPanel::OffersOf(Shared<ResShopInfo> info, ShopIndex shopIndex) {
  std::vector<Offer> offers;
  auto& tabs = *info->mutable_saleshopinfo()->mutable_saleinfo();
  auto tab = std::ranges::find(tabs, static_cast<int32>(shopIndex), &SaleTabs::shopid);
  if (tab != tabs.end())
    for (auto& good : *tab->mutable_goods())
      if (auto row = DataManager::Instance()->GetGoods(good.goodid())) offers.push_back({{info, &good}, row});
  Sort(offers, [](auto& a, auto& b) { return a.good->weight() > b.good->weight(); });
  Show(gridGoodsList, !offers.empty());
  return offers;
}

void GoodsShowPanel::InitRecommended(Shared<ResShopInfo> info) {
  auto offers = OffersOf(info, Shop_OnSale);
  std::stable_partition(offers.begin(), offers.end(), [](auto& offer) { return !offer.IsSoldOut(); });
  std::vector<int32> forMoney;
  cells_.Fill(gridGoodsList, itemTemplate, offers, [&](Handle<GoodItem> cell, auto& offer) {
    if (offer.IsSoldOut()) {
      cell->InitInfo(offer.good, offer.row, Shop_OnSale);
      return cell->UpdateIconList();
    }
    cell->InitRecommendPackage(offer.good, offer.row, Shop_OnSale);
    cell->UpdateIconList();
    if (offer.row->currency_type() == 0) forMoney.push_back(offer.row->price());
    if (!cell->onsale) cell->object->SetActive(false);
  });
  if (!forMoney.empty()) QevCollectClient::UpdateBillingDisplay(TreasurySC, forMoney);
  ScrollToStart();
}

void GoodsShowPanel::Init(Shared<ResShopInfo> info, ShopIndex shopIndex) {
  cells_.Fill(gridGoodsList, itemTemplate, OffersOf(info, shopIndex),
              [&](Handle<GoodItem> cell, auto& offer) { cell->InitInfo(offer.good, offer.row, shopIndex); });
  ScrollToStart();
}

// Once for each opening: who has bought something further down stays there.
void GoodsShowPanel::ScrollToStart() {
  auto list = gridGoodsList->object->GetAbove<ScrollView>();
  if (!list) return;
  if (std::exchange(isOpened_, false))
    list->ResetPosition();
  else
    list->RestrictWithinBounds();
}

// ---- Packages for each day

void GoodsShowPanel::InitDailyShop(const DailyRewardsShop& dailyShopInfo) {
  enum State { ForSale, Claimable };
  struct Package {
    int32 state;
    Ptr<Daily_rewards_shop> row;
  };
  const auto states = MapOf(dailyShopInfo.buyinfo());
  std::vector<Package> packages;
  std::vector<int32> forMoney;
  claimable_.clear();
  for (auto& row : DataManager::Instance()->GetDailyRewardsList()) {
    const int32 state = states.Or(row->id());
    if (state == Claimable) claimable_.push_back(row->id());
    if (row->price() == 0) {
      InitFreeReward(row, state);
      continue;
    }
    packages.push_back({state, row});
    forMoney.push_back(row->price());
  }
  forMoney.push_back(dailyShopInfo.one_day_price());
  forMoney.push_back(dailyShopInfo.seven_day_price());
  QevCollectClient::UpdateBillingDisplay(TreasurySC, forMoney);
  cells_.Fill(gridGoodsList, itemTemplate, packages,
              [](Handle<GoodItem> cell, auto& package) { cell->InitInfo(package.state, package.row); });
  Show(goClaimAllRP, !claimable_.empty());
  if (btnClaimAll) MarkMain(*btnClaimAll, !claimable_.empty());
  if (lbRemainDay) ColorCaption(*lbRemainDay->object, !claimable_.empty());
  const auto left = std::ranges::count(packages, int32{ForSale}, &Package::state);
  InitBtnBuyAll(dailyShopInfo, left == 0, left < std::ssize(packages));
  BindClick(btnClaimAll, On<&GoodsShowPanel::ClaimAll>(this));
  if (std::exchange(areEffectsAsked_, true)) return;
  AttachShopEffect("UI_Dailyseven_eff", object, {170, -105, 0}, 1, nullptr,
                   {this, [this](Handle<SceneObject> effect) { goDailyBottomEff = effect; }});
  AttachShopEffect("UI_Dailyflame_eff", object, {}, 1, nullptr,
                   {this, [this](Handle<SceneObject> effect) { goDailyFireEff = effect; }});
}

void GoodsShowPanel::InitFreeReward(Ptr<Daily_rewards_shop> row, int32 state) {
  const Rewards rewards = ReadRewards(row->itemlist());
  size_t i = 0;
  for (auto& reward : rewards) {
    if (i == freeDailyRewardList.size()) break;
    auto icon = freeDailyRewardList[i++];
    Show(icon, true);
    icon->SetItemIcon(reward.key, reward.value);
    icon->BindClick();
  }
  for (; i < freeDailyRewardList.size(); i++) Show(freeDailyRewardList[i], false);
  const bool isClaimed = state == 2;
  Show(goDailyFreeRP, !isClaimed);
  SetTxt(btnDailyFree->GetBelow<Label>(true),
         isClaimed ? "[9fb2c1]" + GetUIText("uiCampScreenAlreadyGet") + "[-]" : GetUIText("UIVIPGet"));
  MarkMain(btnDailyFree->Get<Button>(), !isClaimed);
  BindClick(btnDailyFree, [isClaimed, id = row->id()](auto) {
    if (isClaimed)
      Refuse("PushTipTodayRewarded");
    else
      CClientSendMessage::Send_GetDailyRewardsReq({id});
  });
}

// The server says in yuan what a day's packages cost alone. In the player's money that is what stands on them.
static float MoneyForYuan() {
  auto data = DataManager::Instance();
  float money = 0, yuan = 0;
  for (auto& row : data->GetDailyRewardsList())
    if (auto transaction = data->GetTransactionById(row->price())) {
      money += Store()->GetPriceInfo(row->price(), 1).price;
      yuan += static_cast<float>(transaction->price());
    }
  return yuan > 0 ? money / yuan : 1;
}

// The price of all packages beside what they cost alone.
static std::string PriceOfAll(int32 transaction, float yuan, const char* color, bool isForSale) {
  const std::string now = PriceInMoney(transaction), before = "[s]" + MoneyText(yuan * MoneyForYuan()) + "[/s]";
  if (!isForSale) return "[828282]" + now + " " + before + "[-]";
  return (*color ? std::string(color) + now + "[-]" : now) + " [727272]" + before + "[-]";
}

// The price of a day is that of all its packages: it is too late once one of them is sold.
void GoodsShowPanel::InitBtnBuyAll(const DailyRewardsShop& info, bool hasAll, bool hasSome) {
  if (const Rewards bonus = ReadRewards(info.buy_reward()); !bonus.empty()) {
    buyReward->SetItemIcon(bonus.begin()->key, bonus.begin()->value);
    buyReward->BindClick();
  }
  const int64 now = ProxyUser::Instance()->ServerTime();
  const bool isRunning = info.sevenday_expire_time() >= now;
  Show(btnBuyAllOneDay, true);
  Show(btnBuyAllSevenDay, !isRunning);
  Show(btnClaimAll, isRunning);
  const int32 days = Ex::Convert2DayIndex_CCT(info.sevenday_expire_time()) - Ex::Convert2DayIndex_CCT(now);
  if (isRunning) SetTxt(lbRemainDay, GetUIText("uiRemainTimeDay", {std::to_string(days + 1)}));
  SetTxt(lbOneDayPrice, PriceOfAll(info.one_day_price(), info.onedaydiscount(), "", !hasSome));
  SetTxt(lbSevenDayPrice, PriceOfAll(info.seven_day_price(), info.sevendaydiscount(), "[FDC47B]", !hasAll));
  SetTxt(lbSevenDayDiscount, info.discount());
  Show(lbSevenDayDiscount, !info.discount().empty());
  btnGroup->Reposition();
  auto buy = [&](int32 transaction, void (*directly)(), bool isSold) -> Action<Handle<SceneObject>> {
    if (isSold) return [hasAll](auto) { Refuse(hasAll ? "UIPayShopScreen_AllSold" : "UIPayShopScreen_SomeSold"); };
    return [=](auto) { BuyForMoney(transaction, TreasurySC, directly); };
  };
  BindClick(btnBuyAllOneDay, buy(info.one_day_price(), &CClientSendMessage::Send_BuyOneDayDailyRewardReq, hasSome));
  BindClick(btnBuyAllSevenDay,
            buy(info.seven_day_price(), &CClientSendMessage::Send_BuySevenDayDailyRewardReq, hasAll));
}

void GoodsShowPanel::ClaimAll() {
  if (claimable_.empty())
    Refuse("PushTipTodayRewarded");
  else
    CClientSendMessage::Send_GetDailyRewardsReq(claimable_);
}

void GoodsShowPanel::OnDailyPackageBuy(const Message<UIMsg>& message) {
  if (!object->ActiveSelf()) return;
  CClientSendMessage::SendGetSaleShopInfoReq();
  GetItemScreen::ShowGetItems(message.data.Or(Rewards()));
}
void GoodsShowPanel::OnDailyPackageGet(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<GetDailyRewardsRes>());
  if (!object->ActiveSelf() || !reply) return;
  CClientSendMessage::SendGetSaleShopInfoReq();
  GetItemScreen::ShowGetItems(MapOf(reply->rewards()));
}

// ---- Packages of chapters

void GoodsShowPanel::InitChapterPackagePanel(Shared<ShopInfoManager> tempShopInfo) {
  TempShopInfo = tempShopInfo;
  UpdateChapterPackages();
  BindClick(btnClosePopItem, {this, [this] { Show(popItem, false); }});
}
void GoodsShowPanel::UpdateChapterPackages() {
  cells_.Fill(gridGoodsList, templateChapterPackageItem, TempShopInfo->GetChapterPackageInfoList(true, false),
              [](Handle<GoodItem> cell, auto& package) { cell->Init(package); });
}

void GoodsShowPanel::OnChapterPackageSelect(const Message<UIMsg>& message) {
  auto package = message.data.Or(Shared<ChapterPackageInfo>());
  if (!popItem || !package || !object->ActiveInHierarchy()) return;
  Show(popItem, true);
  popItem->InitChapterPackage(package, TreasurySC);
  QevCollectClient::UpdateBillingDisplay(TreasurySC, {package->Price().price});
}
void GoodsShowPanel::OnChapterPackageBuy(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResBuyInstanceChapterPkg>());
  if (!popItem || !reply || !object->ActiveInHierarchy()) return;
  GetItemScreen::ShowGetItems(MapOf(reply->reward()));
  UpdateChapterPackages();
  Show(popItem, false);
}
