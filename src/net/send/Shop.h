#pragma once
#include "Forward.h"
#include "lang/Lang.h"
#include "net/Answers.h"

namespace CClientSendMessage {

// --- What money buys. Every such button passes through here: the first action pays in the platform's store, one order
// at a time; the other one buys the same from the game server, where there is no store.
void SendTransactionReq(const Action<>& transactionCallback, const Action<>& normalCallback);
void SendTransactionReq(int32 id);  // the order of a transaction

// --- Pay shop
void SendGetSaleShopInfoReq(Action<> granted = nullptr);
void SendShopSaleInfoReq();
void SendShopChargeRewardCheckReq(Action<> granted = nullptr);
void SendShopChargeRewardClaimReq(int32 day);
void SendShopAdvertGiftInfoListReq();
// As that shop sells. Who buys may hear whether he has got it; UIMsg::Shop_BuyRes tells everybody.
void SendBuyShop(Proto::CS::ShopIndex shop, int32 goodsId, int32 number, int32 activityId,
                 Action<bool> bought = nullptr);
void Send_BuyHunYuItemReq(int32 goodsId, Action<bool> bought = nullptr);
void Send_BuySaleShopReq(int32 goodsId, int32 activityId, int32 count, Action<bool> bought = nullptr);
void Send_GetFashionReq(int32 goodsId, int32 activityId, int32 count, Action<bool> bought = nullptr);
void Send_BuyNomalShopReq(int32 goodsIndex, int32 count, Action<bool> bought = nullptr);
void SendGuideBuyGx(int32 goodsId, Answered answered);
void SendShopChapterPackageBuy(int32 packageId);

// --- Pushed gifts and packages
void SendShopAdvertGiftReq(int32 type, int32 param,
                           Answered known = nullptr);  // an offer for what the player lacks, if there is one
void SendShopAdvertGiftBuyReq(int32 giftId, int32 trapId);
void SendShopPackageInfoReq(Answered known = nullptr);
void SendShopPackageBuyReq(int32 packageId);

// --- Month cards and funds
void SendShopMonthlyCardBuyReq(int32 cardId, Action<bool> bought = nullptr);
void SendShopMonthDailyRewardGetReq(int32 cardId);
void SendShopMontCardSweepReq();
void SendShopFundBuy(int32 fundId);
void SendShopFundQuestRewardGetReq(int32 questId, int32 fundId);
void SendShopFundGetAllRewardReq(bool isHigh);

// --- Exchange shops
void SendGetSoulcoreExchangeShopInfoReq(Action<> granted = nullptr);  // and opens the shop
void Send_ExchangeItemReq(const Proto::CS::Kyv2_ExchangeReq& request, Action<bool> exchanged);
void Send_ExchangeNormalGoodReq(int32 goodsId, int32 number, int32 tabId, Action<bool> bought = nullptr);
void Send_RefreshExchangeShopReq(int32 tabId);
void Send_BuySoulcoreReq(int32 goodsIndex);
void Send_RefreshSoulcoreReq(int32 shopIndex);

// --- Daily rewards
void Send_GetDailyRewardsReq(const std::vector<int32>& ids);
void Send_BuyDailyRewardsReq(int32 id);
void Send_BuyOneDayDailyRewardReq();
void Send_BuySevenDayDailyRewardReq();

}  // namespace CClientSendMessage
