/*
 * Shows what things cost and how many there are, on buttons, in the total of an order and beside
 * an icon. ButtonAndTxt remembers the item and the amount from SetCost and, while enabled, runs
 * SetCost again whenever Refresh_Currency arrives. If SetReady has been called, its look is
 * renewed too. CanPay works from the remembered cost, so SetCost has to come before SetReady.
 */
#include "ui/widgets/Prices.h"

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_item.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

void ButtonAndTxt::Awake() { InitLanguage(langTextID); }
void ButtonAndTxt::OnEnable() {
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&ButtonAndTxt::Refresh>(this));
}
void ButtonAndTxt::OnDisable() {
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&ButtonAndTxt::Refresh>(this));
}

void ButtonAndTxt::InitLanguage(const std::string& langId) {
  // Without a key the caption and the icon stay as they were set up.
  if (langId.empty()) return;
  lbTxt->SetText(GetUIText(langId));
  if (spTxt) CommonUtil::PictureSwitch(spTxt, langId);
  Show(spIcon, false);
}

void ButtonAndTxt::SetCost(int32 itemId, int32 costNum) {
  // Stored before the check for goCost, because CanPay needs the cost even on a button that
  // doesn't show it.
  mItemId = itemId;
  mcostNum = costNum;
  if (!goCost) return;
  auto row = DataManager::Instance()->GetItemInfo(itemId);
  // A cost of 0 is still shown; a negative one or an unknown item hides the whole group.
  Show(goCost, costNum >= 0 && row);
  if (costNum < 0 || !row) return;
  ItemShowCompent::SetItemIcon(spCost, IconRes(*row));
  ShowLack(lbNum, !CanPay(), ToColor(0xd3ccc1));
  lbNum->SetText(Ex::ChangeCurrencyByW(costNum));
}
// With 5 in the bag a cost of 5 can be paid and 6 can't. A negative cost passes even with an empty
// bag.
bool ButtonAndTxt::CanPay() const { return Store()->GetRoleBagItemVoQtyByDataId(mItemId) >= mcostNum; }
void ButtonAndTxt::SetReady(bool isReady) {
  // Keeps the wish and not the result, so that a later Refresh can turn the button golden once the
  // role has enough.
  isReady_ = isReady;
  MarkMain(*object, isReady && CanPay());
}
void ButtonAndTxt::Refresh() {
  SetCost(mItemId, mcostNum);
  if (isReady_) SetReady(*isReady_);
}

void ButtonAndTxt::SetTotal(int32 total) {
  if (lbTotalNum) lbTotalNum->SetText(GetUIText("soulcore_upgradematerial", {std::to_string(total)}));
}
void ButtonAndTxt::SetFuseTotal(int32 total) {
  if (lbTotalNum) lbTotalNum->SetText(GetUIText("soulcore_fusematerial", {std::to_string(total)}));
}

void ButtonAndTxt::ShowButtonLight(Handle<Grid> grid, bool isFixedSpIcon) {
  auto buttons = grid->object->GetAllBelow<ButtonAndTxt>();
  bool isLight = true;
  // Runs from the end, and the exchange yields true just once: of three buttons with the third
  // hidden, the second becomes light and the first dark. Testing before the decrement keeps the
  // unsigned index from wrapping.
  for (size_t i = buttons.size(); i-- > 0;)
    if (buttons[i]->object->ActiveInHierarchy()) buttons[i]->SetLight(std::exchange(isLight, false), isFixedSpIcon);
}

// "Btn_Long_Dark" and "Btn_Long_Light" are the same button.
void ButtonAndTxt::SetLight(bool isLight, bool isFixedSpIcon) {
  // Keeps the first two parts of the name and puts the new ending behind them. A name without an
  // underscore stays as it is.
  if (spIcon && !isFixedSpIcon)
    if (auto parts = Split(spIcon->spriteName, '_'); parts.size() > 1)
      spIcon->spriteName = parts[0] + "_" + parts[1] + (isLight ? "_Light" : "_Dark");
  // The picture replaces the text only on a light button that has one; a dark button falls back to
  // the text.
  const bool hasPicture = isLight && spTxt;
  Show(lbTxt, !hasPicture);
  Show(spTxt, hasPicture);
  if (lbNum) lbNum->color = isLight ? ToColor(0xf4a651) : ToColor(0xd3cdc0);
}

void ButtonAndTxt::Fields(FieldList& f) {
  f("spIcon", spIcon, Optional)("spTxt", spTxt, Optional)("lbTxt", lbTxt)("goCost", goCost, Optional);
  f("spCost", spCost, Optional)("lbNum", lbNum, Optional)("lbTotalNum", lbTotalNum, Optional);
  f("langTextID", langTextID, Optional);
}

static void ShowNumber(const Component& component, int32 number) {
  if (auto label = component.object->Get<Label>()) label->SetText(std::to_string(number));
}
void CommonDiamandChangeListen::SetValue(int32 v) { ShowNumber(*this, v); }
void CommonGoldChangeListen::SetValue(int32 v) { ShowNumber(*this, v); }

void CommonBuyOneItem::SetCurrency(int32 priceId, int32 price) {
  constexpr int32 kEnergy = -1, kMoney = 0, kFree = 1;
  // Comes first, because the free case below overwrites the text that this sets.
  SetTotalPrice(priceId == kMoney, price);
  if (priceId == kFree) {
    costSpr->spriteName.clear();
    labTotalCost->SetText("免费");
  } else if (priceId == kEnergy) {
    // Energy has a fixed picture here instead of a row in the item table.
    ItemShowCompent::SetItemIcon(costSpr, {"Kyv2IconItem", "Item_W_009"});
  } else if (auto row = DataManager::Instance()->GetItemInfo(priceId)) {
    ItemShowCompent::SetItemIcon(costSpr, IconRes(*row));
  }
}
void CommonBuyOneItem::SetTotalPrice(bool useMoney, int32 totalPrice) {
  labTotalCost->SetText("总计花费:" + std::string(useMoney ? "￥" : "") + std::to_string(totalPrice));
  Show(costSpr, !useMoney);
}

void PriceItem::Init(int32 id, int32 count) {
  SetId(id);
  SetCount(count);
}
void PriceItem::SetId(int32 id) {
  id_ = id;
  // For an unknown id the old icon stays, though Id() already returns the new number.
  if (auto row = DataManager::Instance()->GetItemInfo(id)) ItemShowCompent::SetItemIcon(spIcon, IconRes(*row));
}
void PriceItem::SetCount(int32 count) {
  count_ = count;
  lbCount->SetText(std::to_string(count));
}
