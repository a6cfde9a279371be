/*
 * Fills a grid with the transactions of type GodsFavor and sells them for money. OnLoadSuccess
 * binds the buttons, adds one copy of itemTemp per row and then lays out the grid. A click passes
 * the row to KyvIAPManager, whose answer comes back to onSalesCallback. On success that redraws
 * the count of kDiamonds in the bag, which is also shown when the screen opens.
 */
#include "features/shop/GodsFavorSalesScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_transactions.pb.h"
#include "features/shop/GodsFavorSalesControl.h"
#include "features/shop/SalesManager.h"
#include "features/shop/pay/KyvIAPManager.h"
#include "features/shop/pay/PayRecords.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void GodsFavorSalesScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnBack, On<&GodsFavorSalesScreen::GoBack>(this));
  BindClick(control->btnBudan, On<&GodsFavorSalesScreen::onReplenishPay>(this));
  for (auto& row : SalesManager::Instance()->GetTransactionsSalesByType(TransactionType::GodsFavor)) AddItemToGrid(row);
  control->itemGrid->Reposition();
  updateBottleCount();
}

void GodsFavorSalesScreen::AddItemToGrid(Ptr<Data::Transactions> row) {
  auto item = AddChild(control->itemGrid->object, control->itemTemp);
  SetTxt(item->lbName, GetUIText(row->name()));
  // payprice is in hundredths: 600 is shown as 6.00.
  SetTxt(item->lbBuyPrice, GetUIText("￥{0} 购买", {Decimals(row->payprice() / 100.0, 2)}));
  // The id is copied into the handler, and the row is looked up again at the click.
  BindClick(item, {this, [this, id = row->id()] { onClickSalesItem(id); }});
}

void GodsFavorSalesScreen::updateBottleCount() {
  const auto count = Store()->GetRoleBagItemVoQtyByDataId(kDiamonds);
  // ChangeCurrencyByW only sees counts of 1 or more.
  SetTxt(control->lbBottleCount, count < 1 ? "0" : Ex::ChangeCurrencyByW(static_cast<int32>(count)));
}

void GodsFavorSalesScreen::onClickSalesItem(int32 id) {
  Click();
  KyvIAPManager::Instance()->BuyItemTrigger(SalesManager::Instance()->GetTransactionsById(id),
                                            On<&GodsFavorSalesScreen::onSalesCallback>(this));
}
void GodsFavorSalesScreen::onSalesCallback(const PayStateInfo& result) {
  // A failed payment is only logged, with its code; the count and the sound are left alone.
  if (!result.IsSuccess)
    return Console::Error("Transaction " + std::to_string(result.PayItem->id()) + " failed: " + result.FailCode);
  SoundManager::PlayUISound(UISoundID::BtnBuyItem);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ServerRoleInfoChange, -1);
  updateBottleCount();
}
void GodsFavorSalesScreen::onReplenishPay() {
  Click();
  KyvIAPManager::Instance()->replenishPay();
}

SCREEN(GodsFavorSalesScreen);
