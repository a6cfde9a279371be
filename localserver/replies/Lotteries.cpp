/*
 * Runs the games of chance: two wheels, a ring, chests and a chess board. The wheels and the ring
 * last for a common round of days and store only which items were won; the stock that is left is
 * worked out from that each time, and LeaveLotteries pays what is still due and clears them when a
 * new round has begun. Chests don't grant their prize but note it as promised, together with its
 * price. The board belongs to the account instead of the role and is saved after each change.
 */
#include "localserver/replies/Lotteries.h"

#include "com/com_item.pb.h"
#include "com/com_lottery.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_lottery.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/data_chest_lottery.pb.h"
#include "data/data_item.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Fashions.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Leftovers.h"
#include "localserver/rules/Pieces.h"
#include "net/records/ChessLottery.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::ChestLottery> kChests("chest_lottery");

// Both wheels and the ring begin anew with each round.
constexpr int32 kRound = 10;  // days
// The division drops the rest, so rounds begin on the same days for everybody: day 47 belongs to
// the round that began on day 40.
int64 Begin() { return BeginOfDay(Today() / kRound * kRound); }
int64 End() { return Begin() + kRound * kDay; }

// A prize is known to the client by its place in the list and to the stored turns by its item. An
// item may therefore stand only once in each list, or Find would count its turns for the first
// entry.
struct Prize {
  int32 item, count, stock, quality, weight;  // stock -1: without an end
  bool isGreat = false;
};

// Draws by weight among the prizes that are left; a stock of -1 counts as left. If the weights are
// 2, 20 and 12 and the first prize is gone, the sum is 32; a roll of 25 passes the second (5
// remain) and hits the third. At least one prize must be left. The result refers into the list, so
// the list has to outlive it.
const Prize& DrawPrize(const std::vector<Prize>& prizes, const std::vector<int32>& left) {
  int32 sum = 0;
  for (size_t i = 0; i < prizes.size(); i++) sum += left[i] ? prizes[i].weight : 0;
  int32 rest = Roll(1, sum);
  for (size_t i = 0; i < prizes.size(); i++)
    if (left[i] && (rest -= prizes[i].weight) <= 0) return prizes[i];
  return prizes[0];
}
// Works by address: the prize must be the element of this very list, as DrawPrize and Find return
// it, and not a copy.
int32 IdOf(const std::vector<Prize>& prizes, const Prize& prize) {
  return static_cast<int32>(&prize - prizes.data()) + 1;
}
std::vector<int32> StockOf(const std::vector<Prize>& prizes) {
  std::vector<int32> left;
  for (auto& prize : prizes) left.push_back(prize.stock);
  return left;
}
// Absent: an update has taken it out.
const Prize* Find(const std::vector<Prize>& prizes, int32 item) {
  const auto found = std::ranges::find(prizes, item, &Prize::item);
  return found == prizes.end() ? nullptr : &*found;
}
void Take(const std::vector<Prize>& prizes, std::vector<int32>& left, int32 item) {
  auto* prize = Find(prizes, item);
  // An item that is no longer on the list takes nothing from the stock of the others.
  if (!prize) return;
  int32& stock = left[static_cast<size_t>(prize - prizes.data())];
  // Leaves -1 as it is, so endless prizes stay endless, and never goes below zero.
  if (stock > 0) stock--;
}
void List(TurntableStepInfo& step, const std::vector<Prize>& prizes, const std::vector<int32>& left) {
  for (size_t i = 0; i < prizes.size(); i++) {
    auto& entry = *step.add_lotteryitemlist();
    // The same numbering from 1 as in IdOf, by which the client finds the prize that was drawn.
    entry.set_id(static_cast<int32>(i) + 1);
    entry.set_weight(prizes[i].weight);
    entry.set_count(left[i]);
    entry.set_maxcount(prizes[i].stock);
    entry.set_quality(prizes[i].quality);
    entry.set_is_special(prizes[i].isGreat);
    auto& reward = *entry.add_reward();
    reward.set_key(prizes[i].item);
    reward.set_value(prizes[i].count);
  }
}

// ---- The turntable: the first wheel turns until its great prize is won, the second one without an end

constexpr int32 kTurntable = 500, kTenTurns = 10;
struct Wheel {
  int32 activity, token;
  std::vector<Prize> prizes;
};
// The step is 1 or 2 and isn't checked. The wheels are built once and stay, so references to their
// prizes remain valid.
const Wheel& WheelOf(int32 step) {
  // The weights of the first wheel add up to 100, so its great prize comes with 2 in 100 while
  // everything is in stock, and more often as the others run out. Its whole stock is 32 turns.
  static const Wheel wheels[] = {{501,
                                  kSilverToken,
                                  {{140010, 1, 1, 4, 2, true},
                                   {kGold, 5000, 6, 1, 20},
                                   {kLowTicket, 1, 4, 2, 12},
                                   {kSpiritIron, 10, 6, 1, 20},
                                   {kCoreParcel, 1, 3, 3, 8},
                                   {kDiamonds, 20, 4, 2, 12},
                                   {kWhetstone, 2, 5, 2, 16},
                                   {kVoidSand, 2, 3, 3, 10}}},
                                 {502,
                                  kGoldenToken,
                                  {{150010, 1, -1, 5, 2, true},
                                   {kGold, 8000, -1, 1, 30},
                                   {kLowTicket, 2, -1, 2, 15},
                                   {kSpiritIron, 20, -1, 1, 25},
                                   {kHighTicket, 1, -1, 3, 10},
                                   {kDiamonds, 30, -1, 2, 15},
                                   {kWhetstone, 4, -1, 2, 20},
                                   {kGoldenCoreParcel, 1, -1, 4, 5}}}};
  return wheels[step - 1];
}

std::vector<int32> LeftOn(const Role& role, int32 step) {
  auto& prizes = WheelOf(step).prizes;
  // Once the great prize is won the rest has been given away, so nothing is left, whatever the
  // turns say.
  if (step == 1 && role.lotteries.isFirstWheelOver) return std::vector<int32>(prizes.size());
  // The stock isn't stored: the full one is reduced by each turn of this round.
  auto left = StockOf(prizes);
  for (auto& turn : role.lotteries.turns)
    if (turn.step == step) Take(prizes, left, turn.prize);
  return left;
}
int32 TurnsOf(const Role& role, int32 step) {
  return static_cast<int32>(std::ranges::count(role.lotteries.turns, step, &Lotteries::Turn::step));
}

// The ranking of those who turn the second wheel: the role among some invented players.
template <class Message>
void Rank(const Role& role, Message& reply) {
  struct Rival {
    const char* name;
    int32 turns;
  };
  const int32 own = TurnsOf(role, 2);
  std::vector<TurntableLotteryRankInfo> places;
  for (auto& [name, turns] : {Rival{"Thessaly", 24}, {"Ragna", 15}, {"Brannoc", 9}, {"Linnet", 5}, {"Sunniva", 2}}) {
    auto& place = places.emplace_back();
    place.set_name(name);
    place.set_drawtimes(turns);
  }
  // Without a turn on the second wheel the role has no place, and its own rank stays unset in the
  // reply. LeaveLotteries relies on that.
  if (own > 0) {
    auto& place = places.emplace_back();
    place.set_roleid(role.info->id());
    place.set_name(role.info->name());
    place.set_drawtimes(own);
  }
  // The role was added last and the sort keeps the order of equals, so it stands behind a rival
  // with as many turns: with 9 turns it comes fourth.
  std::ranges::stable_sort(places, std::greater(), &TurntableLotteryRankInfo::drawtimes);
  for (size_t i = 0; i < places.size(); i++) {
    places[i].set_index(static_cast<int32>(i) + 1);
    if (places[i].roleid() == role.info->id()) *reply.mutable_myrank() = places[i];
    // With the role there can be six places, but five are shown. The sixth is still told as the
    // role's own rank.
    if (i < 5) *reply.add_ranklist() = places[i];
  }
}

// The first place brings 400, the second 200, and the third to fifth 133 each, as the division
// drops the rest.
int32 PrizeOf(int32 place) { return place > 5 ? 0 : 400 / std::min(place, 3); }  // diamonds

void Describe(const Role& role, int32 step, TurntableStepInfo& info) {
  auto& wheel = WheelOf(step);
  info.set_tokenid(wheel.token);
  info.set_drawtimes(TurnsOf(role, step));
  info.set_oneprice(1);
  info.set_tenprice(kTenTurns);
  info.set_activityid(wheel.activity);
  info.set_ruledes(step == 1 ? "wheel_silver_rules" : "wheel_golden_rules");
  List(info, wheel.prizes, LeftOn(role, step));
}

int32 TellTurntable(Session& session, ResShopTurntableLotteryInfo& reply) {
  const Role& role = *session.Role();
  Describe(role, 1, *reply.mutable_stepone());
  Describe(role, 2, *reply.mutable_steptwo());
  Rank(role, reply);
  reply.set_starttime(Begin());
  reply.set_endtime(End());
  reply.set_activityid(kTurntable);
  // Three bands: the places 1, 2 and 3 to 5. They have to agree with PrizeOf, which treats
  // everything from the third to the fifth place alike.
  for (int32 place = 1; place <= 3; place++) {
    auto& band = *reply.add_rankrewardlist();
    band.set_index(place);
    band.set_minrankindex(place);
    band.set_maxrankindex(place == 3 ? 5 : place);
    auto& reward = *band.add_reward();
    reward.set_key(kDiamonds);
    reward.set_value(PrizeOf(place));
  }
  return 0;
}

int32 TurnTable(Session& session, const ReqShopTurntableLotteryDraw& request, ResShopTurntableLotteryDraw& reply) {
  Role& role = *session.Role();
  auto& lotteries = role.lotteries;
  // Which wheel turns depends on the role's progress. The request has to name the same one, so a
  // client that still shows the first wheel after its end is refused.
  const int32 step = lotteries.isFirstWheelOver ? 2 : 1, times = request.times();
  auto& wheel = WheelOf(step);
  auto left = LeftOn(role, step);
  int32 inStock = 0;
  // An endless prize counts as ten turns, enough for the largest request. On the first wheel the
  // sum is what is really left: with 7 in stock, ten turns are refused.
  for (int32 stock : left) inStock += stock < 0 ? kTenTurns : stock;
  if (request.activityid() != wheel.activity || times < 1 || times > std::min(kTenTurns, inStock))
    return EC_InvalidParameter;
  // The payment is the last thing that can fail; after it the draws are sure to find a prize.
  if (!Pay(session, {{wheel.token, times}})) return EC_ItemOverlapCountNoEnough;

  std::vector<Goods> goods;
  bool hasGreat = false;
  for (int32 i = 0; i < times; i++) {
    auto& prize = DrawPrize(wheel.prizes, left);
    // Each draw lowers the stock for the next one in the same request, so that a prize can't be
    // won more often than it is there.
    Take(wheel.prizes, left, prize.item);
    hasGreat |= prize.isGreat;
    goods.push_back({prize.item, prize.count});
    // This entry is what lasts: LeftOn, TurnsOf and the ranking are all worked out from it.
    lotteries.turns.push_back({UnixTime(), step, prize.item});
    reply.add_idlist(IdOf(wheel.prizes, prize));
  }
  // The great prize ends the first wheel and brings all that was left on it for nothing. Three
  // remaining prizes of 5000 gold become one entry of 15000. Turns of the same request that come
  // after the great prize are still drawn from this wheel.
  if (step == 1 && hasGreat) {
    lotteries.isFirstWheelOver = true;
    reply.set_is_complete(true);
    for (size_t i = 0; i < left.size(); i++)
      if (left[i] > 0) goods.push_back({wheel.prizes[i].item, wheel.prizes[i].count * left[i]});
  }
  for (auto& [item, count] : Grant(session, goods)) {
    // The prizes of the turns were put in first, so as many entries as there were turns belong to
    // them and the others are the rest of the wheel. This needs one entry from Grant for each one
    // given, in the same order.
    if (reply.reward_size() < times) {
      auto& reward = *reply.add_reward();
      reward.set_item_id(item);
      reward.set_item_num(count);
    } else {
      auto& rest = *reply.add_left_reward();
      rest.set_key(item);
      rest.set_value(count);
    }
  }
  reply.set_activityid(wheel.activity);
  reply.set_times(times);
  reply.set_id(kTurntable);
  // Ranked only now, so that the new turns already count.
  Rank(role, reply);
  return 0;
}

int32 TellTurns(Session& session, const ReqTurntableDrawRecord& request, ResTurntableDrawRecord& reply) {
  reply.set_activity_id(request.activity_id());
  const auto& turns = session.Role()->lotteries.turns;
  for (auto& turn : std::vector(turns.rbegin(), turns.rend())) {  // the newest first
    auto& prizes = WheelOf(turn.step).prizes;
    auto* prize = Find(prizes, turn.prize);
    // Such a turn can't be shown, as its place and count are unknown, but it stays stored.
    if (!prize) continue;
    auto& entry = *reply.add_record_list();
    entry.set_draw_date(turn.time);
    entry.set_draw_id(IdOf(prizes, *prize));
    entry.set_step_id(WheelOf(turn.step).activity);
    auto& reward = *entry.add_reward();
    reward.set_key(prize->item);
    reward.set_value(prize->count);
  }
  return 0;
}

// ---- The ring

constexpr int32 kRing = 510;
const std::vector<Prize>& RingPrizes() {
  // The weights add up to 115, so the great prize comes with 3 in 115 while all are left. Gold and
  // spirit iron are endless, so there is always something to draw.
  static const std::vector<Prize> prizes = {
      {240040, 1, 1, 4, 3},      {kGold, 6000, -1, 1, 30}, {kLowTicket, 2, 5, 2, 12}, {kSpiritIron, 15, -1, 1, 30},
      {kWhetstone, 3, 5, 3, 12}, {kVoidSand, 2, 5, 3, 10}, {kHighTicket, 1, 3, 4, 6}, {kDiamonds, 30, 6, 2, 12},
  };
  return prizes;
}
struct RingReward {
  int32 turns, item, count;
};
// Claimed rewards are stored by their place here, from 1, so another order would change which ones
// count as claimed.
constexpr RingReward kRingRewards[] = {{2, kGold, 10000}, {5, kLowTicket, 3}, {10, kHighTicket, 3}};

std::vector<int32> LeftOnRing(const Role& role) {
  auto left = StockOf(RingPrizes());
  // As with the wheels, the stock follows from the items won in this round.
  for (int32 item : role.lotteries.ring) Take(RingPrizes(), left, item);
  return left;
}

int32 TellRing(Session& session, ResDiceLotteryInfo& reply) {
  const Role& role = *session.Role();
  auto& info = *reply.mutable_dicelotteryinfo();
  info.set_tokenid(kRingToken);
  info.set_drawtimes(static_cast<int32>(role.lotteries.ring.size()));
  info.set_oneprice(1);
  info.set_activityid(kRing);
  info.set_ruledes("ring_rules");
  List(info, RingPrizes(), LeftOnRing(role));
  for (int32 index = 1; auto& [turns, item, count] : kRingRewards) {
    auto& entry = *info.add_progressrewardlist();
    entry.set_index(index);
    entry.set_requirecount(turns);
    entry.set_isreceive(Has(role.lotteries.ringRewards, index));
    auto& reward = *entry.add_reward();
    reward.set_key(item);
    reward.set_value(count);
    index++;
  }
  reply.set_starttime(std::to_string(Begin()));
  reply.set_endtime(std::to_string(End()));
  return 0;
}

int32 TurnRing(Session& session, const ReqShopDiceLotteryDraw& request, ResShopDiceLotteryDraw& reply) {
  Role& role = *session.Role();
  if (request.activityid() != kRing) return EC_InvalidParameter;
  // Paying before the draw is possible because the ring never runs empty.
  if (!Pay(session, {{kRingToken, 1}})) return EC_ItemOverlapCountNoEnough;
  auto& prize = DrawPrize(RingPrizes(), LeftOnRing(role));
  role.lotteries.ring.push_back(prize.item);
  // One thing is given, so the first entry is the whole result. It is copied, because the list
  // that Grant returns is gone after this statement.
  const Goods got = Grant(session, {{prize.item, prize.count}})[0];
  reply.set_activityid(kRing);
  reply.set_lotteryid(IdOf(RingPrizes(), prize));
  reply.mutable_reward()->set_item_id(got.id);
  reply.mutable_reward()->set_item_num(got.count);
  return 0;
}

int32 RewardTurns(Session& session, const ReqShopDLProgressRewardGet& request, ResShopDLProgressRewardGet& reply) {
  auto& lotteries = session.Role()->lotteries;
  const int32 index = request.index();
  // Checked before the index is used for the table below, which counts from 0.
  if (request.activityid() != kRing || index < 1 || index > static_cast<int32>(std::size(kRingRewards)))
    return EC_InvalidParameter;
  auto& [turns, item, count] = kRingRewards[index - 1];
  const bool isClaimed = Has(lotteries.ringRewards, index);
  // The number of turns is a threshold and isn't used up: with 5 turns both the first and the
  // second reward can be claimed, each once.
  if (isClaimed || static_cast<int32>(lotteries.ring.size()) < turns) return EC_InvalidParameter;
  lotteries.ringRewards.push_back(index);
  Grant(session, {{item, count}});
  reply.set_activityid(kRing);
  reply.set_index(index);
  auto& reward = *reply.add_reward();
  reward.set_key(item);
  reward.set_value(count);
  return 0;
}

// ---- Chests: the client fetches the prize and pays for it

// From these chests, or because its clothes hang in the wardrobe: he shall win none of them again.
bool HasPrize(Session& session, const Data::ChestLottery& prize) {
  static const ServerTable<Data::Item> items("item");
  // Clothes are compared by the effect value of their item, which is how the wardrobe knows them.
  auto isWorn = [&](const Goods& one) {
    auto* item = items.Find(one.id);
    return item && item->type() == Proto::Com::IT_Fashion && HasFashion(session, item->effect_value());
  };
  // A single match is enough: this prize was drawn before, or one of its items is a piece of
  // clothing that the role has. The index is compared together with the group.
  return std::ranges::any_of(
             session.Role()->lotteries.chests,
             [&](auto& won) { return won.index == prize.index() && won.group == prize.lotterygroup(); }) ||
         std::ranges::any_of(ReadGoods(prize.lotteryitems(), ';', ':'), isWorn);
}

int32 OpenOne(Session& session, const ChestLotteryReq& request, ChestLotteryRes& reply) {
  Role& role = *session.Role();
  // Counts entries and not amounts, which fits because each opened chest promises exactly one
  // stone. With 3 stones and 3 chests still unpaid a further one is refused; with 2 unpaid it
  // opens.
  const auto owed = std::ranges::count(role.promised, kWishingStone, &Goods::id);  // for chests that are open already
  if (CountOf(role, kWishingStone) <= owed) return EC_ItemOverlapCountNoEnough;
  std::vector<const Data::ChestLottery*> left;
  int32 sum = 0;
  for (auto& row : kChests.Rows()) {
    // A prize that the role has stays in the draw only if its row allows repeats.
    if (row.lotterygroup() != request.lotterygroup() || (HasPrize(session, row) && !row.allowrepeat())) continue;
    left.push_back(&row);
    sum += row.weight();
  }
  if (left.empty()) return EC_InvalidParameter;
  // Keeps the range of the roll valid when all weights are zero. No row brings the rest to zero
  // then, and the last one is taken.
  int32 rest = Roll(1, std::max(sum, 1));
  auto drawn = std::ranges::find_if(left, [&](auto* row) { return (rest -= row->weight()) <= 0; });
  const auto& prize = drawn == left.end() ? *left.back() : **drawn;
  // Recorded at once, so that the next chest leaves this prize out even before the client has
  // fetched it.
  role.lotteries.chests.push_back({prize.index(), prize.lotterygroup()});
  // The price is promised as a negative count. Nothing is taken or given here, and the check above
  // has to reckon with it until it is settled.
  Promise(role, {{kWishingStone, -1}});
  Promise(role, ReadGoods(prize.lotteryitems(), ';', ':'));
  reply.set_index(prize.index());
  reply.set_lottery_group(prize.lotterygroup());
  return 0;
}

// ---- The chess board

int32 TellBoard(Session& session, ResChessLotteryInfo& reply) {
  auto& board = session.house.boards.Of(session.account);
  reply.isFinish = board.isOver;
  reply.currentIndex = board.cell;
  reply.poolList = board.pool;
  reply.lockList = board.locked;
  // The rewards are numbered from 1 by the length of the list so far, matching the cells that
  // Throw reports.
  for (auto& [item, count] : Boards::Rewards())
    reply.rewardList.push_back({static_cast<int32>(reply.rewardList.size()) + 1, item, count});
  for (int32 id = 1; id <= Boards::kPlaces; id++) reply.defaultLockList.push_back(id);
  reply.title = "ChessLottery_Title";
  return 0;
}

int32 Throw(Session& session, ResChessLottery& reply) {
  auto& board = session.house.boards.Of(session.account);
  if (board.isOver) return EC_InvalidParameter;
  const auto cells = static_cast<int32>(Boards::Rewards().size());
  reply.dicePoint = Roll(1, cells);
  // Goes round the board, with cells counted from 1. On 12 cells, a throw of 5 from cell 10 gives
  // 14 % 12 + 1 = 3. From cell 0, before the first throw, a 4 leads to cell 4.
  reply.id = (board.cell + reply.dicePoint - 1) % cells + 1;
  board.cell = reply.id;
  // The pool holds only the latest throw, so one that wasn't locked is lost with the next.
  board.pool = {reply.id};
  session.house.boards.Save();
  return 0;
}

int32 Lock(Session& session, ResChessLotteryLockReward& reply) {
  auto& board = session.house.boards.Of(session.account);
  // Needs a throw that hasn't been locked yet and a free place.
  if (board.isOver || board.pool.empty() || board.locked.size() >= Boards::kPlaces) return EC_InvalidParameter;
  board.locked.push_back(board.pool[0]);
  // Emptied so that the same throw can't be locked twice.
  board.pool.clear();
  reply.lockList = board.locked;
  session.house.boards.Save();
  return 0;
}

int32 Clear(Session& session, ResChessLotteryClear& reply) {
  auto& board = session.house.boards.Of(session.account);
  if (board.isOver) return EC_InvalidParameter;
  // Only the locked rewards go; the cell and the latest throw stay.
  board.locked.clear();
  session.house.boards.Save();
  return 0;
}

int32 Finish(Session& session) {
  // From now on Throw, Lock and Clear refuse. A second call changes nothing.
  session.house.boards.Of(session.account).isOver = true;
  session.house.boards.Save();
  return 0;
}

}  // namespace

// Brings entries in the old form, which held places, into the present one, which holds items. The
// old lists are emptied while they are read, so a second call adds nothing.
void SettleLotteries(Role& role) {
  auto& lotteries = role.lotteries;
  auto itemOf = [](const std::vector<Prize>& prizes, int32 place) {  // the last to use the old names wrote items, too
    // A number within the list is a place: 3 becomes the item of the third prize. A larger one,
    // such as 140010, is an item already and stays.
    return place >= 1 && place <= std::ssize(prizes) ? prizes[static_cast<size_t>(place - 1)].item : place;
  };
  for (auto& turn : std::exchange(lotteries.oldTurns, {}))
    lotteries.turns.push_back({turn.time, turn.step, itemOf(WheelOf(turn.step).prizes, turn.prize)});
  for (int32 place : std::exchange(lotteries.oldRing, {})) lotteries.ring.push_back(itemOf(RingPrizes(), place));
}

// Closes the round in which the role last played, if another has begun since. What is still due is
// worked out from the turns, so clearing them comes last. The chests aren't touched, as their
// prizes count beyond the round.
void LeaveLotteries(Role& role, Leftovers& left) {
  auto& lotteries = role.lotteries;
  // Compares rounds and not days: days 41 and 48 both give 4, while 38 and 41 give 3 and 4.
  if (left.lastDay / kRound == Today() / kRound) return;
  // Old entries have to be converted first, or their turns would be missing from the counts below.
  SettleLotteries(role);
  for (int32 index = 1; auto& [turns, item, count] : kRingRewards) {
    const bool isClaimed = Has(lotteries.ringRewards, index++);
    // Rewards of the ring that were earned but not claimed go to the leftovers, so they aren't
    // lost with the round.
    if (!isClaimed && static_cast<int32>(lotteries.ring.size()) >= turns) left.Add({{item, count}});
  }
  ResShopTurntableLotteryInfo places;
  Rank(role, places);
  // A role without a turn on the second wheel has no rank, and one in sixth place has no prize.
  // Neither gets a letter.
  if (const int32 prize = places.has_myrank() ? PrizeOf(places.myrank().index()) : 0)
    Mail(role, "EventTurntableLottery", "mail_season", std::vector<Goods>{{kDiamonds, prize}});
  lotteries.turns.clear();
  lotteries.isFirstWheelOver = false;
  lotteries.ring.clear();
  lotteries.ringRewards.clear();
}

void TellChests(Session& session) {
  LotteryHistoryTrap trap;
  for (auto& prize : kChests.Rows()) {
    // Prizes whose clothes the role already has are reported as won too, just as OpenOne treats
    // them.
    if (!HasPrize(session, prize)) continue;
    auto& record = *trap.add_lottery_history_infos();
    record.set_index(prize.index());
    record.set_lottery_group(prize.lotterygroup());
  }
  session.Send(CT_LotteryHistory, CC_LotteryHistoryTrap, trap);
}

std::vector<Replies> LotteryReplies() {
  // The board has a door and a stage of its own, so its replies go by the session's account and
  // use no role.
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Shop, CC_ShopTurntableLotteryInfoReq, TellTurntable},
               {CT_Shop, CC_ShopTurntableLotteryDrawReq, TurnTable},
               {CT_Shop, CC_TurntableDrawRecordListReq, TellTurns},
               {CT_Shop, CC_ShopDiceLotteryInfoReq, TellRing},
               {CT_Shop, CC_ShopDiceLotteryDrawReq, TurnRing},
               {CT_Shop, CC_ShopDLProgressRewardGetReq, RewardTurns},
               {CT_LotteryHistory, CC_ChestLotteryReq, OpenOne},
           }},
          {Door::Gateway,
           Stage::Account,
           {
               {CT_Account, CC_ChessLotteryInfoReq, TellBoard},
               {CT_Account, CC_ChessLotteryReq, Throw},
               {CT_Account, CC_ChessLotteryLockRewardReq, Lock},
               {CT_Account, CC_ChessLotteryClearReq, Clear},
               {CT_Account, CC_ChessLotteryFinishReq, Finish},
           }}};
}

}  // namespace local
