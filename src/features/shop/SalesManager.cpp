#include "features/shop/SalesManager.h"

#include "account/ProxyUser.h"
#include "data/DataManager.h"
#include "data/data_transactions.pb.h"
#include "net/records/ServerControl.h"

std::vector<Ptr<Data::Transactions>> SalesManager::GetTransactionsSalesByTypes(
    const std::vector<TransactionType>& types) const {
  constexpr int32 FirstFashionGift = 30001;  // can be switched off
  auto& control = ProxyUser::Instance()->ServerControl;
  const bool hasGift = control && control->SwitchControl.FashionGift1 != 0;
  std::vector<Ptr<Data::Transactions>> offers;
  for (auto& row : DataManager::Instance()->GetTransaction()) {
    const auto type = static_cast<TransactionType>(row->type());
    if (std::ranges::find(types, type) == types.end()) continue;
    if (type != TransactionType::Fashion || row->id() != FirstFashionGift || hasGift) offers.push_back(row);
  }
  return offers;
}
