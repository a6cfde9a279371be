/*
 * Sells buffs and services between layers, and buys buffs back. OnLoadSuccess names the service
 * rows and binds their clicks once; UpdateStore then builds the rest from the store's data and can
 * be called again after a change. It renews offers, coins, service prices and owned buffs
 * together, so that they agree with each other. The rows handle the clicks on buying and selling
 * themselves.
 */
#include "features/trial/store/TheTrialOfBraveStoreScreen.h"

#include "data/Language.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "features/trial/store/TheTrialOfBraveStoreControl.h"
#include "lang/Numbers.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"

static constexpr const char* firstPanel_TtobStorePanel = "firstPanel_TtobStorePanel";

// A drag that starts on a row's button moves the list the row is in. Rows without btnDrag are left
// as they are.
static void Scroll(Handle<TheTrialOfBraveStoreBuffItem> row, Handle<ScrollView> list) {
  if (row->btnDrag) row->btnDrag->GetOrAdd<DragScroll>()->scrollView = list;
}

void TheTrialOfBraveStoreScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Show(control->btnNoCost, false);
  BindClick(control->btnClose, On<&TheTrialOfBraveStoreScreen::GoBack>(this));
  // The shop's row must be in the store before this screen loads, since it is used without a test
  // here and in UpdateServices.
  const Data::WarriorTrialShop& shop = *Store()->TTOBShop;
  // Sets only what stays the same while the screen is open. The prices depend on the discount and
  // follow in UpdateServices.
  auto offer = [](Handle<TheTrialOfBraveStoreBuffItem> row, bool isOpen, const std::string& name) {
    Show(row, isOpen);
    row->lbBuffName->SetText(name);
    BindClick(row->btnBuySell, On<&TheTrialOfBraveStoreBuffItem::OnClickBuy>(row.Get()));
  };
  // The share is kept as a fraction, so 0.5 is shown as 50.
  offer(control->hpBuyItem, shop.open_hp(),
        GetUIText("uiTTOBStore_lbRecoverHP", {ToText(shop.hp_recover_perc() * 100)}));
  offer(control->energyBuyItem, shop.open_energy(),
        GetUIText("uiTTOBStore_lbRecoverEnergy", {ToText(shop.energy_recover_perc() * 100)}));
  offer(control->reviveBuyItem, shop.open_revive(), GetUIText("uiTTOBStore_lbRevive"));
  // Refreshing has no switch in the shop's row and is offered every time.
  offer(control->refreshBuyItem, true, GetUIText("uiTTOBStore_BtnRefresh"));
  UpdateStore();
}

void TheTrialOfBraveStoreScreen::UpdateStore() {
  auto store = Store();
  // The old rows go first, or every update would add the whole offer once more.
  for (auto& row : buffItems)
    if (row) DestroyNow(row->object);
  buffItems.clear();
  for (auto& [id, buff] : store->TTOBStoreInfos) {
    // Buffs that do add up stay on offer although the player owns them.
    if (store->TTOBBuffInfos.contains(id) && buff->data->attribute_add() == "0") continue;  // a second one does nothing
    auto row = AddChild(control->buyBuffGrid->object, control->buffItem);
    row->UpdateBuff(buff, TTOBStoreType::Buy, store->ttobDiscount);
    Scroll(row, control->buyBuffScroll);
    BindClick(row->btnBuySell, On<&TheTrialOfBraveStoreBuffItem::OnClickBuy>(row.Get()));
    buffItems.push_back(row);
  }
  // The template sits among the widgets too and must not look like an offer.
  Show(control->buffItem, false);
  control->buyBuffGrid->Reposition();
  SetTxt(control->lbGold, store->TTOBStoreCoin());
  UpdateServices();
  UpdateBuffHave();
}

// A service that is not open has its row hidden by OnLoadSuccess, so it needs no price.
void TheTrialOfBraveStoreScreen::UpdateServices() {
  const float discount = Store()->ttobDiscount;
  const Data::WarriorTrialShop& shop = *Store()->TTOBShop;
  if (shop.open_hp()) control->hpBuyItem->SetPrice(TTOBItemType::Hp, discount);
  if (shop.open_energy()) control->energyBuyItem->SetPrice(TTOBItemType::Energy, discount);
  if (shop.open_revive()) control->reviveBuyItem->SetPrice(TTOBItemType::Revive, discount);
  // Refreshing is passed 0 in place of the discount, whatever the store grants on the rest.
  control->refreshBuyItem->SetPrice(TTOBItemType::Refresh, 0);
}

// Shows how many different buffs are owned against the limit, then builds their rows again.
void TheTrialOfBraveStoreScreen::UpdateBuffHave() {
  auto store = Store();
  control->lbBuyAccount->SetText(
      GetUIText("uiTTOBStore_BtnBuy",
                {std::to_string(store->TTOBBuffInfos.size()), std::to_string(TTOBManager::Instance()->buffLimit())}));
  // These rows are not kept in a list as buffItems are, so the grid is cleared by its children.
  TransformExtension::DestroyImmediateAllChild(control->haveBuffGrid->object);
  for (auto& [id, buff] : store->TTOBBuffInfos) {
    auto row = AddChild(control->haveBuffGrid->object, control->buffItem);
    // The same kind of row as on offer, but set for selling, and the discount does not apply.
    row->UpdateBuff(buff, TTOBStoreType::Sell, 0);
    Scroll(row, control->haveBuffScroll);
    BindClick(row->btnBuySell, On<&TheTrialOfBraveStoreBuffItem::OnClickSell>(row.Get()));
  }
  control->haveBuffGrid->Reposition();
  Show(control->buffItem, false);
}

// Registers empty handlers under this panel's name. PopActionBtn takes them away by the same name,
// so each call needs its counterpart.
void TheTrialOfBraveStoreScreen::PushAction() {
  auto keys = CustomInputManager::Instance();
  keys->PushAction(firstPanel_TtobStorePanel, {});
  keys->PushActionUp(firstPanel_TtobStorePanel, {});
  keys->PushCBtn(firstPanel_TtobStorePanel);
  keys->HiddenInputTipBar();
}
void TheTrialOfBraveStoreScreen::PopActionBtn() {
  auto keys = CustomInputManager::Instance();
  keys->PopCBtn(firstPanel_TtobStorePanel);
  keys->PopAction(firstPanel_TtobStorePanel);
  keys->PopActionUp(firstPanel_TtobStorePanel);
}

SCREEN(TheTrialOfBraveStoreScreen);
