#include "com/com_shop.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_gem_stone.pb.h"
#include "data/data_item.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/MallScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Unsent.h"
#include "ui/SmallWords.h"

using namespace Proto::Com;

void MallBuyTips::Start() {
  auto bind = [this](Handle<SceneObject> button, std::function<int32()> count) {
    BindClick(button, {this, [this, count] { SetCurrentCount(count()); }});
  };
  bind(btnAddCount, [this] { return currentCount + 1; });
  bind(btnReduceCount, [this] { return currentCount - 1; });
  bind(btnMaxCount, [this] { return maxCount; });
  BindClick(btnSure, On<&MallBuyTips::OnClickSure>(this));
  BindClick(btnCancel, {this, [this] { Show(object, false); }});
  lbBuyCount->onChange.Add(On<&MallBuyTips::OnInputChange>(this));
}

static std::string DescriptionOf(int32 id) {
  constexpr int32 kGem = 15;
  auto tables = DataManager::Instance();
  if (auto item = tables->GetItemInfo(id)) {
    if (item->typedesc() != kGem) return GetUIText(item->basedesc());
    auto gem = tables->GetGemStoneInfo(id);
    return gem ? GetUIText(item->basedesc(), {std::to_string(gem->stst_value1())}) : "";
  }
  auto piece = tables->GetEquipInfo(id);
  return piece ? GetUIText(piece->desc()) : "";
}

// A limit for each role takes the place of that for all.
void MallBuyTips::ShowMallBuyTips(Shared<ShopItem> shopItem) {
  if (!shopItem) return;
  buyItem = shopItem;
  const ShopItem& item = *shopItem;
  maxCount = item.max_count() > 0           ? item.max_count() - item.buy_count()
             : item.service_max_count() > 0 ? item.service_max_count() - item.service_buy_count()
                                            : 99;
  Show(object, true);
  TransformExtension::DestroyAllChild(spItemPos);
  SetTxt(lbBaseDesc, DescriptionOf(item.item_id()));
  SetTxt(lbItemName, DataManager::Instance()->GetItemName(item.item_id()));
  ItemShowCompent::CopyItemShowCompent(item.item_id(), item.item_group_count(), spItemPos);
  SetCurrentCount(1);
}

void MallBuyTips::SetCurrentCount(int32 count) {
  constexpr const char* words[] = {"金币", "灵魂碎片", "贡献", "功勋", "积分", ""};
  currentCount = std::max(0, std::min(count, maxCount));
  if (const std::string text = std::to_string(currentCount); lbBuyCount->Value() != text) lbBuyCount->SetValue(text);
  const std::string currency = words[buyItem->comuse_type() % 6];
  SetTxt(lbSumPrice, GetUIText("本次交易需花费") + "[ffa300]" + std::to_string(CalSumPrice()) + "[-]" +
                         (currency.empty() ? "" : GetUIText(currency)));
}
void MallBuyTips::OnInputChange() {
  if (buyItem) SetCurrentCount(Ex::ParseInt(lbBuyCount->Value(), 1));
}

int32 MallBuyTips::CalSumPrice() const {
  if (buyItem->price_id() == 0) return currentCount * buyItem->comuse_price();
  int32 sum = 0;
  for (int32 i = 1; i <= currentCount; i++)
    sum += DataManager::Instance()->GetDiamondPricebyPidAndBuyCount(buyItem->price_id(), buyItem->buy_count() + i);
  return sum;
}

// The server takes no purchases from malls.
void MallBuyTips::OnClickSure() {
  Show(object, false);
  CClientSendMessage::SendBuyShopItemRes(Store()->CurrentShopType, buyItem->index(), currentCount);
  Tip("MallTakesNoOrders");
}
