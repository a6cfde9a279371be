/*
 * Answers lookups for VIP levels, payments, shops and goods on sale. Most methods pass a key to a
 * table and return either the first matching row or all of them, so callers must be ready for null
 * or an empty list. A few do more: the VIP chest is parsed from text, and the diamond price and
 * the HunYuShop choice walk rows in file order and stop at a threshold, so their results depend on
 * how the rows are sorted. The methods on the player's VIP also need RoleVipInfo in Store().
 */
#include "com/com_npc_store.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "data/DataManager.h"
#include "data/data_Item_Exchange.pb.h"
#include "data/data_axe_goods.pb.h"
#include "data/data_diamond.pb.h"
#include "data/data_diamond_store_price.pb.h"
#include "data/data_first_charge.pb.h"
#include "data/data_first_pay.pb.h"
#include "data/data_goods_display.pb.h"
#include "data/data_normal_exchangeShop.pb.h"
#include "data/data_normal_goods.pb.h"
#include "data/data_npc_store.pb.h"
#include "data/data_optional.pb.h"
#include "data/data_push_gift.pb.h"
#include "data/data_role_vip.pb.h"
#include "data/data_role_vip_des.pb.h"
#include "data/data_shop.pb.h"
#include "data/data_transactions.pb.h"
#include "net/NetDataMgr.h"

// ---- VIP

Ptr<Data::RoleVip> DataManager::GetVipInfoByVipLevel(int32 level) {
  return _vipList.First<&Data::RoleVip::vip_level>(level);
}
Ptr<Data::RoleVip> DataManager::GetCurrentVipInfo() {
  // Null as long as the store holds no VIP data, which differs from VIP level 0.
  auto vip = Store()->RoleVipInfo;
  return vip ? GetVipInfoByVipLevel(vip->vip_level()) : nullptr;
}
int32 DataManager::GetVipMaxLevel() {
  // Starting from 0 makes an empty table give 0.
  int32 highest = 0;
  for (auto row : _vipList()) highest = std::max(highest, row->vip_level());
  return highest;
}
// Returns either nothing or exactly two numbers, item and count. It also returns nothing while the
// store has no VIP data, even if the level has a chest.
std::vector<int32> DataManager::GetVipChestByLv(int32 level) {  // "3001$2;"
  auto row = GetVipInfoByVipLevel(level);
  if (!Store()->RoleVipInfo || !row || !row->has_chest() || row->chest_item().empty()) return {};
  // The last character is cut off unseen, so the text must end with its semicolon: "3001$2;" gives
  // 3001 and 2, but "3001$12" would give 3001 and 1. The check for empty text above keeps size() -
  // 1 from wrapping round.
  const auto parts = Split(row->chest_item().substr(0, row->chest_item().size() - 1), '$');
  if (parts.size() < 2) return {};
  return {Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1])};
}

namespace {

// Shared by the two getters below, so that a missing description is logged in one place; they turn
// the null into "" or 0.
Ptr<Data::RoleVipDes> DescriptionOf(int32 id) {
  auto row = DataManager::Instance()->_vipDesList.First<&Data::RoleVipDes::id>(id);
  if (!row) Logger::Error(LoggerChannel::UI_CHANNEL, "There is no VIP description " + std::to_string(id));
  return row;
}

}  // namespace

std::string DataManager::GetVIPDesByID(int32 id) {
  auto row = DescriptionOf(id);
  return row ? row->string_id() : "";
}
int32 DataManager::GetVIPDesNewFlagByID(int32 id) {
  auto row = DescriptionOf(id);
  return row ? row->new_flag() : 0;
}

// ---- Payments

Ptr<Data::FirstCharge> DataManager::GetFirstChargeData(int32 jobId) {
  // The id of a row in this table is the job, so there is one reward row to find per job.
  return _firstChargeList.First<&Data::FirstCharge::id>(jobId);
}
Ptr<Data::FirstPay> DataManager::GetFirstPayReward(int32 id) {
  return _firstPayRewardList.First<&Data::FirstPay::id>(id);
}
Ptr<Data::Transactions> DataManager::GetTransactionById(int32 id) {
  return _transactionList.First<&Data::Transactions::id>(id);
}
// The whole table comes by reference, while the methods that filter by a key return a list of
// their own.
const Rows<Data::Transactions>& DataManager::GetTransaction() { return _transactionList(); }
Ptr<Data::GoodsDisplay> DataManager::GetGoodsDisplayById(int32 id) {
  return _goodsDisplayList.First<&Data::GoodsDisplay::id>(id);
}
Rows<Data::GoodsDisplay> DataManager::GetGoodsDisplayByType(int32 type) {
  return _goodsDisplayList.All<&Data::GoodsDisplay::type>(type);
}
Rows<Data::Diamond> DataManager::GetDiamondById(int32 id) { return _DiamondDatas.All<&Data::Diamond::id>(id); }
// Finds the price step that a purchase count has reached. With steps 1 at 50 and 5 at 80, a count
// of 3 gives 50, 7 gives 80, and 0 gives -1, as no step is reached. An unknown price id gives -1
// too.
int32 DataManager::GetDiamondPricebyPidAndBuyCount(int32 priceId, int32 buyCount) {
  int32 price = -1;
  for (auto row : _diamondStorePriceList.All<&Data::DiamondStorePrice::price_id>(priceId)) {
    // Stopping here is right only if the rows of a price id rise by buy_count; a lower step placed
    // after a higher one would be missed.
    if (row->buy_count() > buyCount) break;
    price = row->price();
  }
  return price;
}

// ---- Shops

Rows<Data::Shop> DataManager::GetShopInfo(int32 shopId) { return _normalShop.All<&Data::Shop::id>(shopId); }
Ptr<Data::NormalGoods> DataManager::GetnormalGood(int32 id) {
  return _normalGoods.First<&Data::NormalGoods::good_id>(id);
}
Ptr<Data::NormalExchangeShop> DataManager::GetExchangeShopInfo(int32 tabId) {
  return _normalExchangeShop.First<&Data::NormalExchangeShop::tabid>(tabId);
}
Ptr<Data::ItemExchange> DataManager::GetExchangeItemById(int32 id) {
  return _itemExchangeList.First<&Data::ItemExchange::item_id>(id);
}
Ptr<Data::AxeGoods> DataManager::GetAxeGoodsById(int32 id) { return _axeGoodsList.First<&Data::AxeGoods::id>(id); }
const Rows<Data::AxeGoods>& DataManager::GetAxeGoods() { return _axeGoodsList(); }
Ptr<Data::PushGift> DataManager::GetPushGiftById(int32 id) { return _pushGiftList.First<&Data::PushGift::id>(id); }
Rows<Data::Optional> DataManager::GetGiftByID(int32 giftId) {
  return _optionalList.All<&Data::Optional::giftid>(giftId);
}
Ptr<Data::NpcStore> DataManager::GetNPCStoreGoods(int32 goodsId) {
  return _npcStoreList.First<&Data::NpcStore::goods_id>(goodsId);
}
Rows<Data::NpcStore> DataManager::GetNPCStoreGoodsByChapter(Proto::Com::NPCStoreType type, int32 chapter) {
  // Both columns have to match, so goods of the same chapter in another type of store are left
  // out.
  return _npcStoreList.All<&Data::NpcStore::store_type, &Data::NpcStore::chapter_id>(type, chapter);
}
const Rows<Data::GuildShop>& DataManager::GetGuildShopData() { return _guildShopList(); }

// ---- What the server puts on sale

Ptr<Proto::CS::Shop_goods> DataManager::GetGoods(int32 goodsId) {
  // From here on the rows are Proto::CS messages rather than Data ones, but they are searched by
  // key in the same way.
  return _shopGoodsList.First<&Proto::CS::Shop_goods::good_id>(goodsId);
}
Ptr<Proto::CS::Daily_rewards_shop> DataManager::GetRewards(int32 giftsId) {
  return _shopGiftsList.First<&Proto::CS::Daily_rewards_shop::id>(giftsId);
}
Ptr<Proto::CS::Fund_Info> DataManager::GetFundInfoByFundId(int32 fundId) {
  return _fundInfo.First<&Proto::CS::Fund_Info::id>(fundId);
}
Rows<Proto::CS::Fund_Quest> DataManager::GetFundQuestListByFundId(int32 fundId) {
  return _fundQuest.All<&Proto::CS::Fund_Quest::fund_id>(fundId);
}
Ptr<Proto::CS::Moon_card> DataManager::GetMoonCardDataById(int32 id) {
  return _mooncard.First<&Proto::CS::Moon_card::id>(id);
}
Ptr<Proto::CS::Instance_Chapter_Package> DataManager::GetInstanceChapterPackageById(int32 id) {
  return _chapterPackage.First<&Proto::CS::Instance_Chapter_Package::id>(id);
}
const Rows<Proto::CS::Instance_Chapter_Package>& DataManager::GetInstanceChapterPackage() { return _chapterPackage(); }
Ptr<Proto::CS::HunYuShop> DataManager::GetHunYuShop(int32 id) {
  return _hunYuShop.First<&Proto::CS::HunYuShop::id>(id);
}
const Rows<Proto::CS::HunYuShop>& DataManager::GetAllHunYuShop() { return _hunYuShop(); }
// Finds the first offer whose reward count covers the need, or else the last usable one. With
// counts 60, 300 and 980, a need of 100 gives the second and 2000 gives the third, so the result
// may cover only a part. Rows have to rise by count for the first match to be the smallest. Null
// comes back only if no row has a readable reward.
Ptr<Proto::CS::HunYuShop> DataManager::GetNeedPriceId(int32 needed) {
  Ptr<Proto::CS::HunYuShop> last;
  for (auto row : _hunYuShop()) {
    const auto reward = Split(row->reward(), ',');  // item and count
    // A reward without both parts has no count to compare, and the row must not become the
    // fallback either.
    if (reward.size() < 2) continue;
    // Set before the comparison, so that it holds the match after the break and the fallback when
    // the loop runs out.
    last = row;
    if (Ex::ParseInt(reward[1]) >= needed) break;
  }
  return last;
}
