/*
 * Fills one shop of the exchange with its sorted goods, counts down to its next refresh and lets
 * the player pay for one by hand. Init has to come first, as it sets the tab and the shop's row
 * that the other steps read. A refresh message fetches the tab from the store again and goes back
 * through Init. UpdateRefresh works out the price of a refresh, and the later check and the
 * question to the player both use that stored number.
 */
#include "features/shop/NormalExchangePanel.h"

#include "account/ProxyUser.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_normal_exchangeShop.pb.h"
#include "data/data_normal_goods.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ExchangeShopScreen.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<UIMsg>;

// "Harbour|wares" becomes "Harbour[eaa970]wares[-]", so the second part has its own colour. A name
// without a bar comes back as it is.
std::string TwoColored(const std::string& name) {
  const auto parts = Split(name, '|');
  return parts.size() < 2 ? name : parts[0] + "[eaa970]" + parts[1] + "[-]";
}

void NormalExchangePanel::OnEnable() {
  BindClick(refreshBtn, On<&NormalExchangePanel::RefreshBtn>(this));
  BindClick(btnSystemHelp, On<&NormalExchangePanel::OnClickBtnSystemHelp>(this));
  Bus::AddListener(UIMsg::RefreshExchangeItem, On<&NormalExchangePanel::OnMsg_Refresh>(this));
  // This can run before the first Init: without shopData the call just empties the label.
  StartCountDown();
}
void NormalExchangePanel::OnMsg_Refresh() {
  if (!object->ActiveInHierarchy()) return;  // its tab fills it anew
  auto tab = ExchangeTabInfo ? Store()->GetNormolExchangeTab(ExchangeTabInfo->tabid()) : nullptr;
  if (!tab) return;
  // The list stays where the player has scrolled it, as these are the same shop's goods.
  Init(tab, false);
  // Its piece may have gone, and its button would buy what lies there now.
  if (auto screen = GameUIRoots::Get<ExchangeShopScreen>()) screen->OnClickBtnEquipShowPanelClose();
}

void NormalExchangePanel::Init(Shared<normalShopTabs> data, bool scrollReset) {
  ExchangeTabInfo = data;
  shopData = DataManager::Instance()->GetExchangeShopInfo(data->tabid());
  const int32 type = shopData->shop_type();
  // Shared by the whole exchange screen. OnClickBtnSystemHelp ends its text's key with it, so for
  // type 3 it asks for ShopSystemHelpDialog3.
  ExchangeShopScreen::currSelectShotType = type;
  Show(btnSystemHelp, type >= 1 && type <= 5);
  SetTxt(shopName, TwoColored(GetUIText(shopData->tabname())));
  items.Fill(gird, itemTemplate, SortedGoods(),
             [&](Handle<GoodItem> cell, auto& good) { cell->InitInfo(good, data->tabid()); });
  if (scrollReset) scroll->ResetPosition();
  UpdateRefresh();
  StartCountDown();
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::ShopScreenOpen, 1, type, type);
}

// By score, then by quality, then by price.
std::vector<ExchangegoodInfo> NormalExchangePanel::SortedGoods() const {
  struct Place {
    ExchangegoodInfo good;
    std::array<int32, 3> order{-1, 0, 0};  // without a row first
  };
  auto tables = DataManager::Instance();
  std::vector<Place> places;
  for (auto& good : *ExchangeTabInfo->mutable_goods_list()) {
    // The good lies inside the tab's message, so the pointer to it is made together with the tab
    // that owns it.
    Place place{{{ExchangeTabInfo, &good}, tables->GetnormalGood(good.id())}};
    if (auto row = place.good.goodData) {
      // The first number in the list stands for the whole good: its quality decides the place,
      // whatever follows the comma.
      const int32 id = Ex::ParseInt(Split(row->items(), ',')[0]);
      auto piece = ItemShowCompent::IsEquip(id) ? tables->GetEquipInfo(id) : nullptr;
      auto item = piece ? nullptr : tables->GetItemInfo(id);
      // An id found in neither table counts as quality 0.
      place.order = {row->score(), piece ? piece->quality() : item ? item->quality() : 0, row->price()};
    }
    places.push_back(place);
  }
  // Arrays compare from the left, lowest first: {1, 3, 80} comes before {1, 4, 10}, because the
  // price counts only when score and quality are equal.
  Sort(places, [](auto& a, auto& b) { return a.order < b.order; });
  std::vector<ExchangegoodInfo> goods;
  for (auto& place : places) goods.push_back(place.good);
  return goods;
}

void NormalExchangePanel::StartCountDown() {
  // OnEnable and Init both start the countdown. Without this stop two routines would write to the
  // same label.
  if (countDown_) StopRoutine(countDown_);
  countDown_ = nullptr;
  SetTxt(nextRefreshTime, "");
  if (shopData && shopData->shoprefresh_type() != 0) countDown_ = StartRoutine(CountDown());
}
Routine NormalExchangePanel::CountDown() {
  for (;;) {
    // Taken from the server's time in each round instead of counted down, so late rounds don't add
    // up to a wrong time.
    const int64 left = ExchangeTabInfo->nextrefreshtime() - ProxyUser::Instance()->ServerTime();
    if (left <= 0) co_return;
    SetTxt(nextRefreshTime, Ex::FormatTimeLeft(left));
    AWAIT(RealSeconds(1));
  }
}

// ---- New goods by hand

void NormalExchangePanel::UpdateRefresh() {
  const bool canRefresh = shopData->manual_refresh() != 0;
  Show(refreshCostIcon, canRefresh);
  Show(refreshCount, canRefresh);
  Show(refreshCostLab, canRefresh);
  Show(refreshBtn, canRefresh);
  if (!canRefresh) return;
  const int32 used = ExchangeTabInfo->refreshcount(), most = shopData->refresh_numb();
  // Each refresh already used makes the next one dearer. With a cost of 10, an increase of 5 and 3
  // used it is 25; a limit of 20 would bring it down to 20, and a limit of 0 means none.
  refreshCostNum = shopData->cost_numb() + used * shopData->cost_increase();
  if (shopData->cost_limit() != 0) refreshCostNum = std::min(refreshCostNum, shopData->cost_limit());
  // A most of 0 means any number of refreshes, so there is no count to show. RefreshBtn reads 0 in
  // the same way.
  SetTxt(refreshCount, most == 0 ? "" : std::to_string(used) + "/" + std::to_string(most));
  ItemShowCompent::UpdateItemIcon(shopData->cost_id(), refreshCostIcon, nullptr);
  SetTxt(refreshCostLab, refreshCostNum);
  ShowLack(refreshCostLab, !CanPayRefresh(), ToColor(0xf2e8d1));
}
bool NormalExchangePanel::CanPayRefresh() const {
  return Store()->GetRoleBagItemVoQtyByDataId(shopData->cost_id()) >= refreshCostNum;
}

void NormalExchangePanel::RefreshBtn() {
  // For such a shop UpdateRefresh returns before it sets refreshCostNum, so the number must not be
  // used past this point.
  if (shopData->manual_refresh() == 0) return;
  if (shopData->refresh_numb() != 0 && ExchangeTabInfo->refreshcount() >= shopData->refresh_numb())
    return Refuse("ExchangeShopScreen_RefreshLimit");
  // A refresh has to give the player something back. A good bought three times that has neither a
  // limit nor a rising price is as it was, and doesn't count.
  auto isLess = [](auto& good) {  // or dearer
    auto row = DataManager::Instance()->GetnormalGood(good.id());
    return good.exchangetime() > 0 && row && (row->limit_num() > 0 || row->up_step() > 0);
  };
  if (std::ranges::none_of(ExchangeTabInfo->goods_list(), isLess)) return Refuse("ExchangeShopScreen_StillFull");
  if (!CanPayRefresh())
    return Refuse("uiCompoundLackMaterial", {DataManager::Instance()->GetItemName(shopData->cost_id())});
  SendRefreshSoulcorePanelMessage();
}
void NormalExchangePanel::SendRefreshSoulcorePanelMessage() {
  // The answer comes later, so the action holds a copy of the shop's id and needs nothing from the
  // panel.
  GameUIRoots::ShowDialogExImpl(
      GetUIText("ExchangeShopScreen_RefreshGoods"),
      GetUIText("ExchangeShopScreen_RefreshShopTips",
                {std::to_string(refreshCostNum), DataManager::Instance()->GetItemName(shopData->cost_id())}),
      PopDlgStyle::PS_YESNO, [id = shopData->tabid()] { CClientSendMessage::Send_RefreshExchangeShopReq(id); });
}

void NormalExchangePanel::OnClickBtnSystemHelp() {
  Click();
  GameUIRoots::ShowHelperDialog(
      GetUIText("ShopSystemHelpDialog" + std::to_string(ExchangeShopScreen::currSelectShotType)));
}
