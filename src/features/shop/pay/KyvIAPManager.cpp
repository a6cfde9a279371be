/*
 * Carries a purchase from the request to the callback of the screen that asked for it.
 * BuyItemTrigger and replenishPay store the callback and raise the waiting sign, then
 * SMSPurchaseResult takes the sign down, parses the result text and hands it to
 * PurchaseResultProc, which calls back. There is one callback field, so a new request replaces the
 * earlier one.
 */
#include "features/shop/pay/KyvIAPManager.h"

#include "core/time/DateTime.h"
#include "data/data_transactions.pb.h"
#include "engine/scene/Random.h"
#include "features/shop/FashionSalesScreen.h"
#include "features/shop/GodsFavorSalesScreen.h"
#include "features/shop/SalesManager.h"
#include "features/shop/pay/IAPManager.h"
#include "features/shop/pay/PayRecords.h"
#include "net/send/Items.h"
#include "net/web/WebReqBase.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"

static constexpr const char* kWait = "KyvIAPManager.BuyNetWaitting";

void KyvIAPManager::OnBillingStart() { UINetWaitting::WaitForever(kWait, true); }
void KyvIAPManager::OnBillingEnd() { UINetWaitting::RemoveByTag(kWait); }

// This platform has no store, so its answer is there at once.
void KyvIAPManager::BuyItemTrigger(Ptr<Data::Transactions> buyInfo, EventResultWithPayStateInfo PayCallBack) {
  if (!WebReqBase::IsNetReachable()) return Tip("uiCOGErrorTip_4");
  // The callback must be in place before SMSPurchaseResult runs below, as the result reaches it
  // within this same call.
  OnPayCallBack = std::move(PayCallBack);
  OnBillingStart();
  UISuspendTextMgr::PushCommonTipText(IAPManager::GetErrorMsg(IAPManager::PurchasingUnavailable), false);
  SMSPurchaseResult("FAIL;" + std::to_string(IAPManager::PurchasingUnavailable) + ";" + std::to_string(buyInfo->id()));
}
void KyvIAPManager::replenishPay() {
  OnPayCallBack = On<&onBudanCallback>();
  OnBillingStart();
  SMSPurchaseResult("");
}

void KyvIAPManager::SMSPurchaseResult(const std::string& resultString) {
  OnBillingEnd();
  if (resultString.empty()) return;
  const auto parts = Split(resultString, ';');
  PayStateInfo result{nullptr, false, "-1", ""};
  // For "FAIL;100;20003" the id is 20003, the failure code "100" and the order empty. A missing or
  // empty third field counts as id 0; one that can't be parsed leaves PayItem null, and
  // PurchaseResultProc then drops the result without calling back.
  const auto id = parts.size() > 2 && !parts[2].empty() ? ParseNumber<int32>(parts[2]) : 0;
  if (parts.size() > 1 && id) {
    result = {SalesManager::Instance()->GetTransactionsById(*id), parts[0] == "SUCCESS", parts[1],
              parts.size() > 3 ? parts[3] : ""};
  }
  PurchaseResultProc(result);
}

void KyvIAPManager::PurchaseResultProc(PayStateInfo payStateInfo) {
  if (!payStateInfo.PayItem) return;
  // A success always reaches the callback with an order id, even if the text had none.
  if (payStateInfo.IsSuccess && payStateInfo.OrderId.empty())
    payStateInfo.OrderId = getDefaultOrderId(std::to_string(payStateInfo.PayItem->id()), false);
  OnPayCallBack(payStateInfo);
}

std::string KyvIAPManager::getDefaultOrderId(const std::string& pid, bool isDebugPay) {
  // Fourteen digits of local time, five random digits (10000 is added so that there are never
  // fewer), the transaction and a suffix.
  return DateTime::Now().Format("yyyyMMddHHmmss") + std::to_string(10000 + Random::Range(0, 89999)) + pid +
         (isDebugPay ? "_debug" : "_android");
}

void KyvIAPManager::onBudanCallback(const PayStateInfo& payInfo) {
  if (!payInfo.IsSuccess) return Console::Info("A purchase has failed: " + payInfo.FailCode);
  // PayItem is set here, since PurchaseResultProc passes on no result without it. The first two
  // branches just refresh a screen if it is there; gift sets request each of their fashions from
  // the server.
  const int32 id = payInfo.PayItem->id();
  if (id == 20001 || id == 20003 || id == 20004) {
    if (auto screen = GameUIRoots::Get<GodsFavorSalesScreen>()) screen->updateBottleCount();
  } else if (id >= 40001 && id <= 40004) {
    if (auto screen = GameUIRoots::Get<FashionSalesScreen>()) screen->updateLotteryNum();
  } else if (auto sets = SalesManager::FashionGiftSets(id); !sets.empty()) {
    for (auto* set : sets)
      for (int32 fashion : *set) CClientSendMessage::SendItemGetItemWithTip(fashion, 1);
  } else {
    Console::Error("Nobody delivers transaction " + std::to_string(id));
  }
}
