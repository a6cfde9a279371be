#pragma once
#include <optional>
#include <string>
#include <vector>

#include "lang/Action.h"
#include "lang/NamedEnum.h"
#include "lang/Statics.h"

NAMED_ENUM(PurchaseFailure, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid,
           UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown);

// The phone's shop for real money. There is none on this machine, so it reports that it can't start; scripts and tests
// can open one. Answers come in the next frame.
class Store {
 public:
  struct Product {
    std::string id;
    bool isAvailable = true;
  };
  struct Listener {
    Action<> onInitialized;
    Action<std::string> onInitializeFailed;  // why
    Action<std::string> onPurchase;          // product; stays pending until it is confirmed
    Action<std::string, PurchaseFailure> onPurchaseFailed;
  };

  static Store& Get() { return Global<Store>(); }

  void Initialize(std::vector<std::string> products, Listener listener);
  const Product* Find(const std::string& id) const;  // null when the shop doesn't know it
  void Purchase(const std::string& id);
  void Confirm(const std::string& id);

  // The script.
  bool isOpen = false;
  std::vector<std::string> unknown, unavailable;  // products
  std::optional<PurchaseFailure> refusal;         // of every purchase from now on
  std::vector<std::string> pending, confirmed;

 private:
  std::vector<Product> products_;
  Listener listener_;
};
