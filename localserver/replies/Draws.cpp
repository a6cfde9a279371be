/*
 * Answers requests to draw soul cores from pools, to see past draws, to open the chest that many
 * draws earn, and to exchange items by rate. A draw is paid first; then DrawOne rolls a quality
 * and a core for each ticket and moves the pool's two counters, which RollQuality reads where a
 * pool features a core. Counters, history and the count towards the chest live in role.draws.
 * Pools holds prices and weights, and the week decides which featured pool is listed.
 */
#include "localserver/replies/Draws.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/data_Item_Exchange.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/draws/DrawLimits.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::Soulcore> kSoulCores("soulcore");
const ServerTable<Data::ItemExchange> kRates("Item_Exchange");

// ---- Pools

constexpr int32 kGood = 4, kKept = 210;
constexpr int32 kNeededForReward = 30;

struct PoolRow {
  int32 id, type, ticket, featured, yoke;
  const char* name;
  std::map<int32, int32> weights;  // by quality
};
// Weights of a pool add up to 1000, so 15 is 1.5 percent of ordinary rolls while each listed
// quality has cores. The two featured pools need one odd and one even id, as IsAway tells them
// apart by that.
const std::vector<PoolRow>& Pools() {
  static const std::vector<PoolRow> pools = {
      {1, 1, kLowTicket, 0, 0, "DrawPool_Grey", {{1, 500}, {2, 400}, {3, 89}, {4, 11}}},
      {2, 2, kHighTicket, 0, 1, "DrawPool_Ember", {{3, 780}, {4, 205}, {5, 15}}},
      {3, 3, kHighTicket, 150010, 1, "DrawPool_Storm", {{3, 780}, {4, 205}, {5, 15}}},
      {4, 4, kHighTicket, 350010, 1, "DrawPool_Springs", {{3, 780}, {4, 205}, {5, 15}}},
  };
  return pools;
}

// All soul cores of a quality that a draw can bring: fighters, without the cherished ones.
std::vector<int32> CoresOf(int32 quality) {
  std::vector<int32> cores;
  for (auto& row : kSoulCores.Rows())
    if (row.quality() == quality && row.type() <= 4 && !row.is_cherish()) cores.push_back(row.id());
  return cores;
}

Draws::Pool& BookOf(Role& role, int32 pool) {
  auto& books = role.draws.pools;
  auto book = std::ranges::find(books, pool, &Draws::Pool::id);
  return book == books.end() ? books.emplace_back(Draws::Pool{pool}) : *book;
}

// Pools that promise a certain core take turns, a week each.
constexpr int32 kPoolDays = 7;
// Integer division finds the running week: day 20000 is in week 20000 / 7 = 2857, so its pools end
// when day 2858 * 7 = 20006 begins.
int32 EndOfPools() { return static_cast<int32>(BeginOfDay((Today() / kPoolDays + 1) * kPoolDays)); }
// Week 2857 is odd, so pool 3 is there and pool 4 away; a week later they change places. Pools
// that feature no core don't go away.
bool IsAway(const PoolRow& pool) { return pool.featured && pool.id % 2 != Today() / kPoolDays % 2; }

int32 List(Session& session, ResDrawCardPoolList& reply) {
  Role& role = *session.Role();
  for (auto& row : Pools()) {
    if (IsAway(row)) continue;
    auto& pool = *reply.add_cardpoollist();
    auto& book = BookOf(role, row.id);
    pool.set_cardpoolid(row.id);
    pool.set_activityid(row.id);
    pool.set_starttime(EndOfPools() - kPoolDays * kDay);
    pool.set_endtime(EndOfPools());
    pool.set_drawtime(book.sinceBest);
    pool.set_drawtime2(book.sinceGood);
    pool.set_upid(row.featured);
    pool.set_costitemid(row.ticket);
    pool.set_costitemnum(1);
    pool.set_poolnmae(row.name);
    pool.set_pooltype(row.type);
    pool.set_yoke_id(row.yoke);
    for (auto& [quality, weight] : row.weights) {
      const auto cores = CoresOf(quality);
      if (cores.empty()) continue;
      auto& entry = *pool.add_card_weight_info();
      entry.set_key(quality);
      auto& group = *entry.mutable_value();
      group.set_group_quality(quality);
      group.set_group_weight(weight);
      for (int32 core : cores) {
        auto& card = *group.add_card_weight();
        card.set_key(core);
        card.set_value(1);
        pool.add_rewardids(core);
        if (quality == kGood || (quality > kGood && (core == row.featured || !row.featured)))
          pool.add_soulcore_ids(core);
      }
    }
  }
  auto& total = *reply.mutable_totalreward();
  total.set_needdrawcount(kNeededForReward);
  total.set_totaldrawcount(role.draws.counted);
  return 0;
}

// ---- Draws

int32 RollQuality(const PoolRow& pool, const Draws::Pool& book) {
  // The + 1 counts the coming draw: with sinceBest at kBestWithin - 1, this one brings quality 5
  // without a roll. It is asked before the good one, so the better promise wins when both fall
  // due.
  if (pool.featured && book.sinceBest + 1 >= kBestWithin) return 5;
  if (pool.featured && book.sinceGood + 1 >= kGoodWithin) return kGood;
  int32 sum = 0;
  for (auto& [quality, weight] : pool.weights) sum += CoresOf(quality).empty() ? 0 : weight;
  // The loop takes weights off the roll until nothing is left. With 780, 205 and 15, a roll of 780
  // ends at quality 3, 781 at 4 and 986 at 5. Qualities without cores are left out of the sum and
  // the loop alike, so the two must agree.
  int32 left = Roll(1, sum);
  for (auto& [quality, weight] : pool.weights)
    if (!CoresOf(quality).empty() && (left -= weight) <= 0) return quality;
  return pool.weights.begin()->first;
}

int32 DrawOne(Role& role, const PoolRow& pool) {
  auto& book = BookOf(role, pool.id);
  const int32 quality = RollQuality(pool, book);
  book.sinceBest = quality >= 5 ? 0 : book.sinceBest + 1;
  book.sinceGood = quality >= kGood ? 0 : book.sinceGood + 1;
  auto cores = CoresOf(quality);
  // With five cores of this quality, the featured one comes in half of the draws and each other
  // one in an eighth. The size check leaves a core to choose after the erase.
  if (cores.size() > 1 && Has(cores, pool.featured)) {  // half of them
    if (Roll(0, 1) == 1)
      cores = {pool.featured};
    else
      std::erase(cores, pool.featured);
  }
  const int32 core = cores[static_cast<size_t>(Roll(0, static_cast<int32>(cores.size()) - 1))];
  auto& history = role.draws.history;
  history.push_back({pool.name, UnixTime(), core});
  if (history.size() > kKept) history.erase(history.begin());
  return core;
}

int32 Draw(Session& session, const ReqDrawCard& request, ResDrawCardRewards& reply) {
  Role& role = *session.Role();
  auto pool = std::ranges::find(Pools(), request.cardpoolid(), &PoolRow::id);
  const int32 count = request.drawcount();
  // Whatever can refuse the request stands before the rolls, with payment last, so a refused draw
  // leaves the counters and the history as they were.
  if (pool == Pools().end() || count < 1 || count > kMostAtOnce) return EC_InvalidParameter;
  if (!HasRoomForCores(role, count)) return EC_ItemBagFull;
  if (!Pay(session, {{pool->ticket, count}})) return EC_ItemOverlapCountNoEnough;
  std::vector<Goods> goods;
  // One after another, since each draw moves the counters that the next one reads: a promised core
  // can fall due within a batch.
  for (int32 i = 0; i < count; i++) goods.push_back({DrawOne(role, *pool), 1});
  if (count >= 10) goods.push_back({pool->ticket == kHighTicket ? kHighPiece : kLowPiece, count / 10});
  if (pool->ticket == kHighTicket) role.draws.counted += count;
  for (auto& [id, number] : Grant(session, goods)) {
    auto& drawn = *reply.add_drawrewardslist();
    drawn.set_id(id);
    drawn.set_count(number);
  }
  reply.set_drawtime(kBestWithin - BookOf(role, pool->id).sinceBest);
  reply.set_drawtime2(BookOf(role, pool->id).sinceGood);
  return 0;
}

int32 TellHistory(Session& session, ResDrawHistory& reply) {
  for (auto& card : session.Role()->draws.history) {
    auto& entry = *reply.add_drawhistorytlist();
    entry.set_poolnmae(card.pool);
    entry.set_time(card.time);
    entry.set_cardid(card.core);
  }
  return 0;
}

// The reward for many draws comes as often as a die of twelve says.
int32 OpenChest(Session& session, ResGetTotalReward& reply) {
  int32& counted = session.Role()->draws.counted;
  if (counted < kNeededForReward) return EC_DrawTotalRewardNotEnough;
  // What is beyond 30 stays for the next chest: 47 leaves 17. A roll of 7 then asks for 140
  // diamonds and 7 low tickets.
  counted -= kNeededForReward;
  const int32 times = Roll(1, 12);
  for (auto& [id, count] : Grant(session, {{kDiamonds, 20 * times}, {kLowTicket, times}})) {
    auto& reward = *reply.add_rewards();
    reward.set_key(id);
    reward.set_value(count);
  }
  reply.set_multiple(times);
  reply.set_totaldrawcount(counted);
  return 0;
}

// ---- Exchange: what one step brings may pay for the next

int32 Exchange(Session& session, const Kyv2_ExchangeReq& request, Kyv2_BuyResultRes& reply) {
  // Net change of each item, negative if spent. Whoever buys 10 B for 100 A, then 5 C for those 10
  // B, ends with A at -100, B at 0 and C at 5: A is paid, C is granted, and B drops out.
  std::map<int32, int64> changes;
  if (request.items().empty()) return EC_InvalidParameter;
  for (auto& item : request.items()) {
    auto rate = std::ranges::find(kRates.Rows(), item.id(), &Data::ItemExchange::item_id);
    if (rate == kRates.Rows().end() || item.num() < 1 || item.num() > 1000000) return EC_InvalidParameter;
    changes[rate->cast_id()] -= int64{item.num()} * rate->price();
    // Asked between taking the price and adding the gain, so a step can spend what earlier steps
    // brought, but not its own gain or a later one.
    if (CountOf(*session.Role(), rate->cast_id()) + changes[rate->cast_id()] < 0) return EC_RoleDiamondNoEnough;
    changes[rate->item_id()] += int64{item.num()} * rate->num();
  }
  std::vector<Goods> price, gains;
  for (auto& [id, change] : changes) {
    // Goods get their count as int32, and the cast below would cut a larger one. A refusal up to
    // here has changed nothing.
    if (std::abs(change) > INT32_MAX) return EC_InvalidParameter;
    if (change != 0) (change < 0 ? price : gains).push_back({id, static_cast<int32>(std::abs(change))});
  }
  if (!Pay(session, price)) return EC_RoleDiamondNoEnough;
  for (auto& [id, count] : Grant(session, gains)) {
    auto& gain = *reply.add_buyinfo();
    gain.set_key(id);
    gain.set_value(count);
  }
  return 0;
}

}  // namespace

FeaturedCore FeaturedNow() {
  // The result is used without comparing it with the end, so each week needs a featured pool that
  // is there.
  auto pool = std::ranges::find_if(Pools(), [](auto& row) { return row.featured && !IsAway(row); });
  return {pool->featured, EndOfPools() - kPoolDays * kDay, EndOfPools()};
}

std::vector<Replies> DrawReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Draw, CC_DrawCardInfoReq, List},
               {CT_Draw, CC_DrawCardReq, Draw},
               {CT_Draw, CC_GetTotalDrawHistoryReq, TellHistory},
               {CT_Draw, CC_GetTotalRewardReq, OpenChest},
               {CT_Shop, CC_ExchangeItemReq, Exchange},
           }}};
}

}  // namespace local
