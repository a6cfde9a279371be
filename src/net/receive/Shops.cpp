/*
 * Takes in what the server says about the shops: pay shop, exchange shops, monthly cards, funds,
 * daily packages and pushed gifts. A handler first updates the store or its managers and then
 * sends the events on which the pages redraw, so that they find the new state. Purchases that
 * bring goods show them in the common item window through ShowBought. Replies with parts of
 * interest are often kept whole, with a pointer to the part inside.
 */
#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/draws/DrawCardPanel.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ExchangeShopScreen.h"
#include "features/shop/ShopInfoManager.h"
#include "features/shop/pay/PushGiftManager.h"
#include "features/soulcores/SoulCoreExchangePanel.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/MapOf.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/send/Login.h"
#include "net/send/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void TellPayShop() { Tell<UIMsg::RedPoint_Refresh>(RedPointType::PAYSHOPSCREEN); }

// ---- What a purchase has brought

constexpr int32 kFirstPiece = 10001, kFirstSoulCore = 100000, kLastSoulCore = 999999;

// Fills the item window with the goods and refines single icons by the range of their id.
void ShowBought(const Map<int32, int32>& goods, bool asksForSoulCores = true) {
  // Captures by value, since the screen may still have to open and the map of the caller is a
  // temporary.
  GetItemScreen::Fill([=](GetItemScreen& screen) {
    for (auto& icon : screen.AddItem(goods)) {
      const int32 id = icon->mItemVo->itemId;
      // Ids below 10001 are not looked up as equipment. A higher id may still be something else,
      // in which case the lookup finds nothing and the icon keeps its type.
      auto piece = id >= kFirstPiece ? Store()->GetEquipInfoById(id) : nullptr;
      if (piece) icon->SetItemType(ItemShowType::ItemShowType_Equip, piece->item_info().id());
      // A soul core in the goods means that the bag has changed, so it is fetched anew. Id 250000
      // leads to a request, 99999 and 1000000 do not.
      if (asksForSoulCores && id >= kFirstSoulCore && id <= kLastSoulCore) CClientSendMessage::SendSoulcoreBagInfoReq();
    }
    screen.StartAction();
    screen.InitTitle("uiAchObtainTips");
  });
}

void HandleShopBuyRes(Shared<Kyv2_BuyResultRes> reply) {
  ShowBought(MapOf(reply->buyinfo()));
  Tell<UIMsg::Shop_BuyRes>();
}

void HandleBuySoulcore(Shared<Kyv2_BuyResultRes> reply) {
  ShowBought(MapOf(reply->buyinfo()));
  // Buying a soul core also changes the exchange shop, which is therefore refreshed before the
  // general purchase event.
  Tell<UIMsg::Shop_RefreshExchangeShop>();
  Tell<UIMsg::Shop_BuyRes>();
}

// The exchange of somebody who shows the result himself is told without its window.
void HandleExchangeItem(Shared<Kyv2_BuyResultRes> reply) {
  // Reads the flag and sets it back to true in one step, so a caller who cleared it suppresses the
  // window for a single exchange. The false leaves out the request for the soul core bag.
  if (std::exchange(Store()->showGetItemReward, true)) ShowBought(MapOf(reply->buyinfo()), false);
  Tell<UIMsg::Exchange_Item>();
}

// ---- Pay shop

// Its goods stand in tables that the server pushes: when one is missing, they are asked for again.
void CheckTables(const ResSaleInfo& sale) {
  auto tables = DataManager::Instance();
  auto isKnown = [&](const GoodInfo& good) {
    auto row = tables->GetGoods(good.goodid());
    // A good counts as known only if its name has a text too; a row without one would show a bare
    // key.
    return row && DataManager::CheckLanguageKey(row->goodname());
  };
  // An empty list passes as complete. However many goods are unknown, a single request follows.
  if (std::ranges::all_of(sale.goods(), isKnown)) return;
  auto user = ProxyUser::Instance();
  auto server = AccountSystem::Instance()->ChoseServer();
  CClientSendMessage::SendSyncCsvReq(user->AccountID(), user->Token, std::to_string(server ? server->id : 0));
}

void HandleGetShopInfo(Shared<ResShopInfo> reply) {
  auto store = Store();
  // The marks stand in a guarded step of their own, so that trouble with them does not keep the
  // shop data below from being stored.
  Guard("marks of the shop", [&] { store->ShopInfoNew()->HandleShopInfoRes(reply); });
  store->Kyv2ShopInfo = reply;
  // Holds the reply as owner and points at a part inside it, so the part stays valid as long as it
  // is held. It is the same data as in Kyv2ShopInfo, not a copy.
  store->hunyuSopInfo = {reply, reply->mutable_hunyushopinfo()};
  // Starts from an empty list, so that old offers vanish when the reply has no Shop_OnSale tab.
  store->saleInfo = MakeShared<ResSaleInfo>();
  auto& tabs = reply->saleshopinfo().saleinfo();
  if (auto tab = std::ranges::find(tabs, static_cast<int32>(Shop_OnSale), &SaleTabs::shopid); tab != tabs.end()) {
    *store->saleInfo->mutable_goods() = tab->goods();
    CheckTables(*store->saleInfo);
  }
  Tell<UIMsg::Shop_GetSaleShopInfo>(reply);
  TellPayShop();
}

void HandleShopSaleInfoRes(Shared<ResSaleInfo> reply) {
  Store()->saleInfo = reply;
  // Unlike HandleGetShopInfo, this replaces the offers alone and does not check the tables.
  TellPayShop();
}

void HandleMonthCardBuy(Shared<ResShopMonthCardBuyRes> reply) {
  Store()->ShopInfoNew()->HandleShopMonthCardBuy(reply);
  // Only the ids 1 and 2 have an event of their own; another card is stored without one.
  if (reply->id() == 1) Store()->PlatformSendGameEvent("weeklycard", "");
  if (reply->id() == 2) Store()->PlatformSendGameEvent("monthlycard", "");
}

template <class Reply>
void TellDailyPackage(Shared<Reply> reply) {
  // Decided at compile time by whether the reply type has buyinfo, so one template serves both
  // message types and the page gets a map in either case.
  if constexpr (requires { reply->buyinfo(); })
    Tell<UIMsg::Shop_DailyPackageBuy>(MapOf(reply->buyinfo()));
  else
    Tell<UIMsg::Shop_DailyPackageBuy>(MapOf(reply->rewards()));
}

// ---- Exchange shops

void HandleGetExchangeShopInfo(Shared<ExchangeShopRes> reply) {
  Store()->Kyv2ExchangeShopInfo = reply;
  // An open screen is refreshed by events. Otherwise it is opened first, and the event waits in
  // the post step, since sent now it would find no screen to hear it.
  if (GameUIRoots::Get<ExchangeShopScreen>()) {
    Tell<UIMsg::RefreshExchangeItem>();
    Tell<UIMsg::Shop_GetExchangeShop>();
  } else {
    GameUIRoots::Open<ExchangeShopScreen>({.post = [] { Tell<UIMsg::Shop_GetExchangeShop>(); }});
  }
}
void HandleRefreshSoulcoreExchangePanel(const CNetRecvMsg&) {
  // With the screen closed there is nothing to refresh, so the message is dropped.
  if (GameUIRoots::Get<ExchangeShopScreen>()) SoulCoreExchangePanel::SendRefreshSoulcorePanelMessage();
}

void HandleRefreshExchange(Shared<RefreshNormalExchangeShopRes> reply) {
  // Passes the tab together with the reply that owns it, so the store can keep the tab without
  // copying it.
  Store()->RefreshTabInfo({reply, reply->mutable_shopinfo()});
  Tell<UIMsg::RefreshExchangeItem>();
}

// ---- Pushed gifts

void HandleAdvertGift(Shared<ResAdvertGift> reply) {
  if (reply->giftinfo().id() == 0) return;  // there is none today
  Store()->PushGift()->AddGift({reply, reply->mutable_giftinfo()});
  // The callback stays behind for a later RunPending, so the gift need not interrupt what the
  // player is doing.
  AdvertGiftScreen::advertGiftCallback() = [] { AdvertGiftScreen::Show(AdvertGiftScreen::Offer::LatestGift); };
  // Shown at once only if the soul core bag is open and no draw panel is. In other places the
  // offer remains pending.
  if (GameUIRoots::Get<SoulCoreBagScreen>() && !GameUIRoots::Get<DrawCardPanel>()) AdvertGiftScreen::RunPending();
  Tell<UIMsg::Shop_PushGiftInfo>();
}
void HandleAdvertGifts(Shared<ResAdvertGiftInfoList> reply) {
  Store()->PushGift()->HandleGiftInfoList(reply);
  Tell<UIMsg::Shop_PushGiftInfo>();
}
void HandleAdvertGiftBuy(Shared<ResAdvertGiftBuy> reply) {
  Store()->PushGift()->HandleGiftBuy(reply->id());
  // The purchase is recorded even if the player has closed the gift screen in the meantime.
  if (auto screen = GameUIRoots::Get<AdvertGiftScreen>()) screen->UpdateGiftBuyRes(reply);
  Tell<UIMsg::Shop_PushGiftInfo>();
}

void HandleChargeReward(Shared<ChargeRewardCheckRes> reply) {
  Store()->EventInfoManager()->ChargeRewardInfoManager()->HandleChargeRewardInfoRes(reply);
  Tell<UIMsg::Activity_ChargeRewardInfo>();
}
void HandleChargeRewardClaim(Shared<ChargeRewardClaimRes> reply) {
  Store()->EventInfoManager()->ChargeRewardInfoManager()->HandleChargeRewardClaimRes(*reply);
  // The claim is recorded before both events; the first carries the reply for showing the reward,
  // the second lets the page read the new state.
  Tell<UIMsg::Event_RewardGot>(reply);
  Tell<UIMsg::Activity_ChargeRewardInfo>();
}

}  // namespace

std::span<const Handler> ShopHandlers() {
  using Shop = ShopInfoManager;
  // Several buying rows share HandleShopBuyRes, so a change there reaches ordinary, fashion, sale
  // and exchange purchases together. Soul cores have their own row because their shop must be
  // refreshed too.
  static constexpr Handler handlers[] = {
      {CT_Shop, CC_GetShopInfoRes, Into<HandleGetShopInfo>},
      {CT_Shop, CC_ShopSaleInfoRes, Into<HandleShopSaleInfoRes>},
      {CT_Shop, CC_BuyShopItemRes, Into<HandleShopBuyRes>, Silent},
      {CT_Shop, CC_BuyHunYuItemRes, Into<HandleShopBuyRes>},
      {CT_Shop, CC_BuyFashionRes, Into<HandleShopBuyRes>, Silent},
      {CT_Shop, CC_BuySaleShopRes, Into<HandleShopBuyRes>, Silent},
      {CT_Shop, CC_BuyExchangeShopRes, Into<HandleShopBuyRes>, Silent},
      {CT_Shop, CC_BuyMonthCardRes, Into<HandleMonthCardBuy, UIMsg::Shop_MonthCard_Buy>},
      {CT_Shop, CC_RecvMonthCardRewardRes, Into<&Shop::HandleShopMonthCardClaim, UIMsg::Shop_MonthCard_Claim>},
      {CT_Shop, CC_ShopMonthCardSweepRes, Into<&Shop::HandleShopMonthCardSweep, UIMsg::Shop_MonthCard_Sweep>},
      {CT_Shop, CC_BuyFundItemRes, Into<&Shop::HandleShopFundBuyRes, UIMsg::Shop_Fund_Buy>},
      {CT_Shop, CC_ShopFundQuestRewardGetRes, Into<&Shop::HandleShopFundQuestRewardRes, UIMsg::Shop_Fund_Reward>},
      {CT_Shop, CC_ShopFundGetAllRewardRes, Into<&Shop::HandleShopFundGetAllRewardRes, UIMsg::Shop_Fund_AllReward>},
      {CT_Shop, CC_ShopChapterPkgBuyRes, Into<&Shop::HandleShopChapterPackageBuy, UIMsg::Shop_ChapterPackage_Buy>},
      {CT_Shop, CC_GetDailyRewardsRes, Told<GetDailyRewardsRes, UIMsg::Shop_DailyPackageGet>},
      {CT_Shop, CC_BuyDailyRewardsRes, Into<TellDailyPackage<BuyDailyRewardRes>>},
      {CT_Shop, CC_BuyDailyRewardsOneDayRes, Into<TellDailyPackage<Kyv2_BuyResultRes>>},
      {CT_Shop, CC_BuyDailyRewardsSevenDayRes, Into<TellDailyPackage<Kyv2_BuyResultRes>>},
      {CT_Shop, CC_BuySoulcoreRes, Into<HandleBuySoulcore>},
      {CT_Shop, CC_GetSoulcoreShopRes, Into<HandleGetExchangeShopInfo>},
      {CT_Shop, CC_RefreshSoulcoreShopRes, Told<Nothing, UIMsg::Shop_RefreshExchangeShop>},
      {CT_Shop, CC_SecretRefreshShopRes, By<HandleRefreshSoulcoreExchangePanel>},
      {CT_Shop, CC_ExchangeItemRes, Into<HandleExchangeItem>},
      {CT_Shop, CC_RefreshExchangeShopRes, Into<HandleRefreshExchange>},
      {CT_Shop, CC_ShopAdvertGiftRes, Into<HandleAdvertGift>},
      {CT_Shop, CC_ShopAdvertGiftInfoListRes, Into<HandleAdvertGifts>},
      {CT_Shop, CC_ShopAdvertGiftBuyRes, Into<HandleAdvertGiftBuy>},
      {CT_Shop, CC_ShopPackageInfoRes, Told<ResShopPackageInfo, UIMsg::Shop_PackageInfo>},
      {CT_Shop, CC_ShopPackageBuyRes, Told<ResShopPackageBuy, UIMsg::Shop_PackageBuy>},
      {CT_Shop, CC_GuideBuyGXRes, Told<ResGuideBuyGX>, Silent},
      {CT_Shop, CC_ShopChargeRewardCheckRes, Into<HandleChargeReward>},
      {CT_Shop, CC_ShopChargeRewardClaimRes, Into<HandleChargeRewardClaim>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
