#include "net/send/Shop.h"

#include "app/AppGlobal.h"
#include "app/GameCommon.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_shop.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace CClientSendMessage {

void SendGetSaleShopInfoReq() {
  ReqShopInfo request;
  request.set_version(GameCommon::Version());
  request.set_ch(GameCommon::Channel());
  Ask(CT_Shop, CC_GetShopInfoReq, request, OkDialog());
}
void SendShopSaleInfoReq() { Ask(CT_Shop, CC_ShopSaleInfoReq, ReqAdvertGift()); }
void SendShopChargeRewardCheckReq() {
  ChargeRewardCheckReq request;
  request.set_roleid(AppGlobal::NetData()->roleId);
  Ask(CT_Shop, CC_ShopChargeRewardCheckReq, request);
}
void SendShopAdvertGiftInfoListReq() { Ask(CT_Shop, CC_ShopAdvertGiftInfoListReq, ReqAdvertGiftInfoList()); }

void SendBuyShop(ShopIndex shop, int32 goodsId, int32 number, int32 activityId) {
  switch (shop) {
    case Shop_HunYu: return Send_BuyHunYuItemReq(goodsId);
    case Shop_OnSale: return Send_BuySaleShopReq(goodsId, activityId, number);
    case Shop_MoonCard: return SendShopMonthlyCardBuyReq(goodsId);
    case Shop_Fashion: return Send_GetFashionReq(goodsId, activityId, number);
    case Shop_Normal: return Send_BuyNomalShopReq(goodsId, number);
    default: return;
  }
}
void Send_BuyHunYuItemReq(int32 goodsId) {
  Kyv2_BuyHunYuItemReq request;
  request.set_id(goodsId);
  Ask(CT_Shop, CC_BuyHunYuItemReq, request, OkDialog());
}
void Send_BuySaleShopReq(int32 goodsId, int32 activityId, int32 count) {
  Kyv2_BuySaleShopReq request;
  request.set_activityid(activityId);
  request.set_good_id(goodsId);
  request.set_count(count);
  Ask(CT_Shop, CC_BuySaleShopReq, request, OkDialog());
}
void Send_GetFashionReq(int32 goodsId, int32 activityId, int32 count) {
  Kyv2_BuyFashionReq request;
  request.set_activityid(activityId);
  request.set_good_id(goodsId);
  request.set_count(count);
  Ask(CT_Shop, CC_BuyFashionReq, request, OkDialog());
}
void Send_BuyNomalShopReq(int32 goodsIndex, int32 count) {
  Kyv2_BuyShopItemReq request;
  request.set_index(goodsIndex);
  request.set_count(count);
  Ask(CT_Shop, CC_BuyShopItemReq, request, OkDialog());
}
void SendGuideBuyGx(int32 goodsId) {
  ReqGuideBuyGX request;
  request.set_good_id(goodsId);
  Ask(CT_Shop, CC_GuideBuyGXReq, request);
}
void SendShopChapterPackageBuy(int32 packageId) {
  ReqBuyInstanceChapterPkg request;
  request.set_id(packageId);
  Ask(CT_Shop, CC_ShopChapterPkgBuyReq, request, OkDialog());
}

void SendShopMonthlyCardBuyReq(int32 cardId) {
  Kyv2_BuyMonthCardReq request;
  request.set_id(cardId);
  Ask(CT_Shop, CC_BuyMonthCardReq, request, OkDialog());
}
void SendShopMonthDailyRewardGetReq(int32 cardId) {
  Kyv2_RecvMonthCardRewardReq request;
  request.set_id(cardId);
  Ask(CT_Shop, CC_RecvMonthCardRewardReq, request, OkDialog());
}
void SendShopAdvertGiftReq(int32 type, int32 param) {
  ReqAdvertGift request;
  request.set_type(type);
  request.set_param(param);
  Ask(CT_Shop, CC_ShopAdvertGiftReq, request);
}
void SendShopMontCardSweepReq() { Ask(CT_Shop, CC_ShopMonthCardSweepReq, Kyv2_RecvMonthCardRewardReq(), OkDialog()); }
void SendShopFundBuy(int32 fundId) {
  Kyv2_BuyFundItemReq request;
  request.set_id(fundId);
  Ask(CT_Shop, CC_BuyFundItemReq, request, OkDialog());
}
void SendShopFundQuestRewardGetReq(int32 questId, int32 fundId) {
  ReqShopFundQuestRewardGet request;
  request.set_id(questId);
  request.set_fund_id(fundId);
  Ask(CT_Shop, CC_ShopFundQuestRewardGetReq, request, OkDialog());
}
void SendShopFundGetAllRewardReq(bool isHigh) {
  ReqShopFundGetAllReward request;
  request.set_fund_type(isHigh ? 2 : 1);
  Ask(CT_Shop, CC_ShopFundGetAllRewardReq, request, OkDialog());
}

void SendGetSoulcoreExchangeShopInfoReq() {
  ExchangeShopReq request;
  request.set_cliversion(GameCommon::Version());
  Ask(CT_Shop, CC_GetSoulcoreShopReq, request, OkDialog());
}

// The screens that wait for an exchange hear that it has failed.
static ReplyWait TellFailed(UIMsg event) {
  return {[event](int32 code) {
    ShowCommonNetFailedDialog(code);
    MessageDispatcher<UIMsg>::SendMessage(event, 0, "failed");
  }};
}
void Send_ExchangeItemReq(const Kyv2_ExchangeReq& request) {
  Ask(CT_Shop, CC_ExchangeItemReq, request, TellFailed(UIMsg::Exchange_Item));
}
void Send_ExchangeNormalGoodReq(int32 goodsId, int32 number, int32 tabId) {
  ExchangeNormalGoodReq request;
  request.set_id(goodsId);
  request.set_num(number);
  request.set_tabid(tabId);
  Ask(CT_Shop, CC_BuyExchangeShopReq, request, TellFailed(UIMsg::Shop_BuyRes));
}
void Send_RefreshExchangeShopReq(int32 tabId) {
  RefreshNormalExchangeShop request;
  request.set_tabid(tabId);
  Ask(CT_Shop, CC_RefreshExchangeShopReq, request, OkDialog());
}
void Send_BuySoulcoreReq(int32 goodsIndex) {
  BuyExchangeGoodReq request;
  request.set_index_id(goodsIndex);
  Ask(CT_Shop, CC_BuySoulcoreReq, request, OkDialog());
}
void Send_RefreshSoulcoreReq(int32 shopIndex) {
  RefreshExchangeShop request;
  request.set_shop_index(shopIndex);
  Ask(CT_Shop, CC_RefreshSoulcoreShopReq, request, OkDialog());
}

void Send_GetDailyRewardsReq(const std::vector<int32>& ids) {
  GetDailyRewardsReq request;
  for (int32 id : ids) request.add_id(id);
  Ask(CT_Shop, CC_GetDailyRewardsReq, request, OkDialog());
}
void Send_BuyDailyRewardsReq(int32 id) {
  BuyDailyRewardsReq request;
  request.set_buyid(id);
  Ask(CT_Shop, CC_BuyDailyRewardsReq, request, OkDialog());
}
void Send_BuyOneDayDailyRewardReq() {
  Ask(CT_Shop, CC_BuyDailyRewardsOneDayReq, BuyOneDayDailyRewardReq(), OkDialog());
}
void Send_BuySevenDayDailyRewardReq() {
  Ask(CT_Shop, CC_BuyDailyRewardsSevenDayReq, BuySevenDayDailyRewardReq(), OkDialog());
}

}  // namespace CClientSendMessage
