#pragma once
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

// Kinds of offers that are paid with money.
enum class TransactionType : int32 { GodsFavor = 1, Fashion, LotteryAxe, RoleJob, Passport };

// What the sales screens offer: rows of the transactions table, at the prices of the last promotion.
class SalesManager {
 public:
  static constexpr int32 GODSFAVORITEMID = 10033, LOTTERYAXE = 1021;  // items

  static Ptr<SalesManager> Instance() { return Singleton<SalesManager>::Instance(); }
  void initSalesPromotion();  // takes the prices of the operator's promotion, if there is one
  const std::vector<Ptr<Data::Transactions>>& getTransactions() const;
  Ptr<Data::Transactions> GetTransactionsById(int32 PayId) const;
  std::vector<Ptr<Data::Transactions>> GetTransactionsSalesByType(TransactionType type) const;
  std::vector<Ptr<Data::Transactions>> GetTransactionsSalesByTypes(const std::vector<TransactionType>& types) const;

  using FashionSet = std::vector<int32>;
  static std::vector<const FashionSet*> FashionGiftSets(int32 payid);  // that this transaction sells
  static bool isAcquiredFashionGift(int32 payid);                      // the role has all of it
};
