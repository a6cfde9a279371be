#include "data/DataManager.h"

Ptr<Data::RoleVip> DataManager::GetVipInfoByVipLevel(int32 level) { NOT_BUILT; }
Ptr<Data::RoleVip> DataManager::GetCurrentVipInfo() { NOT_BUILT; }
int32 DataManager::GetVipMaxLevel() { NOT_BUILT; }
std::vector<int32> DataManager::GetVipChestByLv(int32 level) { NOT_BUILT; }
std::string DataManager::GetVIPDesByID(int32 id) { NOT_BUILT; }
int32 DataManager::GetVIPDesNewFlagByID(int32 id) { NOT_BUILT; }
Ptr<Data::FirstCharge> DataManager::GetFirstChargeData(int32 jobId) { NOT_BUILT; }
Ptr<Data::FirstPay> DataManager::GetFirstPayReward(int32 id) { NOT_BUILT; }
Ptr<Data::Transactions> DataManager::GetTransactionById(int32 id) { NOT_BUILT; }
const Rows<Data::Transactions>& DataManager::GetTransaction() { NOT_BUILT; }
Ptr<Data::GoodsDisplay> DataManager::GetGoodsDisplayById(int32 id) { NOT_BUILT; }
Rows<Data::GoodsDisplay> DataManager::GetGoodsDisplayByType(int32 type) { NOT_BUILT; }
Ptr<Data::AxeGoods> DataManager::GetAxeGoodsById(int32 id) { NOT_BUILT; }
const Rows<Data::AxeGoods>& DataManager::GetAxeGoods() { NOT_BUILT; }
Ptr<Data::ItemExchange> DataManager::GetExchangeItemById(int32 id) { NOT_BUILT; }
Ptr<Data::NormalExchangeShop> DataManager::GetExchangeShopInfo(int32 tabId) { NOT_BUILT; }
Ptr<Data::NormalGoods> DataManager::GetnormalGood(int32 id) { NOT_BUILT; }
Ptr<Data::PushGift> DataManager::GetPushGiftById(int32 id) { NOT_BUILT; }
Ptr<Data::NpcStore> DataManager::GetNPCStoreGoods(int32 goodsId) { NOT_BUILT; }
Rows<Data::NpcStore> DataManager::GetNPCStoreGoodsByChapter(Proto::Com::NPCStoreType type, int32 chapter) { NOT_BUILT; }
Ptr<Proto::CS::Shop_goods> DataManager::GetGoods(int32 goodsId) { NOT_BUILT; }
Ptr<Proto::CS::Daily_rewards_shop> DataManager::GetRewards(int32 giftsId) { NOT_BUILT; }
Ptr<Proto::CS::Fund_Info> DataManager::GetFundInfoByFundId(int32 fundId) { NOT_BUILT; }
Rows<Proto::CS::Fund_Quest> DataManager::GetFundQuestListByFundId(int32 fundId) { NOT_BUILT; }
Ptr<Proto::CS::Moon_card> DataManager::GetMoonCardDataById(int32 id) { NOT_BUILT; }
Ptr<Proto::CS::Instance_Chapter_Package> DataManager::GetInstanceChapterPackageById(int32 id) { NOT_BUILT; }
const Rows<Proto::CS::Instance_Chapter_Package>& DataManager::GetInstanceChapterPackage() { NOT_BUILT; }
Ptr<Proto::CS::HunYuShop> DataManager::GetHunYuShop(int32 id) { NOT_BUILT; }
const Rows<Proto::CS::HunYuShop>& DataManager::GetAllHunYuShop() { NOT_BUILT; }
Ptr<Proto::CS::HunYuShop> DataManager::GetNeedPriceId(int32 needed) { NOT_BUILT; }
void DataManager::SetEverHunYuRankReward() { NOT_BUILT; }
Rows<Data::Shop> DataManager::GetShopInfo(int32 shopId) { NOT_BUILT; }
Rows<Data::Optional> DataManager::GetGiftByID(int32 giftId) { NOT_BUILT; }
Rows<Data::Diamond> DataManager::GetDiamondById(int32 id) { NOT_BUILT; }
const Rows<Data::GuildShop>& DataManager::GetGuildShopData() { NOT_BUILT; }
int32 DataManager::GetDiamondPricebyPidAndBuyCount(int32 priceId, int32 buyCount) { NOT_BUILT; }
