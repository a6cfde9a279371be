#pragma once
#include <string>

#include "core/Singletons.h"

struct PayOrderInfo;

// The store of a platform, as far as the game needs it.
class StoreController {
 public:
  enum class Offer { Unknown, NotNow, ForSale };
  virtual ~StoreController() = default;
  virtual Offer Find(const std::string& product) = 0;
  virtual void InitiatePurchase(const std::string& product) = 0;  // IAPManager hears how it ends
  virtual void ConfirmPendingPurchase(const std::string& product) = 0;
};

enum class PurchaseFailureReason : int32 {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown
};

// Buys in the platform's store. Where there is none, each purchase ends at once with a message.
class IAPManager final : public BehaviorSingleton<IAPManager> {
 public:
  enum PayErrorCode : int32 { InitFail = 1, NoProductId, NotAvailableToPurchase, PurchasingUnavailable = 100 };

  void Awake() override { AwakeDontDestroyOnLoad(); }
  bool IsInitialized() const { return controller != nullptr; }
  void PurchaseProduct(const PayOrderInfo& order);
  static std::string GetErrorMsg(int32 errorCode);

  // ---- What the store reports
  void OnInitialized(Ptr<StoreController> store) { controller = store; }
  void ProcessPurchase(const std::string& product);
  void OnPurchaseFailed(const std::string& product, PurchaseFailureReason reason);

 private:
  static void NotifyClientPurchaseFail(int32 errorCode);
  Ptr<StoreController> controller;
};
