/*
 * Sends what the shops ask of the game server, and starts payments in the platform's store. A
 * purchase for money enters through the SendTransactionReq that takes two actions: it picks the
 * store or the game server, and its first action is expected to reach the SendTransactionReq that
 * takes an id, which fills the order and opens the wait. The two are tied together by
 * PayOrderInfo::isInPay and the wait tagged PayOrderInfo::kWait. The other functions fill a
 * request and give it to Ask under CT_Shop, differing mainly in how they wait and whom they tell.
 */
#include "net/send/Shop.h"

#include "account/AccountSystem.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/GameCommon.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_transactions.pb.h"
#include "features/shop/pay/PayRecords.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

namespace CClientSendMessage {

using namespace Proto::CS;

// Three gates come before the store. With IsNeedPay off the player just gets a tip; with
// IsTransaction off normalCallback runs and isInPay is left alone; and a press during a running
// payment is dropped without a word, neither action being called.
void SendTransactionReq(const Action<>& transactionCallback, const Action<>& normalCallback) {
  if (!NetDataMgr::IsNeedPay) return Tip("NoTransactionTip");
  if (!Store()->IsTransaction) return normalCallback();
  // Testing and setting in one step also stops a nested call: if transactionCallback comes back
  // here, it finds the flag already true.
  if (std::exchange(PayOrderInfo::isInPay, true)) return;
  // He pays only while an order waits for its answer: none may have gone out.
  struct Opener {
    // Runs on leaving the function, after transactionCallback, even if that throws. An unknown id,
    // for example, opens no wait, so the flag falls back to false and the next press works. If the
    // order did go out, the wait's tag exists and the flag stays true past this call; whoever ends
    // the payment has to clear it.
    ~Opener() { PayOrderInfo::isInPay = UINetWaitting::GetTagExist(PayOrderInfo::kWait); }
  } opener;
  transactionCallback();
}

// Needs a chosen server and a loaded role, since both are read without a check. An id without a
// row in the table ends here, before a wait is opened or the platform is called.
void SendTransactionReq(int32 id) {
  constexpr float kPatience = 600;  // s
  auto row = DataManager::Instance()->GetTransactionById(id);
  if (!row) return;
  auto platform = PlatformInteraction::Instance();
  auto store = Store();
  auto server = AccountSystem::Instance()->ChoseServer();
  PayOrderInfo order;
  order.productId = std::to_string(id);
  // One piece is bought per order, so the unit price and the total are the same text.
  order.productUnitPrice = order.productTotalPrice = std::to_string(row->payprice());
  order.productName = GetUIText(row->payname());
  order.productDescribe = GetUIText(row->sketch());
  order.gameName = GameCommon::GameName();
  order.gameVersion = platform->FullUIVersionName();
  order.channelName = platform->GameChannelName();
  order.plf = platform->PlatformType();
  order.accountId = ProxyUser::Instance()->AccountID();
  order.userId = std::to_string(store->roleId);
  order.env = platform->IsPrd() ? "prd" : "dev";
  order.hkPrice = std::to_string(row->hk_price());
  order.serverName = server->name;
  order.serverId = std::to_string(server->id);
  order.roleLevel = std::to_string(store->RoleBaseInfo->level());
  // The table's US price is the fallback. When the store knows the product, its own price replaces
  // this one and brings its currency code along; otherwise currencyCodeISO keeps its initial
  // value.
  order.priceISO = ToText(row->us_price());
  if (auto price = store->GetTransactionPriceInfoByProductId(id)) {
    order.currencyCodeISO = price->currencyCode;
    order.priceISO = ToText(store->GetPriceInfo(id, 1).price);
  }
  // The wait must exist before the platform is called: a quick answer then finds it, and the
  // caller's Opener sees the tag. After 600 s, ten minutes, without an answer the purchase is
  // reported as failed.
  UINetWaitting::WaitForSeconds(
      PayOrderInfo::kWait, kPatience, [](int32) { ProxyUser::Instance()->NotifyPurchaseFail("no answer"); }, true);
  platform->PurchaseProduct(order);
}

void SendGetSaleShopInfoReq(Action<> granted) {
  ReqShopInfo request;
  request.set_version(GameCommon::Version());
  request.set_ch(GameCommon::Channel());
  Ask(CT_Shop, CC_GetShopInfoReq, request, Reading().IfGranted(std::move(granted)));
}
void SendShopSaleInfoReq() { Ask(CT_Shop, CC_ShopSaleInfoReq, ReqAdvertGift(), Quietly()); }
void SendShopChargeRewardCheckReq(Action<> granted) {
  ChargeRewardCheckReq request;
  request.set_roleid(Store()->roleId);
  // With somebody to tell, this is a reading the player waits for; without, it goes quietly. The
  // test is made on granted before its content is moved out, an order C++17 guarantees for a
  // chained call.
  Ask(CT_Shop, CC_ShopChargeRewardCheckReq, request, (granted ? Reading() : Quietly()).IfGranted(std::move(granted)));
}
void SendShopChargeRewardClaimReq(int32 day) {
  ChargeRewardClaimReq request;
  request.set_roleid(Store()->roleId);
  request.set_dayid(day);
  Ask(CT_Shop, CC_ShopChargeRewardClaimReq, request, OkDialog(2));
}
void SendShopAdvertGiftInfoListReq() { Ask(CT_Shop, CC_ShopAdvertGiftInfoListReq, ReqAdvertGiftInfoList(), Quietly()); }

// The argument order changes on the way: number comes before activityId here, but after it in the
// sale and fashion calls. Both are ints, so a swap would compile. Soul shop and month card take
// neither, and the normal shop drops activityId.
void SendBuyShop(ShopIndex shop, int32 goodsId, int32 number, int32 activityId, Action<bool> bought) {
  switch (shop) {
    case Shop_HunYu: return Send_BuyHunYuItemReq(goodsId, bought);
    case Shop_OnSale: return Send_BuySaleShopReq(goodsId, activityId, number, bought);
    case Shop_MoonCard: return SendShopMonthlyCardBuyReq(goodsId, bought);
    case Shop_Fashion: return Send_GetFashionReq(goodsId, activityId, number, bought);
    case Shop_Normal: return Send_BuyNomalShopReq(goodsId, number, bought);
    // For an unlisted shop nothing is sent and bought is never called, so a caller must not depend
    // on hearing back.
    default: return;
  }
}
void Send_BuyHunYuItemReq(int32 goodsId, Action<bool> bought) {
  Kyv2_BuyHunYuItemReq request;
  request.set_id(goodsId);
  Ask(CT_Shop, CC_BuyHunYuItemReq, request, OkDialog().Outcome(std::move(bought)));
}
void Send_BuySaleShopReq(int32 goodsId, int32 activityId, int32 count, Action<bool> bought) {
  Kyv2_BuySaleShopReq request;
  request.set_activityid(activityId);
  request.set_good_id(goodsId);
  request.set_count(count);
  Ask(CT_Shop, CC_BuySaleShopReq, request, OkDialog().Outcome(std::move(bought)));
}
void Send_GetFashionReq(int32 goodsId, int32 activityId, int32 count, Action<bool> bought) {
  Kyv2_BuyFashionReq request;
  request.set_activityid(activityId);
  request.set_good_id(goodsId);
  request.set_count(count);
  Ask(CT_Shop, CC_BuyFashionReq, request, OkDialog().Outcome(std::move(bought)));
}
// The server gets an index here, not a goods id; SendBuyShop passes its goodsId on as that index.
void Send_BuyNomalShopReq(int32 goodsIndex, int32 count, Action<bool> bought) {
  Kyv2_BuyShopItemReq request;
  request.set_index(goodsIndex);
  request.set_count(count);
  Ask(CT_Shop, CC_BuyShopItemReq, request, OkDialog().Outcome(std::move(bought)));
}
void SendGuideBuyGx(int32 goodsId, Answered answered) {
  ReqGuideBuyGX request;
  request.set_good_id(goodsId);
  // Then hands over the reply itself, where Outcome gives a bool: the callback has to look at
  // nRetCode on its own, as those in Rooms.cpp do.
  Ask(CT_Shop, CC_GuideBuyGXReq, request, OkDialog().Then(std::move(answered)));
}
void SendShopChapterPackageBuy(int32 packageId) {
  ReqBuyInstanceChapterPkg request;
  request.set_id(packageId);
  Ask(CT_Shop, CC_ShopChapterPkgBuyReq, request);
}

void SendShopMonthlyCardBuyReq(int32 cardId, Action<bool> bought) {
  Kyv2_BuyMonthCardReq request;
  request.set_id(cardId);
  Ask(CT_Shop, CC_BuyMonthCardReq, request, OkDialog().Outcome(std::move(bought)));
}
void SendShopMonthDailyRewardGetReq(int32 cardId) {
  Kyv2_RecvMonthCardRewardReq request;
  request.set_id(cardId);
  Ask(CT_Shop, CC_RecvMonthCardRewardReq, request);
}

void SendShopAdvertGiftReq(int32 type, int32 param, Answered known) {
  ReqAdvertGift request;
  request.set_type(type);
  request.set_param(param);
  Ask(CT_Shop, CC_ShopAdvertGiftReq, request, Quietly().Then(std::move(known)));
}
void SendShopAdvertGiftBuyReq(int32 giftId, int32 trapId) {
  ReqAdvertGiftBuy request;
  request.set_id(giftId);
  request.set_trap_id(trapId);
  Ask(CT_Shop, CC_ShopAdvertGiftBuyReq, request);
}
void SendShopPackageInfoReq(Answered known) {
  // Same choice as in SendShopChargeRewardCheckReq: a callback makes it a reading, none makes it
  // quiet.
  Ask(CT_Shop, CC_ShopPackageInfoReq, AdvertGiftInfo(), (known ? Reading() : Quietly()).Then(std::move(known)));
}
void SendShopPackageBuyReq(int32 packageId) {
  ReqShopPackageBuy request;
  request.set_id(packageId);
  Ask(CT_Shop, CC_ShopPackageBuyReq, request);
}
// No card id is set, unlike in SendShopMonthDailyRewardGetReq, which uses the same message for one
// card.
void SendShopMontCardSweepReq() { Ask(CT_Shop, CC_ShopMonthCardSweepReq, Kyv2_RecvMonthCardRewardReq()); }
void SendShopFundBuy(int32 fundId) {
  Kyv2_BuyFundItemReq request;
  request.set_id(fundId);
  Ask(CT_Shop, CC_BuyFundItemReq, request);
}
void SendShopFundQuestRewardGetReq(int32 questId, int32 fundId) {
  ReqShopFundQuestRewardGet request;
  request.set_id(questId);
  request.set_fund_id(fundId);
  Ask(CT_Shop, CC_ShopFundQuestRewardGetReq, request);
}
void SendShopFundGetAllRewardReq(bool isHigh) {
  ReqShopFundGetAllReward request;
  // The server tells the funds apart by number: 2 for the high one, 1 for the other.
  request.set_fund_type(isHigh ? 2 : 1);
  Ask(CT_Shop, CC_ShopFundGetAllRewardReq, request);
}

void SendGetSoulcoreExchangeShopInfoReq(Action<> granted) {
  ExchangeShopReq request;
  request.set_cliversion(GameCommon::Version());
  Ask(CT_Shop, CC_GetSoulcoreShopReq, request, Reading().IfGranted(std::move(granted)));
}

void Send_ExchangeItemReq(const Kyv2_ExchangeReq& request, Action<bool> exchanged) {
  // The caller fills the whole request; nothing is added or checked on the way.
  Ask(CT_Shop, CC_ExchangeItemReq, request, OkDialog().Outcome(std::move(exchanged)));
}
void Send_ExchangeNormalGoodReq(int32 goodsId, int32 number, int32 tabId, Action<bool> bought) {
  ExchangeNormalGoodReq request;
  request.set_id(goodsId);
  request.set_num(number);
  request.set_tabid(tabId);
  Ask(CT_Shop, CC_BuyExchangeShopReq, request, OkDialog().Outcome(std::move(bought)));
}
void Send_RefreshExchangeShopReq(int32 tabId) {
  RefreshNormalExchangeShop request;
  request.set_tabid(tabId);
  Ask(CT_Shop, CC_RefreshExchangeShopReq, request);
}
void Send_BuySoulcoreReq(int32 goodsIndex) {
  BuyExchangeGoodReq request;
  request.set_index_id(goodsIndex);
  Ask(CT_Shop, CC_BuySoulcoreReq, request);
}
void Send_RefreshSoulcoreReq(int32 shopIndex) {
  RefreshExchangeShop request;
  request.set_shop_index(shopIndex);
  Ask(CT_Shop, CC_RefreshSoulcoreShopReq, request);
}

void Send_GetDailyRewardsReq(const std::vector<int32>& ids) {
  GetDailyRewardsReq request;
  // All ids travel in one request. An empty list is still sent, as a request without ids.
  for (int32 id : ids) request.add_id(id);
  Ask(CT_Shop, CC_GetDailyRewardsReq, request);
}
void Send_BuyDailyRewardsReq(int32 id) {
  BuyDailyRewardsReq request;
  request.set_buyid(id);
  Ask(CT_Shop, CC_BuyDailyRewardsReq, request);
}
void Send_BuyOneDayDailyRewardReq() { Ask(CT_Shop, CC_BuyDailyRewardsOneDayReq, BuyOneDayDailyRewardReq()); }
void Send_BuySevenDayDailyRewardReq() { Ask(CT_Shop, CC_BuyDailyRewardsSevenDayReq, BuySevenDayDailyRewardReq()); }

}  // namespace CClientSendMessage
