#pragma once
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

// Kinds of offers that are paid with money.
enum class TransactionType : int32 { GodsFavor = 1, Fashion, LotteryAxe, RoleJob, Passport };

class SalesManager {
 public:
  static Ptr<SalesManager> Instance() { return Singleton<SalesManager>::Instance(); }
  std::vector<Ptr<Data::Transactions>> GetTransactionsSalesByTypes(const std::vector<TransactionType>& types) const;
};
