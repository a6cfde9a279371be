/*
 * Starts purchases in the platform's store and passes their outcome to ProxyUser. PurchaseProduct
 * turns an order into the store's own code for the product, and the store answers later through
 * ProcessPurchase or OnPurchaseFailed. Except for a cancel by the user, failures end in
 * NotifyClientPurchaseFail, which shows a text to the player and hands the same text on. Until
 * OnInitialized has set the controller, each purchase ends there with InitFail.
 */
#include "features/shop/pay/IAPManager.h"

#include "account/ProxyUser.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_transactions.pb.h"
#include "features/shop/pay/PayRecords.h"
#include "ui/UISuspendTextMgr.h"

void IAPManager::PurchaseProduct(const PayOrderInfo& order) {
  if (!IsInitialized()) return NotifyClientPurchaseFail(InitFail);
  // The order names a row of the transaction table, but the store knows the product by the paycode
  // of that row. An order without a row counts as an unknown offer.
  auto row = DataManager::Instance()->GetTransactionById(Ex::ParseInt(order.productId));
  const auto offer = row ? controller->Find(row->paycode()) : StoreController::Offer::Unknown;
  if (offer == StoreController::Offer::Unknown) return NotifyClientPurchaseFail(NoProductId);
  if (offer == StoreController::Offer::NotNow) return NotifyClientPurchaseFail(NotAvailableToPurchase);
  controller->InitiatePurchase(row->paycode());
}

void IAPManager::ProcessPurchase(const std::string& product) {
  controller->ConfirmPendingPurchase(product);
  ProxyUser::Instance()->NotifyPurchaseFinish();
}

void IAPManager::OnPurchaseFailed(const std::string& product, PurchaseFailureReason reason) {
  Console::Warning("The purchase of " + product + " has failed: " + std::to_string(static_cast<int32>(reason)));
  // The other reasons are shifted by 100 to get their code: PaymentDeclined is 5 and finds its key
  // at 105, while Unknown gives 107, which has no key and falls back to uiIAPUnknown.
  if (reason == PurchaseFailureReason::UserCancelled)
    ProxyUser::Instance()->NotifyPurchaseCancel();
  else
    NotifyClientPurchaseFail(PurchasingUnavailable + static_cast<int32>(reason));
}

void IAPManager::NotifyClientPurchaseFail(int32 errorCode) {
  const std::string text = GetErrorMsg(errorCode);
  UISuspendTextMgr::PushCommonTipText(text, false);
  ProxyUser::Instance()->NotifyPurchaseFail(text);
}

std::string IAPManager::GetErrorMsg(int32 errorCode) {
  static const Map<int32, std::string> keys = {{1, "uiIAPInitFail"},
                                               {2, "uiIAPNoPrductId"},
                                               {3, "uiIAPNotAvailableToPurchase"},
                                               {100, "uiIAPPurchasingUnavailable"},
                                               {101, "uiIAPExistingPurchasePending"},
                                               {102, "uiIAPProductUnavailable"},
                                               {103, "uiIAPSignatureInvalid"},
                                               {104, "uiIAPUserCancelled"},
                                               {105, "uiIAPPaymentDeclined"},
                                               {106, "uiIAPDuplicateTransaction"}};
  return GetUIText(keys.Or(errorCode, "uiIAPUnknown"));
}
