/*
 * Fills a grid with the goods of the soul core exchange and lets the player pay to replace them. A
 * click on the button checks diamonds and the refresh limit, then asks in a dialog, whose callback
 * sends the request. The refresh message leads to a request for the goods, and the message for
 * those leads to ShowGoods, which draws the page from the store. The listeners live from OnEnable
 * to OnDisable, while the daily counter runs on until OnDestroy.
 */
#include "features/soulcores/SoulCoreExchangePanel.h"

#include "account/ProxyUser.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "features/shop/GoodItem.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

// In diamonds. The check before the dialog and the text in it both use this number.
static constexpr int32 kPrice = 20;
using UIBus = MessageDispatcher<UIMsg>;

void SoulCoreExchangePanel::Fields(FieldList& f) {
  f("gird", gird)("nextRefreshTime", nextRefreshTime)("refreshTimes", refreshTimes)("refreshBtn", refreshBtn);
}
void SoulCoreExchangePanel::OnEnable() {
  UIBus::AddListener(UIMsg::Shop_RefreshExchangeShop, On<&SoulCoreExchangePanel::OnRefreshed>(this));
  UIBus::AddListener(UIMsg::Shop_GetExchangeShop, On<&SoulCoreExchangePanel::ShowGoods>(this));
}
// Must mirror OnEnable, or a hidden page would go on answering shop messages and each showing
// would add its listeners again.
void SoulCoreExchangePanel::OnDisable() {
  UIBus::RemoveListener(UIMsg::Shop_RefreshExchangeShop, On<&SoulCoreExchangePanel::OnRefreshed>(this));
  UIBus::RemoveListener(UIMsg::Shop_GetExchangeShop, On<&SoulCoreExchangePanel::ShowGoods>(this));
}
void SoulCoreExchangePanel::OnDestroy() {
  ProxyUser::Instance()->StopDailyTimeCounter(On<&SoulCoreExchangePanel::OnSecond>(this));
}

void SoulCoreExchangePanel::ShowGoods() {
  // The pointer aims at a part of the shop message but shares ownership of the whole, so info_
  // keeps its data alive even if the store takes a new message.
  auto shop = Store()->Kyv2ExchangeShopInfo;
  Init({shop, shop->mutable_soulcore_exchange_shop()}, Proto::CS::Shop_SoulcoreExchange);
}
void SoulCoreExchangePanel::Init(Shared<Proto::CS::ExchangeTabInfo> info, Proto::CS::ShopIndex index) {
  info_ = info;
  const int32 count = info->goods_list_size();
  // With no goods, the cells, texts and button stay as they were; only info_ has changed.
  if (count == 0) return;
  for (int32 i = 0; i < count; i++) {
    const size_t place = static_cast<size_t>(i);
    auto& list = *gird->object;
    // Cells that exist are used again and only the lack is copied from the first: with three cells
    // and five goods, two are added. The grid must therefore hold at least one child from the
    // start.
    auto cell = place < list.ChildCount() ? list.Child(place) : AddChild(gird->object, list.Child(0));
    cell->SetActive(true);
    cell->Get<GoodItem>()->InitInfo(info->goods_list(i), index);
  }
  // Cells left over from a longer list are hidden, not destroyed, so that a later list can use
  // them. This comes before Reposition, which lays the grid out.
  for (size_t i = static_cast<size_t>(count); i < gird->object->ChildCount(); i++)
    gird->object->Child(i)->SetActive(false);
  gird->Reposition();
  ProxyUser::Instance()->StartDailyTimeCounter(On<&SoulCoreExchangePanel::OnSecond>(this), 0);
  SetTxt(refreshTimes, std::to_string(info->currentrefresh()) + "/" + std::to_string(info->refresh()));
  BindClick(refreshBtn, On<&SoulCoreExchangePanel::OnClickRefresh>(this));
}

void SoulCoreExchangePanel::OnSecond(int32 left) {
  // The counter also ticks while the page is hidden, so the text is written only when it can be
  // seen.
  if (nextRefreshTime->object->ActiveInHierarchy())
    SetTxt(nextRefreshTime, TimeUtil::GetStringBySecond2(left, ":", true));
}

void SoulCoreExchangePanel::OnClickRefresh() {
  // 19 diamonds are refused, 20 are enough. This comes before the limit, so a player who fails
  // both is told of the diamonds.
  if (Store()->GetRoleBagItemVoQtyByDataId(kDiamonds) < kPrice)
    return Refuse("uiCompoundLackMaterial", {DataManager::Instance()->GetItemName(kDiamonds)});
  // Compares the same two numbers that the page shows: at 3/3 no further refresh is offered.
  if (info_->currentrefresh() >= info_->refresh()) return Refuse("ExchangeShopScreen_RefreshLimit");
  SendRefreshSoulcorePanelMessage();
}

void SoulCoreExchangePanel::SendRefreshSoulcorePanelMessage() {
  auto diamonds = DataManager::Instance()->GetItemInfo(kDiamonds);
  GameUIRoots::ShowDialogEx(
      GetUIText("ExchangeShopScreen_RefreshGoods"),
      GetUIText("ExchangeShopScreen_RefreshShopTips", {std::to_string(kPrice), GetUIText(diamonds->name())}),
      PopDlgStyle::PS_YESNO, [] { CClientSendMessage::Send_RefreshSoulcoreReq(0); });
}

void SoulCoreExchangePanel::OnRefreshed() { CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq(); }
