// The trial of the brave: runs of layers with a store and doors between them, and their season.
#include "localserver/replies/Trials.h"

#include "com/com_drop_item.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/TableEnums.h"
#include "data/data_rank_stage.pb.h"
#include "data/data_warrior_trial.pb.h"
#include "data/data_warrior_trial_battlearea.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_random.pb.h"
#include "data/data_warrior_trial_rank.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "lang/Numbers.h"
#include "lang/SeededRandom.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Roles.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"
#include "localserver/rules/Rankings.h"
#include "localserver/rules/Seasons.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::WarriorTrial> kLayers("warrior_trial");
const ServerTable<Data::WarriorTrialScore> kDifficulties("warrior_trial_score");
const ServerTable<Data::WarriorTrialBattlearea> kAreas("warrior_trial_battlearea");
const ServerTable<Data::WarriorTrialRandom> kDoors("warrior_trial_random");
const ServerTable<Data::WarriorTrialShop> kStores("warrior_trial_shop");
const ServerTable<Data::WarriorTrialBuff> kBuffs("warrior_trial_buff");
const ServerTable<Data::WarriorTrialRank> kPrizes("warrior_trial_rank");
const ServerTable<Data::RankStage> kStages("rank_stage");

// No row means that there is no such layer. OpenDoors and Leave rely on this to recognise the last
// one.
const Data::WarriorTrial* FindLayer(const Role& role, int32 layer, int32 difficulty) {
  for (auto& row : kLayers.Rows())
    if (row.id() == layer && row.diffcult() == difficulty && row.difficulty_id() == role.info->difficulty_mode())
      return &row;
  return nullptr;
}
// Takes the world by itself, because a guest's reward in Leave is looked up in that of his host.
const Data::WarriorTrialScore* FindDifficulty(int32 world, int32 difficulty) {
  for (auto& row : kDifficulties.Rows())
    if (row.difficult_id() == difficulty && row.difficulty_id() == world) return &row;
  return nullptr;
}
const Data::WarriorTrialScore* FindDifficulty(const Role& role, int32 difficulty) {
  return FindDifficulty(role.info->difficulty_mode(), difficulty);
}

// A difficulty opens by a victory in the one before, or with the hero's level.
bool IsOpen(const Role& role, const Data::WarriorTrialScore& row) {
  const int32 level = row.difficulty_id() <= 1 ? role.info->level() : role.info->top_level();
  // With nothing passed, difficulty 1 is open; after a victory in 3, those up to 4 are. Otherwise
  // the level must be above that of the monsters, not just equal to it.
  return row.difficult_id() <= std::max(role.trial.passed, 0) + 1 || level > row.monster_level();
}

// A guest fights at his host's difficulty.
bool IsOpenToGuest(const Role& role, int32 difficulty) {
  auto* row = FindDifficulty(role, difficulty);
  // Enter raises trial.taken for the partner whom a host names, which opens difficulties that he
  // hasn't reached himself.
  return row && (difficulty <= role.trial.taken || IsOpen(role, *row));
}

template <class List>
void Copy(const std::vector<int32>& from, List& to) {
  to.Assign(from.begin(), from.end());
}
template <class Buffs>
void AddBuffs(const Map<int32, int32>& buffs, Buffs& to) {
  for (auto& [id, level] : buffs) {
    auto& buff = *to.Add();
    buff.set_dataid(id);
    buff.set_lv(level);
  }
}

// ---- A run

constexpr float kRisen = 0.1f;  // life of who has fallen beside a friend, when he goes on without him

// The numbers, from 2 to 8 in this order, are compared with the type column of the doors' table,
// so a new kind mustn't shift the others.
enum DoorKind { kSale = 2, kCoins, kBuff, kHealth, kMoreGoods, kInterest, kPoints };

// Draws the doors to the next layer, each of another kind, and how many bosses wait behind them. Players who fight
// together send the same seed, and see the same doors.
void OpenDoors(const Role& role, Trial::Run& run, int32 seed = 0) {
  // Without a seed one is drawn, from 1 upwards, since 0 stands for none.
  SeededRandom dice(seed ? seed : Roll(1, 1 << 30));
  constexpr int32 kMost = 3;
  run.doors.clear();
  run.bosses.clear();
  // A fresh run is at layer 0, which counts as the first.
  auto* next = FindLayer(role, std::max(run.layer, 1), run.difficulty);
  // Behind the last layer there is neither a store nor another fight: only a door that scores is of use there.
  const bool isLast = !FindLayer(role, std::max(run.layer, 1) + 1, run.difficulty);
  std::vector<const Data::WarriorTrialRandom*> left;
  for (auto& row : kDoors.Rows())
    if (row.weight() > 0 && (!isLast || row.type() == kPoints)) left.push_back(&row);
  while (!left.empty() && static_cast<int32>(run.doors.size()) < kMost) {
    // A draw by weight. Among weights of 50, 30 and 20, a value of 60 has 10 left after the first
    // row and falls to 0 or below at the second, which is chosen. That row then leaves the list,
    // so no door comes twice, and the sum is taken anew from the rest.
    int32 sum = 0;
    for (auto* row : left) sum += row->weight();
    int32 at = dice.Range(1, sum + 1);
    auto chosen = std::ranges::find_if(left, [&](auto* row) { return (at -= row->weight()) <= 0; });
    run.doors.push_back((*chosen)->id());
    left.erase(chosen);
  }
  // Adds a count for each door, so both lists go by the same index. The upper bound is lifted to
  // the lower one where the table has it smaller, and without a row for the layer there is one
  // boss.
  for (size_t i = 0; i < run.doors.size(); i++)
    run.bosses.push_back(next ? Roll(next->boss_num_min(), std::max(next->boss_num_min(), next->boss_num_max())) : 1);
}

int32 Show(Session& session, WarriorInfoRes& reply) {
  const Trial& trial = session.Role()->trial;
  const Trial::Run& run = trial.run;
  reply.set_diff(run.difficulty);
  reply.set_max_diff(trial.passed);
  // The count belongs to the day noted beside it. On another day it is shown as 0, though it is
  // reset only by TakesFullReward.
  reply.set_receivedrewardscnt(trial.day == Today() ? trial.rewards : 0);
  reply.mutable_roleinfo()->set_hp(run.hp);
  reply.mutable_roleinfo()->set_energy(run.energy);
  auto& image = *reply.mutable_imageinfo();
  image.mutable_roleinfo()->set_hp(run.imageHp);
  image.mutable_roleinfo()->set_energy(1);
  // Without a run, the answer ends with the difficulty, the rewards and the bare state of hero and
  // image.
  if (run.id.empty()) return 0;
  if (Role* other = session.house.roles.Find(run.image)) {
    *image.mutable_imageinfo() = ProfileOf(session.house, *other);
    image.set_isswitch(run.imageStyle);
  }
  reply.set_cur_level(run.layer);
  reply.set_store(run.store);
  reply.set_storecoin(run.coins);
  reply.set_hp_buy(run.hpBought);
  reply.set_energy_buy(run.energyBought);
  reply.set_revive_buy(run.revivals);
  reply.set_refreshcount(run.refreshes);
  reply.set_scorerank(run.score);
  reply.set_total_time(run.seconds);
  reply.set_discount(static_cast<float>(run.discount));
  reply.set_buffcountextra(run.moreGoods);
  Copy(run.doors, *reply.mutable_doors());
  Copy(run.bosses, *reply.mutable_bosscounts());
  AddBuffs(run.buffs, *reply.mutable_buffs());
  return 0;
}

// The first store is taken for want of a better one. A store of this difficulty replaces it, the
// last such row if there are several; an empty table gives 0.
int32 StoreOf(int32 difficulty) {
  int32 found = 0;
  for (auto& store : kStores.Rows())
    if (found == 0 || store.diffcult() == difficulty) found = store.id();
  return found;
}

// Enter builds an id from the host's own and a count, so "1042-7" leads to role 1042. He must
// still be in that very run and have named this player as partner; an id of an earlier run finds
// nobody.
Role* HostOf(Session& session, const std::string& run) {
  Role* host = session.house.roles.Find(ParseNumber<uint64>(Split(run, '-')[0]).value_or(0));
  return host && host->trial.run.id == run && host->trial.run.partner == session.roleId ? host : nullptr;
}
// Who has left draws no more of the run's loot.
void LeaveHost(Session& session, const std::string& run) {
  if (Role* host = HostOf(session, run)) host->trial.run.partner = 0;
}

// Goes on with the run in progress, or begins a new one, which costs a ticket.
int32 Enter(Session& session, const EnterWarriorReq& request, EnterWarriorRes& reply) {
  Role& role = *session.Role();
  Trial::Run& run = role.trial.run;
  // With a run in progress, the difficulty in the request isn't looked at and no ticket is taken.
  if (run.id.empty()) {
    auto* difficulty = FindDifficulty(role, request.diff());
    if (!difficulty || !IsOpen(role, *difficulty)) return EC_WarriorTrialDataInvalid;
    if (!Pay(session, ReadGoods(GlobalValue(GlobalType::TTOBEnter), '|', ';'))) return EC_ItemOverlapCountNoEnough;
    // Members that aren't named here return to their defaults, so nothing of an earlier run is
    // carried over. The counter makes the id another one each time, which HostOf needs to tell a
    // host's runs apart.
    run = {.id = std::to_string(session.roleId) + "-" + std::to_string(++role.runs),
           .difficulty = request.diff(),
           .since = UnixTime()};
    run.store = StoreOf(run.difficulty);
    OpenDoors(role, run);
  }
  // Who plays a run of his own stops helping. The loot has to be mailed and the host told before
  // helping is cleared, as both the loot and the host's id are in it.
  MailLootOfTrial(role);
  LeaveHost(session, role.trial.helping.id);
  role.trial.helping = {};
  // Marks how much loot is older than this entrance. Leave lists that part in its answer and
  // leaves out what has been picked up since.
  run.lootBefore = static_cast<int32>(run.loot.size());
  run.partner = request.clientuid();
  // Prepares the partner, whose own requests come in another session: taken and takenTo admit him
  // to this difficulty and world, and a helping.since other than 0 lets PassLayer and Leave accept
  // him as a guest. He is another role than the session's, so he is saved here.
  if (Role* partner = session.house.roles.Find(run.partner)) {
    MailLootOfTrial(*partner);
    partner->trial.taken = std::max(partner->trial.taken, run.difficulty);
    partner->trial.takenTo = role.info->difficulty_mode();
    if (!partner->trial.helping.since) partner->trial.helping.since = UnixTime();
    session.house.roles.Save(run.partner);
  }
  reply.set_level_id(run.layer);
  reply.set_store(run.store);
  reply.set_uniqid(run.id);
  Copy(run.doors, *reply.mutable_doors());
  Copy(run.bosses, *reply.mutable_bosscounts());
  return 0;
}

// Gives what the door to this layer has promised, and says which buff that was; 0: none.
int32 Reward(const Role& role, Trial::Run& run, const Data::WarriorTrialRandom& door) {
  // The ratio is a percentage: a door with 40 coins gives 60 at 150.
  const int32 ratio = FindDifficulty(role, run.difficulty)->drop_ratio();
  run.coins += door.item_drop() * ratio / 100;
  // Discount and additional goods hold until the next door, which sets them to 0 unless it is of
  // that kind itself.
  run.discount = door.type() == kSale ? door.sale() : 0;
  run.moreGoods = door.type() == kMoreGoods ? door.shop_goods_add() : 0;
  // A door of coins adds half its coins again, times the whole hundreds of the ratio: for 40 coins
  // at 150 that is 40 * 1 / 2 = 20, beside the 60 from above.
  if (door.type() == kCoins) run.coins += door.item_drop() * (ratio / 100) / 2;
  if (door.type() != kBuff) return 0;
  const auto choices = Split(door.buff_drop(), ';');
  const int32 buff = Ex::ParseInt(choices[static_cast<size_t>(Roll(0, static_cast<int32>(choices.size()) - 1))]);
  // A buff that the table doesn't have isn't noted, since SettleTrial would end a run that holds
  // one.
  if (kBuffs.Find(buff)) run.buffs[buff]++;
  return buff;
}

// What a layer scores: for the difficulty, each second left and the door that led to it.
int32 PointsOf(const Data::WarriorTrialScore& difficulty, int32 passTime, int32 forDoor) {
  // With 300 seconds allowed and 120 used, 180 are left. A base of 100 and a time ratio of 200
  // then make 100 + 360 = 460, and a door of 10 percent raises that to 506. A time outside the
  // limits counts as the nearest limit, so a negative one gains nothing.
  const int32 most = Ex::ParseInt(GlobalValue(GlobalType::TTOBLevelTime));
  const int32 left = most - std::clamp(passTime, 0, most);
  return (difficulty.score_base() + difficulty.score_time_ratio() * left / 100) * (100 + forDoor) / 100;
}
// The bound for what a client may report: no time used, and the door that scores best.
int32 MostPoints(const Role& role, int32 difficulty) {
  int32 forDoor = 0;
  for (auto& door : kDoors.Rows()) forDoor = std::max(forDoor, door.score());
  return PointsOf(*FindDifficulty(role, difficulty), 0, forDoor);
}

// A layer is done, and the player goes through a door into the next one. A client that asks again gets the same answer,
// without another reward.
int32 PassLayer(Session& session, const PassLevelReq& request, PassLevelRes& reply) {
  Role& role = *session.Role();
  const bool isGuest = request.is_pvp() && !request.is_host();
  // A guest's progress is kept apart in trial.helping, so a run of his own stays as it is while he
  // helps.
  Trial::Run& run = isGuest ? role.trial.helping : role.trial.run;
  // A guest needs the mark that his host's Enter has set and a difficulty open to him; anybody
  // else needs a run in progress.
  if (isGuest ? !run.since || !IsOpenToGuest(role, request.diff()) : run.id.empty()) return EC_WarriorTrialDataInvalid;
  if (isGuest) run.difficulty = request.diff();
  if (!FindLayer(role, request.cur_level_id(), run.difficulty)) return EC_WarriorTrialLevelOrderInvalid;
  auto* door = kDoors.Find(request.door());
  if (!door) return EC_WarriorTrialDataInvalid;
  int32 buff = 0;
  // In his own run a player can only go one layer up, from 0 or 1 to 2. A guest may come in at any
  // layer but the one already noted, as he can join midway. The same number again skips this block
  // and is answered from the run.
  if (isGuest ? request.cur_level_id() != run.layer : request.cur_level_id() == std::max(run.layer, 1) + 1) {
    // Uses the start of the layer just done, so it has to come before since is set anew below.
    WaitForEndOf(run.since);
    // A guest is told only the difference: if he had 2 additional goods and the door makes it 3,
    // he hears 1. For the others the whole number is told.
    run.goodsBefore = isGuest ? run.moreGoods : 0;
    if (isGuest) run.coins = 0, run.buffs.clear();  // who plays in another's room only hears what he gains
    buff = Reward(role, run, *door);
    // Interest comes after the door's own coins and counts them too: 100 coins at 20 percent
    // become 120.
    if (!isGuest) run.coins += run.coins * door->interest() / 100;
    run.layer = request.cur_level_id();
    const int32 most = MostPoints(role, run.difficulty);
    // The score comes from the client, so it is bounded twice: by the best possible for one layer,
    // and in sum by that times the layer. With a best of 500, no more than 1500 can stand at layer
    // 3. The layer must therefore be set before.
    run.score = std::min(run.score + std::clamp(request.rankscore(), 0, most), most * run.layer);
    run.since = UnixTime();
    run.seconds += std::max(request.pass_time(), 0);
    run.hp = request.hp() > 0 ? std::min(request.hp(), 1.0f) : kRisen;
    run.energy = std::clamp(request.energy(), 0.0f, 1.0f);
    if (run.image) run.imageHp = std::clamp(request.imageinfo().hp(), 0.0f, 1.0f);  // none: he has fallen
    // Lets DropOfBoss count from 0 in the new layer.
    run.bossDrops = 0;
    // Reads run.layer, so it must follow the change of layer. The doors stay in the run, and a
    // repeated request sees the same ones.
    OpenDoors(role, run, request.random_seed());
  } else if (request.cur_level_id() != run.layer) {
    return EC_WarriorTrialLevelOrderInvalid;
  }
  reply.set_buff(buff);
  reply.set_storecoin(run.coins);
  if (isGuest) reply.set_storecoinaddpercent(door->interest());  // he knows his coins himself
  reply.set_discount(static_cast<float>(run.discount));
  reply.set_buffcountextra(run.moreGoods - run.goodsBefore);
  reply.set_is_pvp(request.is_pvp());
  reply.set_is_host(request.is_host());
  Copy(run.doors, *reply.mutable_door());
  Copy(run.bosses, *reply.mutable_bosscounts());
  AddBuffs(run.buffs, *reply.mutable_buffs());
  return 0;
}

// The run of this id: the player's own, or what he gains in that of a host who has named him as partner.
Trial::Run* FindRun(Session& session, const std::string& id) {
  Trial& trial = session.Role()->trial;
  if (id.empty() || id == trial.run.id) return id.empty() ? nullptr : &trial.run;
  Role* host = HostOf(session, id);
  if (!host) return nullptr;
  // The first drop in another host's run starts a new record with that run's id and difficulty.
  // The time is kept, since PassLayer and Leave take a guest without it for one who isn't helping.
  if (trial.helping.id != id)
    trial.helping = {.id = id, .difficulty = host->trial.run.difficulty, .since = trial.helping.since};
  return &trial.helping;
}

// What a boss leaves for each player who has fought him. The role gets it at the end of the run.
int32 DropOfBoss(Session& session, const BOSSDropReq& request, BOSSDropRes& reply) {
  Role& role = *session.Role();
  auto* found = FindRun(session, request.uniqid());
  if (!found) return 0;
  Trial::Run& run = *found;
  auto* layer = FindLayer(role, std::max(request.orderid(), 1), run.difficulty);
  // A layer gives at most as many drops as it can have bosses; further requests get an empty
  // answer. PassLayer resets the count.
  if (!layer || run.bossDrops >= layer->boss_num_max()) return 0;
  run.bossDrops++;
  for (auto& goods : DrawDrops(layer->boss_drop(), role.info->role_job())) {
    run.loot.push_back({goods.id, goods.count});
    auto& item = *reply.add_tombreward();
    item.set_item_id(goods.id);
    item.set_data_id(goods.id);
    item.set_item_count(goods.count);
    item.set_is_equip(IsEquipment(goods.id));
  }
  return 0;
}

// ---- Its end

bool TakesFullReward(Trial& trial) {
  // The exchange notes today and hands back the day before it, so the count is cleared by the
  // first victory of a new day.
  if (std::exchange(trial.day, Today()) != Today()) trial.rewards = 0;
  const bool isLeft = trial.rewards < Ex::ParseInt(GlobalValue(GlobalType::ReceivedRewardsMax));
  // Adds 1 only while a full reward is left. With a limit of 3, the fourth victory of a day
  // returns false and leaves the count at 3.
  trial.rewards += isLeft;
  return isLeft;
}

int32 PlaceOf(Session& session);

// A run is over. A client that asks again hears the same. A guest's own run goes on after that of his host, who has to
// take him along anew before he wins again.
int32 Leave(Session& session, const LeaveReq& request, LeaveRes& reply) {
  Role& role = *session.Role();
  Trial& trial = role.trial;
  const bool isGuest = request.is_pvp() && !request.is_host();
  if (isGuest && !IsOpenToGuest(role, request.diff())) return EC_WarriorTrialDataInvalid;
  // The run is gone after the first answer, so a repeated request is answered from the bytes kept
  // in trial.result.
  if (isGuest ? !trial.helping.since : trial.run.id.empty())
    return reply.ParseFromString(trial.result) ? 0 : EC_WarriorTrialDataInvalid;
  if (request.is_success()) WaitForEndOf(isGuest ? trial.helping.since : trial.run.since);
  // Takes the run out and leaves an empty one that keeps only the difficulty of the player's own
  // run, for Show. Without an id or a time in it, a second request can't be rewarded again.
  Trial::Run run = std::exchange(isGuest ? trial.helping : trial.run, {.difficulty = trial.run.difficulty});
  if (isGuest) run.difficulty = request.diff();
  if (isGuest && request.level_id() < run.layer) run.score = run.seconds = 0;  // of another one, which broke off
  if (isGuest) LeaveHost(session, run.id);
  // A guest is rewarded by the table of his host's world, which may differ from his own.
  auto* difficulty = FindDifficulty(isGuest ? trial.takenTo : role.info->difficulty_mode(), run.difficulty);
  if (!difficulty) return EC_WarriorTrialDataInvalid;

  // A guest's progress isn't checked against the layers; a player's own victory counts only where
  // no further layer follows.
  const bool isLast = isGuest || !FindLayer(role, std::max(run.layer, 1) + 1, run.difficulty);
  std::vector<Goods> goods;
  // Loot is gathered before success is looked at, so a lost run yields it too.
  for (auto& each : run.loot) goods.push_back({each.item, each.count});
  if (request.is_success() && isLast) {
    // A victory as a guest doesn't open the next difficulty.
    if (!isGuest) trial.passed = std::max(trial.passed, run.difficulty);
    auto* door = kDoors.Find(request.door());
    run.score += PointsOf(*difficulty, request.pass_time(), door ? door->score() : 0) + difficulty->score_extra();
    const bool isFull = TakesFullReward(trial);
    // Once the full rewards of the day are used up, the player still gets the smaller one for
    // repetition in his own run, a guest none.
    if (isFull || !isGuest)
      for (auto& one : ReadGoods(isFull ? difficulty->daily_reward() : difficulty->repeat_reward()))
        goods.push_back(one);
  }
  run.seconds += std::max(request.pass_time(), 0);
  // The cut below goes by position, so the loot has to come back from Grant first and in its
  // order, with the rewards behind it.
  goods = Grant(session, goods);
  // Must come before PlaceOf, which ranks by this score.
  trial.best = std::max(trial.best, run.score);
  reply.set_is_success(request.is_success());
  reply.set_pass_time(run.seconds);
  reply.set_scorerank(run.score);
  reply.set_rankindex(PlaceOf(session));
  // With 5 pieces of loot, 2 of them from before the last entrance, entries 2 to 4 are cut. The
  // older two and the rewards remain in the answer, though all of them have been granted.
  const auto picked = goods.begin() + run.lootBefore;
  goods.erase(picked, picked + static_cast<ptrdiff_t>(run.loot.size()) - run.lootBefore);
  for (auto& [id, count] : goods) {
    auto& item = *reply.mutable_warrior_reward_res()->add_ever_reward_list();
    item.set_item_id(id);
    item.set_data_id(id);
    item.set_item_count(count);
    item.set_is_equip(IsEquipment(id));
  }
  // Has to stay last, so that the copy for repeated requests is complete.
  trial.result = reply.SerializeAsString();
  return 0;
}

int32 KeepImage(Session& session, const UploadImageInfoReq& request, UploadImageInfoRes&) {
  Trial::Run& run = session.Role()->trial.run;
  run.image = request.imageinfo().roleinfo().id();
  run.imageStyle = request.isswitch();
  // The companion starts with full life. PassLayer then takes it over from the client, and a
  // revival in the store raises it again.
  run.imageHp = 1;
  return 0;
}

// ---- The store. Prices are the server's own.

float DearerBy(int32 purchases) {
  // Grows evenly, not by compounding: with an increase of 0.2, the third purchase costs 1.4 times
  // the base price and the first one just that.
  return 1 + static_cast<float>(purchases) * Ex::ParseFloat(GlobalValue(GlobalType::TTOBBuffPriceAdd));
}
int32 Discounted(const Trial::Run& run, float price) {
  const int32 whole = ToInt(price);
  // The discount is the percentage still to be paid, and 0 means none: a price of 150 at 80
  // becomes 120. The price is made whole before that as well.
  return run.discount ? ToInt(static_cast<float>(whole) * static_cast<float>(run.discount) / 100) : whole;
}
// Takes the coins of the run, not goods of the role, and leaves them untouched if they don't
// suffice.
bool Pay(Trial::Run& run, int32 price) {
  if (run.coins < price) return false;
  run.coins -= price;
  return true;
}

int32 Buy(Session& session, const StoreBuyReq& request, StoreBuyRes& reply) {
  Trial::Run& run = session.Role()->trial.run;
  auto* buff = kBuffs.Find(request.buff());
  if (run.id.empty() || !buff) return EC_WarriorTrialDataInvalid;
  const int32 owned = run.buffs.Or(buff->id());
  // The limit is for different buffs. One that the player has can still be raised when it is
  // reached.
  if (!owned && static_cast<int32>(run.buffs.size()) >= Ex::ParseInt(GlobalValue(GlobalType::TTOBbuffLimit)))
    return EC_WarriorTrialDataInvalid;
  // The level owned counts as earlier purchases, so each further level is dearer.
  if (!Pay(run, Discounted(run, DearerBy(owned) * Ex::ParseFloat(buff->price())))) return EC_WarriorTrialScoreNotEnough;
  run.buffs[buff->id()]++;
  reply.set_score(run.coins);
  AddBuffs(run.buffs, *reply.mutable_buffs());
  return 0;
}

int32 Sell(Session& session, const StoreSellReq& request, StoreSellRes& reply) {
  Trial::Run& run = session.Role()->trial.run;
  const int32 level = run.buffs.Or(request.buff());
  auto* buff = kBuffs.Find(request.buff());
  if (!level || !buff) return EC_WarriorTrialSellBuffNotExit;
  // Sells all levels at once, each for the same part of the base price, whatever was paid for it:
  // level 3 of a buff priced at 100 brings 150 if the part is 0.5.
  run.coins += ToInt(Ex::ParseFloat(GlobalValue(GlobalType::TTOBBuffSellPerc)) * Ex::ParseFloat(buff->price()) *
                     static_cast<float>(level));
  run.buffs.erase(buff->id());
  reply.set_score(run.coins);
  AddBuffs(run.buffs, *reply.mutable_buffs());
  return 0;
}

int32 Serve(Session& session, const StoreHpEnergyAddReq& request, StoreHpEnergyAddRes& reply) {
  enum { Hp = 1, Energy, Revival, Refresh };
  Trial::Run& run = session.Role()->trial.run;
  auto* store = kStores.Find(run.store);
  if (run.id.empty() || !store) return EC_WarriorTrialDataInvalid;
  // The counter is passed by reference and rises only if the payment succeeds, so a refusal
  // doesn't make the next purchase dearer.
  auto sell = [&](int32& purchases, int32 base) {
    const bool isPaid = Pay(run, Discounted(run, DearerBy(purchases) * static_cast<float>(base)));
    purchases += isPaid;
    return isPaid;
  };
  bool isPaid = false;
  switch (request.type()) {
    case Hp:
      // Checked before the sale, so a service that this store doesn't offer costs nothing.
      isPaid = store->open_hp() && sell(run.hpBought, store->hp_recover_price());
      // The client names its new life, but a purchase can't lower it or lift it above 1: at 0.4, a
      // request for 0.3 leaves 0.4 and one for 1.7 gives 1.
      if (isPaid) run.hp = std::clamp(request.roleinfo().hp(), run.hp, 1.0f);
      break;
    case Energy:
      isPaid = store->open_energy() && sell(run.energyBought, store->energy_recover_price());
      if (isPaid) run.energy = std::clamp(request.roleinfo().energy(), run.energy, 1.0f);
      break;
    case Revival:
      isPaid = store->open_revive() && sell(run.revivals, store->revive_price());
      // Revives the companion, not the hero.
      if (isPaid) run.imageHp = store->revive_hp();
      break;
    case Refresh: {
      // Only the part above the base price grows, up to a limit and without the door's discount.
      // With a price of 10, a cost_increase of 20 and 0.5 for each earlier refresh, the fourth
      // costs 10 + 30 = 40, or 35 if that is the limit.
      const float more = (DearerBy(run.refreshes) - 1) * static_cast<float>(store->cost_increase());
      isPaid = Pay(run, std::min(store->refresh_price() + ToInt(more), store->cost_limit()));
      run.refreshes += isPaid;
      break;
    }
    default: return EC_WarriorTrialHPEnergyInvalid;
  }
  if (!isPaid) return EC_WarriorTrialScoreNotEnough;
  reply.set_type(request.type());
  reply.set_score(run.coins);
  reply.set_hp_buy(run.hpBought);
  reply.set_energy_buy(run.energyBought);
  reply.set_revive_buy(run.revivals);
  reply.set_refreshcount(run.refreshes);
  return 0;
}

// ---- Seasons

const Data::RankStage* StageOf(const Role& role) {
  const bool isTop = role.info->top_level() > 0;
  // A hero with a top level is ranked by it among the stages marked for that, others by their
  // plain level. Who rises into another stage takes his score along. Without a fitting stage he
  // isn't ranked.
  const int32 level = isTop ? role.info->top_level() : role.info->level();
  for (auto& stage : kStages.Rows())
    if ((stage.if_peakedness() != 0) == isTop && stage.min() <= level && level <= stage.max()) return &stage;
  return nullptr;
}

// The role is borrowed from the house, so such a list is built for one use and not kept.
struct Ranked {
  int32 score = 0;
  const Role* role = nullptr;
};
std::vector<Ranked> RankingOf(House& house, int32 stage) {
  std::vector<Ranked> ranking;
  for (uint64 id : house.roles.All()) {
    const Role& role = *house.roles.Find(id);
    auto* own = StageOf(role);
    // Robots don't play: their score follows from their level, 1800 at level 20. A score of 0
    // isn't ranked at all.
    const int32 score = IsRobot(id) ? role.info->level() * 90 : role.trial.best;
    if (own && own->id() == stage && score > 0) ranking.push_back({score, &role});
  }
  // Stable, so that equal scores keep the order in which the house lists the roles.
  std::ranges::stable_sort(ranking, std::greater(), &Ranked::score);
  return ranking;
}

int32 PlaceIn(const std::vector<Ranked>& ranking, uint64 id) {  // -1: none
  auto own = std::ranges::find_if(ranking, [&](auto& one) { return one.role->info->id() == id; });
  // The place goes by the score, as in AddRows, so a player's own place agrees with his row in the
  // list.
  return own == ranking.end() ? -1 : PlaceOfScore(ranking, own->score);
}
int32 PlaceOf(Session& session) {
  auto* stage = StageOf(*session.Role());
  return stage ? PlaceIn(RankingOf(session.house, stage->id()), session.roleId) : -1;
}

template <class Rows>
void AddRows(const std::vector<Ranked>& ranking, Rows& rows, size_t most) {
  for (size_t i = 0; i < std::min(most, ranking.size()); i++) {
    auto& row = *rows.Add();
    Describe(*ranking[i].role, PlaceOfScore(ranking, ranking[i].score), row);
    row.set_host_score(ranking[i].score);
  }
}

// The prize for a place. Each row has that for all places from the row before down to its own.
std::vector<Goods> PrizeOf(int32 stage, int32 place) {
  const Data::WarriorTrialRank* prize = nullptr;
  for (auto& row : kPrizes.Rows())
    if (row.rank_stage() == stage && place > 0 && place <= row.rank() && (!prize || row.rank() < prize->rank()))
      prize = &row;
  return prize ? ReadGoods(prize->rank_reward()) : std::vector<Goods>();
}

int32 ShowSeason(Session&, const TTOBSeasonInfoReq&, TTOBSeasonInfoRes& reply) {
  TellSeason(reply);
  for (auto& stage : kStages.Rows()) {
    auto& entry = *reply.add_reward_list();
    entry.set_key(stage.id());
    // Starts anew for each stage. Ranks 1, 3 and 10 become "1,1", "2,3" and "4,10", which needs
    // the rows of a stage in rising order, unlike PrizeOf.
    int32 from = 1;
    for (auto& prize : kPrizes.Rows()) {  // each for the places down to its own
      if (prize.rank_stage() != stage.id()) continue;
      auto& band = *entry.mutable_value()->add_reward_list();
      band.set_rank_area(std::to_string(from) + "," + std::to_string(prize.rank()));
      from = prize.rank() + 1;
      for (auto& goods : ReadGoods(prize.rank_reward())) {
        auto& item = *band.add_rewards();
        item.set_itemid(goods.id);
        item.set_itemcount(goods.count);
      }
    }
  }
  return 0;
}

int32 ShowRanking(Session& session, const TTOBRankListReq& request, TTOBRankListRes& reply) {
  const auto ranking = RankingOf(session.house, request.stage());
  // This is -1 if the player asks for another stage than his own.
  reply.set_user_rank(PlaceIn(ranking, session.roleId));
  reply.set_host_score(session.Role()->trial.best);
  AddRows(ranking, *reply.mutable_ranklist(), 100);
  return 0;
}

// The ranking of the season before, with the player's prize. A player who wasn't ranked is told nothing.
int32 ShowLastSeason(Session& session, const TTOBLastSeasonInfoReq&, TTOBLastSeasonInfoRes& reply) {
  const Trial::Past& past = session.Role()->trial.past;
  if (past.season != SeasonId() - 1 || !kStages.Find(past.stage)) return 0;
  auto ranking = RankingOf(session.house, past.stage);
  // Keeps only the robots, whose score doesn't depend on a season. Players have gathered points
  // for the new one since, so they are added below from what EndTrials has noted, and the list is
  // sorted again.
  std::erase_if(ranking, [](auto& one) { return !IsRobot(one.role->info->id()); });
  for (uint64 id : session.house.roles.All()) {
    const Role& role = *session.house.roles.Find(id);
    if (auto& own = role.trial.past; own.season == past.season && own.stage == past.stage)
      ranking.push_back({own.score, &role});
  }
  std::ranges::stable_sort(ranking, std::greater(), &Ranked::score);
  reply.set_host_score(past.score);
  for (auto& goods : PrizeOf(past.stage, past.place)) {
    auto& item = *reply.add_rewards();
    item.set_itemid(goods.id);
    item.set_itemcount(goods.count);
  }
  TellSeason(reply, past.season);
  reply.set_rankstage_id(past.stage);
  reply.set_user_rank(past.place);
  AddRows(ranking, *reply.mutable_ranklist(), 10);
  return 0;
}

}  // namespace

// First all places are found, and then the scores are cleared: a place depends on everybody's score.
void EndTrials(House& house) {
  std::map<const Role*, Trial::Past> places;
  for (uint64 id : house.roles.All()) {
    const Role& role = *house.roles.Find(id);
    auto* stage = StageOf(role);
    // Who had no score or no stage keeps his older past, which ShowLastSeason ignores because of
    // its season.
    if (IsRobot(id) || !HasEnded(role.trial.season) || role.trial.best == 0 || !stage) continue;
    places[&role] = {role.trial.season, stage->id(), PlaceIn(RankingOf(house, stage->id()), id), role.trial.best};
  }
  for (auto& [role, past] : places)
    if (const auto prize = PrizeOf(past.stage, past.place); !prize.empty())
      Mail(*house.roles.Find(role->info->id()), "mail_tree", "mail_season", prize);
  BeginSeason(
      house, [](Role& role) { return &role.trial.season; },
      [&](Role& role, int32) {
        if (places.contains(&role)) role.trial.past = places[&role];
        // Clears the score and says in the same step whether there was one.
        return std::exchange(role.trial.best, 0) > 0;
      });
}

// Doors and a store that are gone make way for others. A run whose layer is gone, or a buff, ends: its loot and its
// ticket are the role's.
void SettleTrial(Role& role) {
  Trial::Run& run = role.trial.run;
  if (run.id.empty()) return;
  if (!kStores.Find(run.store)) run.store = StoreOf(run.difficulty);
  // One missing door is enough to draw all of them anew.
  if (!std::ranges::all_of(run.doors, [](int32 door) { return kDoors.Find(door); })) OpenDoors(role, run);
  if (FindLayer(role, std::max(run.layer, 1), run.difficulty) && FindDifficulty(role, run.difficulty) &&
      std::ranges::all_of(run.buffs, [](auto& buff) { return kBuffs.Find(buff.key); }))
    return;
  Promise(role, ReadGoods(GlobalValue(GlobalType::TTOBEnter), '|', ';'));
  for (auto& one : run.loot) Promise(role, {{one.item, one.count}});
  // Without an id the run counts as ended, so calling this again gives nothing twice.
  run = {};
}

void MailLootOfTrial(Role& role) {
  std::vector<Goods> loot;
  // Takes the loot out as it reads it, so a second call has nothing to mail. The rest of helping
  // stays.
  for (auto& one : std::exchange(role.trial.helping.loot, {})) loot.push_back({one.item, one.count});
  if (!loot.empty()) Mail(role, "mail_council", "mail_left", loot);
}

std::vector<Replies> TrialReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_WarriorTrail, CC_WarriorInfoReq, Show},
               {CT_WarriorTrail, CC_EnterWarriorReq, Enter},
               {CT_WarriorTrail, CC_PassLevelReq, PassLayer},
               {CT_WarriorTrail, CC_BOSSDropReq, DropOfBoss},
               {CT_WarriorTrail, CC_LeaveReq, Leave},
               {CT_WarriorTrail, CC_UploadImageInfoReq, KeepImage},
               {CT_WarriorTrail, CC_StoreBuyReq, Buy},
               {CT_WarriorTrail, CC_StoreSellReq, Sell},
               {CT_WarriorTrail, CC_StoreHpEnergyAddReq, Serve},
               {CT_WarriorTrail, CC_TTOBSeasonInfoReq, ShowSeason},
               {CT_WarriorTrail, CC_TTOBRankListReq, ShowRanking},
               {CT_WarriorTrail, CC_TTOBLastSeasonInfoReq, ShowLastSeason},
           }}};
}

}  // namespace local
