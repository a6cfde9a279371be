/*
 * Holds what the shops show: the goods of the current mall, the tabs of the exchange shops and the
 * prices in money. Mall messages count only if they are for CurrentShopType; they change
 * ShopItemList and then update the mall screen, if it is open. Tabs of exchange shops are reached
 * through pointers into Kyv2ExchangeShopInfo, so a refresh writes into that stored reply.
 * GetPriceInfo reads the price text from transactionPriceList and turns to the transaction table
 * when that yields no currency.
 */
#include "app/AppGlobal.h"
#include "com/com_shop.pb.h"
#include "core/Logger.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/data_normal_goods.pb.h"
#include "data/data_transactions.pb.h"
#include "features/settings/GameSystemSetting.h"
#include "features/shop/MallScreen.h"
#include "features/shop/pay/PayRecords.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/send/Unsent.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

// ---- Malls

static void UpdateMall(ShopType type) {
  if (auto mall = GameUIRoots::Get<MallScreen>()) mall->UpdateMallScreen(type);
}

void NetDataMgr::HandleGetShopInfo(Shared<GetShopInfoRes> reply) {
  // The player may have moved on to another mall before the answer came; a late one must not
  // replace the goods now shown.
  if (reply->type() != CurrentShopType) return;
  ShopItemList = PartsOf(reply, reply->mutable_items());
  Sort(ShopItemList, [](auto& a, auto& b) { return a->index() < b->index(); });
  UpdateMall(reply->type());
}
void NetDataMgr::HandleGetShopItemTrap(Shared<GetShopItemChangeTrap> trap) {
  if (trap->type() != CurrentShopType) return;
  for (auto& item : ShopItemList)
    if (item->index() == trap->item().index()) item = {trap, trap->mutable_item()};
  UpdateMall(trap->type());
}
void NetDataMgr::HandleJudgeMallRefresh() {
  if (GameUIRoots::Get<MallScreen>()) CClientSendMessage::SendGetShopInfoReq(CurrentShopType);
}

// ---- Exchange shops

Shared<normalShopTabs> NetDataMgr::GetNormolExchangeTab(int32 id) {
  if (Kyv2ExchangeShopInfo)
    for (auto& tab : *Kyv2ExchangeShopInfo->mutable_tabs())
      if (tab.tabid() == id) return {Kyv2ExchangeShopInfo, &tab};
  return nullptr;
}
void NetDataMgr::RefreshTabInfo(Shared<normalShopTabs> tab) {
  // Copied into the old tab rather than exchanged, so pointers handed out earlier see the new
  // content. A tab that isn't known is passed over.
  if (auto old = GetNormolExchangeTab(tab->tabid())) *old = *tab;
}
std::vector<int32> NetDataMgr::GetNormalExhchangeShopCurrency(int32 id) {
  std::vector<int32> currencies;
  auto tab = GetNormolExchangeTab(id);
  if (!tab) return currencies;
  for (auto& good : tab->goods_list()) {
    auto row = DataManager::Instance()->GetnormalGood(good.id());
    if (!row)
      Console::Error("The exchange shop has unknown goods: " + std::to_string(good.id()));
    else if (!Has(currencies, row->currency_type()))
      currencies.push_back(row->currency_type());
  }
  return currencies;
}

// ---- Prices in money

void NetDataMgr::InitTransactionPriceList(std::vector<Shared<TransactionPriceInfo>> prices) {
  transactionPriceList = std::move(prices);
}
Shared<TransactionPriceInfo> NetDataMgr::GetTransactionPriceInfoByProductId(int32 productId) {
  auto found = std::ranges::find_if(transactionPriceList,
                                    [id = std::to_string(productId)](auto& price) { return price->productId == id; });
  return found == transactionPriceList.end() ? nullptr : *found;
}

// "HK$1,038.00" is "HK$" and 1038.
static PriceInfo ReadPrice(const std::string& text) {
  constexpr const char* digits = "0123456789";
  const size_t begin = text.find_first_of(digits);
  // Without a digit the currency stays empty, which is the sign for GetPriceInfo to use the table.
  if (begin == std::string::npos) return {};
  const size_t end = text.find_first_not_of("0123456789.,", begin);
  const auto number = Replace(text.substr(begin, end == std::string::npos ? end : end - begin), ",", "");
  return {text.substr(0, begin), ParseNumber<float>(number).value_or(0), 0};
}

PriceInfo NetDataMgr::GetPriceInfo(int32 id, float discount) {
  PriceInfo price;
  if (auto known = GetTransactionPriceInfoByProductId(id)) {
    price = ReadPrice(known->originPrice);
    // A plain "$" becomes "S$", so it can't be taken for another dollar.
    if (known->currencyCode == "SGD") price.currency = "S" + price.currency;
  }
  // Reached without a known price, and also when the text begins with its number, as then nothing
  // stands before it.
  if (price.currency.empty()) {
    const bool isEnglish = AppGlobal::GameSetting()->GetSetting("setting.words_language") != 0;
    auto row = DataManager::Instance()->GetTransactionById(id);
    price.currency = isEnglish ? "$" : "￥";
    price.price = !row ? static_cast<float>(id) : isEnglish ? row->us_price() : static_cast<float>(row->price());
  }
  // The discount is the part still to be paid: 6 at 0.6 gives a full price of 10. Zero or less
  // means none and also keeps the division away from zero.
  price.fullPrice = discount > 0 ? static_cast<float>(RoundEven(price.price / discount, 2)) : price.price;
  return price;
}
