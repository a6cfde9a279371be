/*
 * Takes fashion replies from three modules, items, shop and equipment, and passes them to the
 * store's fashion data. A purchase is entered there before its event goes out.
 */
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleFashionBuyRes(Shared<FashionBuyRes> reply) {
  Store()->FashionInfo()->HandleFashionBuy(reply);
  // The event carries a part of the reply that shares its ownership, so a listener may keep it
  // after this returns.
  Tell<UIMsg::Fashion_Buy>(Shared<Proto::Com::FashionNetInfo>(reply, reply->mutable_fashioninfo()));
}

}  // namespace

std::span<const Handler> FashionHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Item, CC_FashionInfoGetRes, Into<&FashionInfoManager::HandleFashionInfoGetRes>},
      {CT_Shop, CC_FashionBuyRes, Into<HandleFashionBuyRes>},
      {CT_Equip, CC_FashionUpateRes, Into<&FashionInfoManager::HandleFashionUpdateRes, UIMsg::Fashion_Dressup_Change>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
