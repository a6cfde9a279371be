// What is found in levels: chests with dice, graves, souls, a boss with a treasure. All of it comes with the victory.
#include "localserver/replies/Treasures.h"

#include <numeric>

#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/TableEnums.h"
#include "data/data_abyss.pb.h"
#include "data/data_abyss_monster_group.pb.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_collection.pb.h"
#include "data/data_dead_alive.pb.h"
#include "data/data_level_building.pb.h"
#include "data/data_rolecombat_reward.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Levels.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Pieces.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::Collection> kChests("collection");
const ServerTable<Data::DeadAlive> kSouls("dead_alive");
const ServerTable<Data::CampAddtion> kCamps("camp_addtion");
const ServerTable<Data::RolecombatReward> kRewardsOfGraves("rolecombat_reward");
const ServerTable<Data::Abyss> kDepths("abyss");
const ServerTable<Data::AbyssMonsterGroup> kAbysses("abyss_monster_group");
const ServerTable<Data::LevelBuilding> kBuildings("level_building");

constexpr int32 kFaces = 12;          // of a die
constexpr int32 kMostTreasures = 10;  // that a hero carries
constexpr int32 kSacrifice = 1, kRescue = 2;

// Goods, as many times as the dice say. Pieces of equipment aren't multiplied.
std::vector<Goods> Multiplied(std::vector<Goods> goods, const std::vector<int32>& dice) {
  // At least 1, so that goods without dice are given once. Dice of 4 and 9 turn 20 coins into 260,
  // while a piece of equipment keeps its count.
  const int32 times = std::max(1, std::accumulate(dice.begin(), dice.end(), 0));
  for (auto& one : goods)
    if (!IsEquipment(one.id)) one.count *= times;
  return goods;
}

// Notes the goods in the run and in the answer alike, so the player is shown the same amounts that
// the run keeps.
template <class List>
void Give(Run& run, const std::vector<Goods>& goods, List& reply) {
  for (auto& one : goods) {
    run.goods.push_back(one);
    Write(one, *reply.Add());
  }
}

// The run must have an id: an empty one in a request would otherwise match a player without a run.
bool IsPlaying(const Run& run, const std::string& id) { return !run.id.empty() && id == run.id && !run.isPassed; }

// ---- Chests. The better ones have two dice

int32 OpenChest(Session& session, const OpenCollectionReq& request, OpenCollectionRes& reply) {
  Run& run = session.Role()->run;
  auto chest = std::ranges::find(kChests.Rows(), request.collectionid(), &Data::Collection::collectionid);
  if (!IsPlaying(run, request.uniqid()) || chest == kChests.Rows().end()) return EC_INSTANCE_INFO_INVALID;
  // These names refer to the members of run.diced itself. What is assigned to them below changes
  // the run, and after SettleDice they read as empty.
  auto& [last, goods, dice, throws] = run.diced;
  // The chest asked for last is answered from the run, with the dice as they lie now, so asking
  // twice draws nothing new.
  if (last != chest->collectionid()) {  // else its answer was lost
    // An opened chest leaves the list. One that isn't there is refused before anything changes, so
    // the dice of the chest before can still be thrown.
    if (std::erase(run.chests, chest->collectionid()) == 0) return EC_INSTANCE_INFO_INVALID;
    // Has to come before the new chest is noted: it books the goods of the chest before with their
    // final dice and empties run.diced for this one.
    SettleDice(run);
    last = chest->collectionid();
    goods = DrawDrops(chest->collectiondrop(), session.Role()->info->role_job());
    dice.push_back(Roll(1, kFaces));
    if (chest->colletion_level() > 1) dice.push_back(Roll(1, kFaces));
  }
  reply.set_collectionid(last);
  reply.set_dicefristmulti(dice.front());
  if (dice.size() > 1) reply.set_dicesecondmulti(dice.back());
  // The multiplied goods are only shown here. The run keeps the plain amounts, so that a later
  // throw multiplies those and not a product; SettleDice books the result.
  for (auto& one : Multiplied(goods, dice)) Write(one, *reply.add_basereward());
  return 0;
}

int32 ThrowAgain(Session& session, const RandomDiceReq& request, RandomDiceRes& reply) {
  Run& run = session.Role()->run;
  auto& [chest, goods, dice, throws] = run.diced;
  // Dice are numbered from 1 in the request. A 0 or a negative number wraps round to a huge index,
  // which the comparison with dice.size() refuses.
  const auto die = static_cast<size_t>(request.indexdice()) - 1;
  if (!IsPlaying(run, request.uniqid()) || request.collectionid() != chest || die >= dice.size() ||
      throws >= kMostTreasures)
    return EC_INSTANCE_INFO_INVALID;
  // Ten throws are allowed for a chest. The count is part of run.diced, so it starts anew with the
  // next one.
  throws++;
  dice[die] = Roll(1, kFaces);
  reply.set_indexdice(request.indexdice());
  reply.set_dicemulti(dice[die]);
  for (auto& one : Multiplied(goods, dice)) Write(one, *reply.add_basereward());
  return 0;
}

// ---- A foe who rose from a grave, or broke in, has been beaten

int32 EndGrave(Session& session, const TombFinishReq& request, TombFinishRes& reply) {
  constexpr int32 kCoins = 5;
  Role& role = *session.Role();
  Run& run = role.run;
  // A report without an open grave gets an empty answer, not an error.
  if (run.graves <= 0 || !IsPlaying(run, request.uniqid())) return 0;
  run.graves--;
  const bool isSacrifice = request.sacrificesavior() == kSacrifice;
  const int32 coin = isSacrifice ? kSacrificeCoin : kRescueCoin;
  std::vector<Goods> drops;
  auto depth = std::ranges::find(kDepths.Rows(), request.monsterlevel(), &Data::Abyss::monster_level);
  auto* abyss = depth == kDepths.Rows().end() ? nullptr : kAbysses.Find(depth->monstergrop_id());
  // The flag is taken only when the monster's level has led to a group, and then once. In other
  // cases the foe counts as an ordinary one, rewarded by the hero's level below.
  if (abyss && std::exchange(run.hasAbyss, false)) {  // several rise at once there, and guard more
    drops = DrawDrops(abyss->drop_group(), role.info->role_job());
    drops.push_back({coin, isSacrifice ? abyss->sacrifice() : abyss->redeem()});
  } else {
    // The first row whose range holds the hero's level decides, both ends included. If none does,
    // the answer stays empty.
    for (auto& row : kRewardsOfGraves.Rows()) {
      if (role.info->level() < row.levelmin() || role.info->level() > row.levelmax()) continue;
      drops = DrawDrops(row.bossdrop(), role.info->role_job());
      drops.push_back({coin, kCoins});
      break;
    }
  }
  // The bonus must be added before Give, which books the amounts in the run.
  AddBonus(session, drops);
  Give(run, drops, *reply.mutable_tombreward());
  return 0;
}

// ---- The soul of a boss: once

int32 DecideAboutSoul(Session& session, const SacrificialReq& request, SacrificialRes& reply) {
  Run& run = session.Role()->run;
  const bool isSacrifice = request.sacrificesavior() == kSacrifice;
  if (run.isPassed || request.uniqid() != run.id || (!isSacrifice && request.sacrificesavior() != kRescue))
    return EC_INSTANCE_INFO_INVALID;
  // Taking the id out of the run makes the first choice final. A repeated request, even one for
  // the other choice, is answered with the reward noted in run.ofSoul.
  auto soul = std::ranges::find(kSouls.Rows(), std::exchange(run.soul, 0), &Data::DeadAlive::doa_id);
  if (soul == kSouls.Rows().end()) {  // the answer was lost
    for (auto& one : run.ofSoul) Write(one, *reply.add_reward());
    return 0;
  }
  auto& info = *session.Role()->info;
  auto drops = DrawDrops(isSacrifice ? soul->dead_reward() : soul->alive_reward(), info.role_job());
  AddBonus(session, drops);
  run.ofSoul = drops;
  Give(run, drops, *reply.mutable_reward());
  isSacrifice ? info.set_scrifice_times(info.scrifice_times() + 1) : info.set_savior_times(info.savior_times() + 1);
  TellRole(session);
  return 0;
}

// ---- The boss who guards a treasure: a die for the hero, and one for each helper

int32 EndTreasureBoss(Session& session, const DefBossFinishReq& request, DefBossFinishRes& reply) {
  Run& run = session.Role()->run;
  auto* building = kBuildings.Find(request.level_building_id());
  // The flag is taken last, so a wrong building or run doesn't use up the reward.
  if (!building || !IsPlaying(run, request.uniqid()) || !std::exchange(run.hasBoss, false)) return 0;
  std::vector<int32> dice;
  // Counts up to and including run.helpers: with 2 helpers there are three dice, and 4, 7 and 12
  // multiply the goods by 23.
  for (int32 i = 0; i <= run.helpers; i++) reply.add_dicenum(dice.emplace_back(Roll(1, kFaces)));
  Give(run, Multiplied(DrawDrops(building->drop_id(), session.Role()->info->role_job()), dice),
       *reply.mutable_reward());
  return 0;
}

}  // namespace

bool IsCoin(int32 id) { return id == kSacrificeCoin || id == kRescueCoin; }

void AddBonus(Session& session, std::vector<Goods>& goods) {
  auto camp = std::ranges::find(kCamps.Rows(), session.Role()->info->camp(), &Data::CampAddtion::camp_id);
  // Without a row for the camp, the guild's bonus isn't added either.
  if (camp == kCamps.Rows().end()) return;
  const int32 guild =
      session.house.guilds.Of(session.roleId) ? Ex::ParseInt(GlobalValue(GlobalType::GuildSaHelpAddtion), 100) : 100;
  for (auto& one : goods)
    if (IsCoin(one.id)) {  // a part of one comes by chance
      const int32 share = one.id == kSacrificeCoin ? camp->sacrifice_addtion() : camp->redeem_addtion();
      // Both factors are percentages, hence the 10000. With 5 coins, a share of 110 and a guild's
      // 105 the product is 57750: 5 coins for certain, and a sixth when the roll is 2250 or more,
      // which 7750 of the 10000 values are.
      one.count = (one.count * share * guild + Roll(0, 9999)) / 10000;
    }
}

// Emptying run.diced also means that a second call books nothing more.
void SettleDice(Run& run) {
  for (auto& one : Multiplied(run.diced.goods, run.diced.dice)) run.goods.push_back(one);
  run.diced = {};
}

std::vector<Replies> TreasureReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Instance, CC_OpenCollectionReq, OpenChest},
               {CT_Instance, CC_RandomDiceReq, ThrowAgain},
               {CT_Instance, CC_TombFinishReq, EndGrave},
               {CT_Instance, CC_SacrificialReq, DecideAboutSoul},
               {CT_Instance, CC_DefBossFinishReq, EndTreasureBoss},
           }}};
}

}  // namespace local
