/*
 * Picks the rows of the transactions table that are on offer and tells which fashions a gift
 * contains. It keeps no state: rows come from DataManager, switches and promotion prices from the
 * ServerControl record, and ownership from the store. Promotion prices are written into the
 * table's rows, so initSalesPromotion has to run before a price is read.
 */
#include "features/shop/SalesManager.h"

#include "account/ProxyUser.h"
#include "data/DataManager.h"
#include "data/data_transactions.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerControl.h"

namespace {

constexpr int32 kFirstFashionGift = 30001;  // can be switched off

const SalesManager::FashionSet kDawn = {200012, 200013, 200014, 200024};
const SalesManager::FashionSet kPumpkin = {200001, 200002, 200003, 200004};
const SalesManager::FashionSet kPumpkinIncomplete = {200001, 200003, 200004};  // without its weapon
const SalesManager::FashionSet kAbyss = {200032, 200033, 200031, 200034};
const SalesManager::FashionSet kMoltenFire = {200041, 200042, 200040, 200043};

}  // namespace

const std::vector<Ptr<Data::Transactions>>& SalesManager::getTransactions() const {
  return DataManager::Instance()->GetTransaction();
}

// Overwrites the price in the rows themselves, so whoever holds the same row sees the new one, and
// nothing here puts the old one back. Without a control record, or with a negative promotion id,
// prices stay; an id without a row is skipped.
void SalesManager::initSalesPromotion() {
  auto control = ProxyUser::Instance()->ServerControl;
  if (!control || control->SalesPromotion.Id < 0) return;
  for (auto& item : control->SalesPromotion.SalesPromotionItem)
    if (auto row = GetTransactionsById(item.SalesId)) row->set_payprice(item.PresentPrice);
}

Ptr<Data::Transactions> SalesManager::GetTransactionsById(int32 PayId) const {
  return DataManager::Instance()->GetTransactionById(PayId);
}
std::vector<Ptr<Data::Transactions>> SalesManager::GetTransactionsSalesByType(TransactionType type) const {
  return GetTransactionsSalesByTypes({type});
}
// Keeps the order of the table. Transaction 30001 is left out while its switch is 0, and also when
// there is no control record yet.
std::vector<Ptr<Data::Transactions>> SalesManager::GetTransactionsSalesByTypes(
    const std::vector<TransactionType>& types) const {
  auto& control = ProxyUser::Instance()->ServerControl;
  const bool hasGift = control && control->SwitchControl.FashionGift1 != 0;
  std::vector<Ptr<Data::Transactions>> offers;
  for (auto& row : getTransactions()) {
    const auto type = static_cast<TransactionType>(row->type());
    if (!Has(types, type)) continue;
    if (type != TransactionType::Fashion || row->id() != kFirstFashionGift || hasGift) offers.push_back(row);
  }
  return offers;
}

// The pointers lead to constants of this file, so they stay valid and nobody has to free them.
std::vector<const SalesManager::FashionSet*> SalesManager::FashionGiftSets(int32 payid) {
  switch (payid) {
    case kFirstFashionGift: return {&kPumpkin, &kAbyss};
    case 30002: return {&kAbyss};
    case 30003: return {&kDawn};
    case 30004: return {&kPumpkin};
    case 30005: return {&kPumpkinIncomplete};
    case 30006: return {&kMoltenFire};
    default: return {};
  }
}

// Transaction 30001, for example, needs the four fashions of kPumpkin and the four of kAbyss. The
// check for an empty list matters: all_of is true for no sets, so an id that sells no fashions
// would otherwise count as owned.
bool SalesManager::isAcquiredFashionGift(int32 payid) {
  auto owned = [](int32 fashion) { return Store()->isAcquiredFashionByDataId(fashion); };
  const auto sets = FashionGiftSets(payid);
  return !sets.empty() && std::ranges::all_of(sets, [&](auto* set) { return std::ranges::all_of(*set, owned); });
}
