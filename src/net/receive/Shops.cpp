#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_shop.pb.h"
#include "features/activities/EventInfoManager.h"
#include "features/shop/PushGiftManager.h"
#include "features/shop/ShopInfoManager.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/RedPointManager.h"

using namespace Proto::CS;

namespace CHandleRecveMsg {
namespace {

void TellPayShop() { Tell<UIMsg::RedPoint_Refresh>(RedPointType::PAYSHOPSCREEN); }

void HandleGetShopInfo(Shared<ResShopInfo> reply) {
  auto store = Store();
  store->ShopInfoNew()->info = reply;
  auto red = RedPointManager::Instance();
  Guard("marks of the shop", [&] {
    red->CheckFundReward(false);
    red->CheckFundReward(true);
    red->CheckMonthCardInfo();
    red->CheckDailyShopReward();
  });
  store->Kyv2ShopInfo = reply;
  store->hunyuSopInfo = {reply, reply->mutable_hunyushopinfo()};
  store->saleInfo = MakeShared<ResSaleInfo>();
  auto& tabs = reply->saleshopinfo().saleinfo();
  if (auto tab = std::ranges::find(tabs, static_cast<int32>(Shop_OnSale), &SaleTabs::shopid); tab != tabs.end())
    *store->saleInfo->mutable_goods() = tab->goods();
  Tell<UIMsg::Shop_GetSaleShopInfo>(reply);
  TellPayShop();
}

void HandleShopSaleInfoRes(Shared<ResSaleInfo> reply) {
  Store()->saleInfo = reply;
  TellPayShop();
}

void HandleChargeReward(Shared<ChargeRewardCheckRes> reply) {
  Store()->EventInfoManager()->ChargeRewardInfoManager()->HandleChargeRewardInfoRes(reply);
  Tell<UIMsg::Activity_ChargeRewardInfo>();
}

void HandleAdvertGifts(Shared<ResAdvertGiftInfoList> reply) {
  Store()->PushGift()->HandleGiftInfoList(reply);
  Tell<UIMsg::Shop_PushGiftInfo>();
}

}  // namespace

std::span<const Handler> ShopHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Shop, CC_GetShopInfoRes, Into<HandleGetShopInfo>},
      {CT_Shop, CC_ShopSaleInfoRes, Into<HandleShopSaleInfoRes>},
      {CT_Shop, CC_ShopChargeRewardCheckRes, Into<HandleChargeReward>},
      {CT_Shop, CC_ShopAdvertGiftInfoListRes, Into<HandleAdvertGifts>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
