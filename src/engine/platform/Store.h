#pragma once
#include <optional>
#include <string>
#include <vector>

#include "lang/Action.h"
#include "lang/NamedEnum.h"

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

  static void Initialize(std::vector<std::string> products, Listener listener);
  static const Product* Find(const std::string& id);  // null when the shop doesn't know it
  static void Purchase(const std::string& id);
  static void Confirm(const std::string& id);

  // The script.
  static inline bool isOpen = false;
  static inline std::vector<std::string> unknown, unavailable;  // products
  static inline std::optional<PurchaseFailure> refusal;         // of every purchase from now on
  static inline std::vector<std::string> pending, confirmed;
};
