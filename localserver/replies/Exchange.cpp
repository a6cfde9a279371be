// What is exchanged for shards and the like: soul cores, and the tabs beside them, whose new goods are the same ones,
// not yet bought.
#include <random>

#include "core/ex/Parse.h"
#include "cs/cs_shop.pb.h"
#include "data/data_normal_exchangeShop.pb.h"
#include "data/data_normal_goods.pb.h"
#include "data/data_soulcore.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

// The tabs name goods by number in goodspool_id; prices and limits stand in normal_goods.
const ServerTable<Data::NormalExchangeShop> kExchangeShops("normal_exchangeShop");
const ServerTable<Data::NormalGoods> kExchangeGoods("normal_goods");
const ServerTable<Data::Soulcore> kSoulCores("soulcore");

// ---- Tabs

std::string KeyOf(const Data::NormalExchangeShop& shop) { return "exchange/" + std::to_string(shop.tabid()); }
// Reads the count under the same key and span that RefreshShop hands to Sell. If the two differed,
// refreshes would neither raise the price nor begin a new round.
int32 Refreshed(Role& role, const Data::NormalExchangeShop& shop) {  // by hand
  return static_cast<int32>(Bought(role, KeyOf(shop), Number(SpanOf(shop.shoprefresh_type()))));
}
// A number that changes with each period and each refresh: period 500 after 2 refreshes gives
// 50002. Purchases are noted under it, so a new round starts from nothing bought without deleting
// anything. More than 99 refreshes in a period would run into the numbers of the next.
int32 RoundOf(Role& role, const Data::NormalExchangeShop& shop) {
  return Number(SpanOf(shop.shoprefresh_type())) * 100 + Refreshed(role, shop);
}
// Good 45 of tab 3 gets exchange/3/45. The tab is part of the key, so the same good in two tabs is
// counted apart.
std::string KeyOf(const Data::NormalExchangeShop& shop, int32 good) { return KeyOf(shop) + "/" + std::to_string(good); }

// Builds what the client sees of a tab, with the purchases of the current round. RefreshShop also
// uses it to see whether anything has been bought.
normalShopTabs TabOf(Role& role, const Data::NormalExchangeShop& shop) {
  normalShopTabs tab;
  tab.set_tabid(shop.tabid());
  tab.set_nextrefreshtime(static_cast<int32>(EndOf(SpanOf(shop.shoprefresh_type()))));
  tab.set_refreshcount(Refreshed(role, shop));
  for (auto& id : Split(shop.goodspool_id(), ',')) {
    auto& good = *tab.add_goods_list();
    good.set_id(Ex::ParseInt(id));
    good.set_exchangetime(static_cast<int32>(Bought(role, KeyOf(shop, good.id()), RoundOf(role, shop))));
    good.set_nextrefreshtime(tab.nextrefreshtime());
  }
  return tab;
}

// ---- Soul cores

constexpr int32 kCoreRefreshes = 3, kCoreRefreshPrice = 20, kCoresOffered = 4;

// Counted under the key and the day that RefreshSoulCores sells with, so the count is 0 again the
// next day.
int32 CoreRefreshes(Role& role) { return static_cast<int32>(Bought(role, "cores", Today())); }
std::string CoreKey(const Data::Soulcore& core) { return "core/" + std::to_string(core.id()); }
// Each day and each refresh begin a new round, in which other cores are offered. The role buys from the round that its
// client has been told of last, or it would get something else than it sees.
constexpr const char* kCoresOfferedIn = "cores/offered";
// Day 20000 after one refresh gives 2000001.
int32 CoreRound(Role& role) { return Today() * 100 + CoreRefreshes(role); }
// Nothing of an offer is stored but its round: the same seed shuffles the same rows in the same
// way, so listing and buying agree. Different places give different cores. A change to the
// soulcore table changes what a known round offers, and at() throws if there are fewer cores than
// index asks for.
const Data::Soulcore& CoreAt(int32 round, int32 index) {
  std::vector<const Data::Soulcore*> cores;
  for (auto& row : kSoulCores.Rows()) cores.push_back(&row);
  std::ranges::shuffle(cores, std::mt19937(static_cast<uint32>(round)));
  return *cores.at(static_cast<size_t>(index));
}
// What a soul core costs in shards, which ten draws at once leave.
Goods PriceOf(const Data::Soulcore& core) {
  constexpr Goods kPrices[] = {
      {kLowPiece, 1}, {kLowPiece, 1}, {kLowPiece, 3}, {kHighPiece, 5}, {kHighPiece, 20}};  // by quality
  // Quality 4 with is_cherish adds up to 5 and costs 20 of kHighPiece; quality 5 with it would be
  // 6 and is held at 5.
  return kPrices[std::clamp(core.quality() + core.is_cherish(), 1, 5) - 1];
}

int32 ListExchangeShops(Session& session, ExchangeShopRes& reply) {
  Role& role = *session.Role();
  auto& cores = *reply.mutable_soulcore_exchange_shop();
  cores.set_refresh(kCoreRefreshes);
  cores.set_currentrefresh(CoreRefreshes(role));
  cores.set_nextrefreshtime(static_cast<int32>(EndOf(Span::Day)));
  const int32 round = CoreRound(role);
  // From here on BuySoulCore sells from this round, until the list is asked for again.
  Note(role, kCoresOfferedIn, round);
  for (int32 i = 0; i < kCoresOffered; i++) {
    const Data::Soulcore& core = CoreAt(round, i);
    auto& good = *cores.add_goods_list();
    good.set_index(i);
    good.set_id(core.id());
    good.set_price(PriceOf(core).count);
    good.set_cost_item_id(PriceOf(core).id);
    good.set_exchangetime(static_cast<int32>(Bought(role, CoreKey(core), round)));
  }
  for (auto& shop : kExchangeShops.Rows()) *reply.add_tabs() = TabOf(role, shop);
  return 0;
}
// Uses the round noted at the last listing, not the current one, so after midnight the client
// still gets the core that it sees. A round of 0 means that nothing has been listed yet. Each core
// can be bought once in a round.
int32 BuySoulCore(Session& session, const BuyExchangeGoodReq& request, Kyv2_BuyResultRes& reply) {
  Role& role = *session.Role();
  const int32 index = request.index_id(), round = static_cast<int32>(Bought(role, kCoresOfferedIn));
  if (index < 0 || index >= kCoresOffered || round == 0) return EC_InvalidParameter;
  const Data::Soulcore& core = CoreAt(round, index);
  if (Bought(role, CoreKey(core), round) > 0) return EC_RoleReachDailyGainTimesLimit;
  const std::vector<Goods> goods = {{core.id(), 1}};
  // Room is checked before the price is taken, so a full bag costs nothing.
  if (!HasRoomFor(role, goods)) return EC_ItemBagFull;
  if (!Pay(session, {PriceOf(core)})) return EC_ItemOverlapCountNoEnough;
  Note(role, CoreKey(core), 1, round);
  Tell(Grant(session, goods), reply.mutable_buyinfo());
  return 0;
}
// Sells no goods: what the 20 diamonds buy is a count under cores, which changes CoreRound. At
// most 3 a day. The new cores can be bought after the next listing has noted their round.
int32 RefreshSoulCores(Session& session, const RefreshExchangeShop&) {
  return Sell(session, {"cores", {kDiamonds, kCoreRefreshPrice}, {}, kCoreRefreshes, Span::Day});
}

// ---- Goods of the tabs

const Data::NormalExchangeShop* FindShop(int32 tab) {
  auto shop = std::ranges::find(kExchangeShops.Rows(), tab, &Data::NormalExchangeShop::tabid);
  return shop == kExchangeShops.Rows().end() ? nullptr : &*shop;
}
// Checks the good, the limit and the room before paying, then notes the purchase and grants. The
// limit holds for one round of the tab, so a refresh opens it again.
int32 BuyExchangeGood(Session& session, const ExchangeNormalGoodReq& request, Kyv2_BuyResultRes& reply) {
  Role& role = *session.Role();
  auto* shop = FindShop(request.tabid());
  auto good = std::ranges::find(kExchangeGoods.Rows(), request.id(), &Data::NormalGoods::good_id);
  // The upper limit on num also bounds the loop over prices below.
  if (!shop || good == kExchangeGoods.Rows().end() || request.num() < 1 || request.num() > 9999)
    return EC_InvalidParameter;
  const auto offered = Split(shop->goodspool_id(), ',');
  // The good may exist and yet belong to another tab. Numbers are compared as text here.
  if (!Has(offered, std::to_string(request.id()))) return EC_InvalidParameter;
  const int64 bought = Bought(role, KeyOf(*shop, request.id()), RoundOf(role, *shop));
  // A limit_num of 0 means no limit.
  if (good->limit_num() > 0 && bought + request.num() > good->limit_num()) return EC_RoleReachDailyGainTimesLimit;
  int64 price = 0;
  for (int32 i = 0; i < request.num(); i++) {
    // Each piece costs more than the one before, counting those already bought. With a price of
    // 10, a step of 5, a greatest price of 20 and 1 bought, three more cost 15 + 20 + 20 = 55. A
    // max_price of 0 leaves the price open.
    const int64 next = good->price() + (bought + i) * good->up_step();
    price += good->max_price() > 0 ? std::min<int64>(next, good->max_price()) : next;
  }
  const auto goods = Times(ReadGoods(good->items()), request.num());
  if (!HasRoomFor(role, goods)) return EC_ItemBagFull;
  // The sum is kept in 64 bits and tested first, so the cast can't cut it off.
  if (price > INT32_MAX || !Pay(session, {{good->currency_type(), static_cast<int32>(price)}}))
    return EC_RoleDiamondNoEnough;
  // Stores the new total, not just what was added.
  Note(role, KeyOf(*shop, request.id()), bought + request.num(), RoundOf(role, *shop));
  Tell(Grant(session, goods), reply.mutable_buyinfo());
  return 0;
}
int32 RefreshShop(Session& session, const RefreshNormalExchangeShop& request, RefreshNormalExchangeShopRes& reply) {
  Role& role = *session.Role();
  auto* shop = FindShop(request.tabid());
  if (!shop || shop->manual_refresh() == 0) return EC_InvalidParameter;
  const auto tab = TabOf(role, *shop);
  if (std::ranges::all_of(tab.goods_list(), [](auto& good) { return good.exchangetime() == 0; }))
    return EC_InvalidOperation;  // he would pay for nothing
  // With 10 at first and 5 more each time, the third refresh costs 10 + 2 * 5 = 20, or 15 if
  // cost_limit is 15.
  int32 price = shop->cost_numb() + Refreshed(role, *shop) * shop->cost_increase();
  if (shop->cost_limit() > 0) price = std::min(price, shop->cost_limit());
  const int32 result = Sell(
      session, {KeyOf(*shop), {shop->cost_id(), price}, {}, shop->refresh_numb(), SpanOf(shop->shoprefresh_type())});
  // The tab is built anew because the sale has changed its round; its goods now show nothing
  // bought.
  if (result == 0) *reply.mutable_shopinfo() = TabOf(role, *shop);
  return result;
}

}  // namespace

std::vector<Replies> ExchangeReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Shop, CC_GetSoulcoreShopReq, ListExchangeShops},
               {CT_Shop, CC_BuySoulcoreReq, BuySoulCore},
               {CT_Shop, CC_RefreshSoulcoreShopReq, RefreshSoulCores},
               {CT_Shop, CC_BuyExchangeShopReq, BuyExchangeGood},
               {CT_Shop, CC_RefreshExchangeShopReq, RefreshShop},
           }}};
}

}  // namespace local
