#include "net/NetDataMgr.h"

void NetDataMgr::HandleGetShopInfo(Shared<Proto::CS::GetShopInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGetShopItemTrap(Shared<Proto::CS::GetShopItemChangeTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleJudgeMallRefresh() { NOT_BUILT; }
void NetDataMgr::RefreshTabInfo(Shared<Proto::CS::normalShopTabs> tab) { NOT_BUILT; }
Shared<Proto::CS::normalShopTabs> NetDataMgr::GetNormolExchangeTab(int32 id) { NOT_BUILT; }
std::vector<int32> NetDataMgr::GetNormalExhchangeShopCurrency(int32 id) { NOT_BUILT; }
void NetDataMgr::InitTransactionPriceList(std::vector<Shared<TransactionPriceInfo>> prices) { NOT_BUILT; }
Shared<TransactionPriceInfo> NetDataMgr::GetTransactionPriceInfoByProductId(int32 productId) { NOT_BUILT; }
PriceInfo NetDataMgr::GetPriceInfo(int32 id, float discount) { NOT_BUILT; }
