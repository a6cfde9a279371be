#pragma once
#include <optional>
#include <string>

#include "Forward.h"
#include "lang/FieldList.h"

// An order as the platform's store takes it.
struct PayOrderInfo {
  static inline bool isInPay = false;                        // one at a time
  static constexpr const char* kWait = "TransactionsStart";  // until the platform has answered

  std::string productId;  // of the transaction
  std::string productQuantity = "1", productUnitPrice, productTotalPrice;
  std::string productName, productDescribe;
  std::string gameName, gameVersion, channelName, plf;
  std::string accountId, userId;
  std::string language = "cn", env;
  std::optional<std::string> exInfo;
  std::string hkPrice;
  std::string serverName, serverId;
  std::string roleLevel, roleVipLevel = "1";
  std::string currencyCodeISO = "USD", priceISO;
};

// What the platform's store asks for a product.
struct TransactionPriceInfo {
  std::string currencyCode;  // "SGD"
  std::string originPrice;   // "$4.99"
  std::string productId;     // of the transaction
  void Fields(FieldList& f) { f("currencyCode", currencyCode)("originPrice", originPrice)("productId", productId); }
};

// How a purchase of the sales screens has ended.
struct PayStateInfo {
  Ptr<Data::Transactions> PayItem;
  bool IsSuccess = true;
  std::string FailCode = "0", OrderId;
};
