/*
 * Reads the tables for player fights, for rank stages and for the trial of the brave, and makes
 * the random draws that belong to them. Bosses are drawn from a seed handed in, so that equal
 * calls agree, while the shop's buffs and the settings of a fight come from the shared Random and
 * differ from call to call. The pool of bosses and the place reached in it belong to the caller,
 * who passes both again for the next layer. Several lookups take the first row that fits or stop
 * early and so rely on the order of the table.
 */
#include "battle/flow/BattleLogicManager.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_job_change.pb.h"
#include "data/data_rank_stage.pb.h"
#include "data/data_warrior_trial.pb.h"
#include "data/data_warrior_trial_battlearea.pb.h"
#include "data/data_warrior_trial_boss_random.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_random.pb.h"
#include "data/data_warrior_trial_rank.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "data/data_warrior_trial_score_rank.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "data/rows/Trials.h"
#include "engine/scene/Random.h"
#include "features/items/ItemShowVo.h"
#include "xml_data/data_PVP_Random.pb.h"
#include "xml_data/data_PVP_Rank.pb.h"
#include "xml_data/data_data_PVP_Function.pb.h"
#include "xml_data/data_pvp_rule.pb.h"

namespace {

// Only logs the gap; the null still goes on to the caller, who has to check for it.
template <class T>
Ptr<T> Reported(Ptr<T> row, const std::string& ifMissing) {
  if (!row) Console::Error(ifMissing);
  return row;
}

}  // namespace

// ---- Player fights

Ptr<Data::DataPVPFunction> DataManager::GetPVPFuction(int32 roleId, int32 style, int32 breakState) {
  using Row = Data::DataPVPFunction;
  // PVPFunctionList is searched by other_job_id, so role and style are turned into that first. The
  // job change table must have a row for them.
  const int32 job = GetJobChangeByIDJOB(roleId, style)->other_job_id();
  return PVPFunctionList.First<&Row::id, &Row::breakstate>(job, breakState);
}
Ptr<Data::PvpRule> DataManager::GetPVPRuleByRule(const std::string& rule) {
  return PVPRuleList.First<&Data::PvpRule::rule>(rule);
}
Map<int32, Rows<Data::PvpRule>> DataManager::GetPVPRuleStartTime() {
  Map<int32, Rows<Data::PvpRule>> rules;
  for (auto row : PVPRuleList())
    if (!row->start_time().empty()) rules[Ex::ParseInt(row->start_time())].push_back(row);
  return rules;
}
int32 DataManager::GetPVPRuleRandonBuffID(Ptr<Data::PvpRule> rule) {  // "501,30;502,60;503,100": 30 %, 30 %, 40 %
  const int32 drawn = Random::Range(0, 100);
  // The second numbers are running upper bounds, not shares, and must ascend: a draw of 45 fails
  // 45 < 30, passes 45 < 60 and gives 502. If the last bound is below 100, the draws from there on
  // give 0.
  for (auto& [buff, upTo] : Ex::LeadingPairsOf(rule->effect_entry()))
    if (drawn < upTo) return buff;
  return 0;
}

namespace {

std::string AnyPart(const std::string& text) {
  const auto parts = Split(text, ';');
  return parts[static_cast<size_t>(Random::Range(0, static_cast<int32>(parts.size())))];
}

}  // namespace

// Each call draws again, here and in the two below, so a result that has to stay the same must be
// kept by the caller.
int32 DataManager::GetPVPRandomTime(int32 id) {
  auto row = PVPRandomList.First<&Data::PVPRandom::id>(id);
  return row ? Ex::ParseInt(AnyPart(row->monster_swaptime())) : 15;
}
int32 DataManager::GetPVPRandomScence(int32 id) {
  auto row = PVPRandomList.First<&Data::PVPRandom::id>(id);
  return row ? Ex::ParseInt(AnyPart(row->scenceid())) : 6002;
}
std::string DataManager::GetPVPRandomMonsterPos(int32 id) {
  auto row = PVPRandomList.First<&Data::PVPRandom::id>(id);
  return row ? AnyPart(row->monster_swappos()) : "";
}

Ptr<Data::PVPRank> DataManager::GetPVPRank(int32 rank, int32 level) {
  return pvpRankData.First<&Data::PVPRank::rank, &Data::PVPRank::level>(rank, level);
}
Ptr<Data::PVPRank> DataManager::GetPVPRankByRankId(int32 rankId) {
  return pvpRankData.First<&Data::PVPRank::rank_id>(rankId);
}
Ptr<Data::PVPRank> DataManager::GetNextRewardList(int32 rank, int32 level) {
  // Pairs compare the rank first and the level second: (3, 5) and (4, 1) both come after (3, 4).
  // The first hit is the nearest only if the table ascends in the same way.
  for (auto row : pvpRankData())
    if (std::pair(row->rank(), row->level()) > std::pair(rank, level) && row->first_reward() != 0) return row;
  return nullptr;
}

// ---- Stages that players are ranked in, by their level or, once they have one, their top level

Ptr<Data::RankStage> DataManager::GetRankStageById(int32 id) {
  return Reported(_rankStageList.First<&Data::RankStage::id>(id), "There is no rank stage " + std::to_string(id));
}
const Rows<Data::RankStage>& DataManager::GetRankStageAll() { return _rankStageList(); }

namespace {

// Gives the index of the stage, or stages.size() if none fits. With a top level of 3 only top
// stages count and 3 is looked up; with 0 only ordinary ones count, by the normal level. Both
// bounds belong to the stage.
size_t StageAt(const Rows<Data::RankStage>& stages, int32 level, int32 topLevel) {
  const bool isTop = topLevel >= 1;
  const int32 reached = isTop ? topLevel : level;
  auto found = std::find_if(stages.begin(), stages.end(), [&](auto row) {
    return row->if_peakedness() == isTop && row->min() <= reached && reached <= row->max();
  });
  return static_cast<size_t>(found - stages.begin());
}

}  // namespace

Ptr<Data::RankStage> DataManager::GetRankStageByLevel(int32 level, int32 topLevel) {
  const Rows<Data::RankStage>& stages = _rankStageList();
  const size_t at = StageAt(stages, level, topLevel);
  if (at < stages.size()) return stages[at];
  Console::Error("There is no rank stage for level " + std::to_string(level));
  // A level outside all stages gets the last one, even if it lies below the first.
  return stages.empty() ? nullptr : stages.back();
}
Rows<Data::RankStage> DataManager::GetRankStageByLevels(int32 level, int32 topLevel) {
  const Rows<Data::RankStage>& stages = _rankStageList();
  const size_t at = StageAt(stages, level, topLevel);
  Rows<Data::RankStage> found;
  if (at < stages.size()) {
    // The stage before comes along for comparison, except for the first, which has none. Unlike
    // GetRankStageByLevel, this gives an empty list when nothing fits.
    if (at > 0) found.push_back(stages[at - 1]);
    found.push_back(stages[at]);
  }
  return found;
}

// ---- Trial of the brave: its floors

Ptr<Data::WarriorTrial> DataManager::GetTTOBWarriorDataById(int32 id, int32 difficulty, int32 worldDifficulty) {
  using Row = Data::WarriorTrial;
  // Two columns have similar names: diffcult is matched with the difficulty, difficulty_id with
  // the world difficulty. Swapping them would compile and find the wrong floor.
  auto row = _warriorTrialList.First<&Row::id, &Row::diffcult, &Row::difficulty_id>(id, difficulty, worldDifficulty);
  return Reported(row, "The trial has no floor " + std::to_string(id) + " of difficulty " + std::to_string(difficulty));
}
Rows<Data::WarriorTrial> DataManager::GetTTOBWarriorDatasByDiff(int32 difficulty, int32 worldDifficulty) {
  using Row = Data::WarriorTrial;
  auto floors = _warriorTrialList.All<&Row::diffcult, &Row::difficulty_id>(difficulty, worldDifficulty);
  if (floors.empty()) Console::Error("The trial has no floors of difficulty " + std::to_string(difficulty));
  return floors;
}
int32 DataManager::GetTTOBLastOrder(int32 difficulty) {
  int32 last = 0;
  // Looks across all world difficulties; without floors the result is 0.
  for (auto row : _warriorTrialList.All<&Data::WarriorTrial::diffcult>(difficulty)) last = std::max(last, row->id());
  return last;
}
int32 DataManager::GetTTOBMonsterLevelByOrder(int32 order, int32 difficulty, int32 worldDifficulty) {
  auto row = GetTTOBWarriorDataById(order, difficulty, worldDifficulty);
  return row ? row->level() : BattleLogicManager::Instance()->InstMonsterLevel;
}
Ptr<Data::WarriorTrialRandom> DataManager::GetTTOBLevelConf(int32 id) {
  return Reported(_warriorTrialRandomList.First<&Data::WarriorTrialRandom::id>(id),
                  "Can't find Data.WarriorTrialRandom in _warriorTrialRandomList id" + std::to_string(id));
}
Ptr<Data::WarriorTrialBattlearea> DataManager::GetWarriorTrialBattlearea(int32 id) {
  return Reported(_warriorTrialBattlearea.First<&Data::WarriorTrialBattlearea::id>(id),
                  "Can't find Data.WarriorTrialBattlearea in _warriorTrialBattlearea id" + std::to_string(id));
}
std::vector<ItemShowVo> DataManager::GetTTOBCurLevelAwardListByOrder(int32 /*order*/, int32 /*difficulty*/) {
  return {};
}

// ---- Its bosses. Everybody in a room draws the same from one seed.

Rows<Data::WarriorTrialBossRandom>& DataManager::GetTTOBBossByDiff(Rows<Data::WarriorTrialBossRandom>& bosses,
                                                                   int32 difficulty, int32 seed) {
  // level_min is used as a set of bits, one for each difficulty: difficulty 3 asks for 1 << 2,
  // which is 4, so a row with 5 fits difficulties 1 and 3. Anything below 2 asks for bit 0, and &
  // 31 keeps the shift within an int32.
  const int32 wanted = difficulty >= 2 ? 1 << ((difficulty - 1) & 31) : 1;
  bosses.clear();
  for (auto row : _warriorTrialBossRandom())
    if (row->weight() > 0 && (row->level_min() & wanted)) bosses.push_back(row);
  return UpsetList(bosses, seed);
}
Rows<Data::WarriorTrialBossRandom> DataManager::GetWarriorTrialBossRandom(int32 groupId) {
  return _warriorTrialBossRandom.All<&Data::WarriorTrialBossRandom::id>(groupId);
}
// Goes on in the pool where the last layer stopped. With 5 bosses, index 3 and count 3 it takes
// the places 3 and 4, refills the pool, and takes place 0 of the new one. An empty pool is filled
// without touching the index, which then has to be 0.
Rows<Data::WarriorTrialBossRandom> DataManager::GetWarriorTrialBossRandom(Rows<Data::WarriorTrialBossRandom>& pool,
                                                                          int32& index, int32 count, int32 seed,
                                                                          int32 difficulty) {
  Rows<Data::WarriorTrialBossRandom> drawn;
  if (pool.empty()) GetTTOBBossByDiff(pool, difficulty, seed);
  for (int32 i = 0; i < count && !pool.empty(); i++) {
    drawn.push_back(pool.at(static_cast<size_t>(index++)));
    if (index < static_cast<int32>(pool.size())) continue;
    // Refills as soon as the end is reached, even after the layer's last boss, so the index is
    // valid for the next call.
    GetTTOBBossByDiff(pool, difficulty, seed);
    // Moves this layer's bosses behind the others and keeps the order within both groups, so that
    // all players' pools stay equal. They can still come twice if the layer needs more bosses than
    // there are.
    std::ranges::stable_partition(pool, [&](auto row) { return !Has(drawn, row); });  // not twice on one layer
    index = 0;
  }
  return drawn;
}
int32 DataManager::GetWarriorTrialBossRandomAllWeight(const Rows<Data::WarriorTrialBossRandom>& bosses) {
  int32 total = 0;
  for (auto row : bosses) total += row->weight();
  return total;
}
void DataManager::RandomBoss(Rows<Data::WarriorTrialBossRandom>& drawn, int32 seed,
                             const Rows<Data::WarriorTrialBossRandom>& bosses) {
  // Starts from 1 so that a boss of weight 0 can't be hit. With weights 10, 20 and 30 and a draw
  // of 25, the first leaves 15 and the second -5, so the second is taken. Without bosses nothing
  // is added.
  int32 left = SeededRandom(seed).Range(1, GetWarriorTrialBossRandomAllWeight(bosses) + 1);
  for (auto row : bosses) {
    left -= row->weight();
    if (left <= 0) return drawn.push_back(row);
  }
}

// ---- Its shop

Ptr<Data::WarriorTrialBuff> DataManager::GetTTOBBuffInfo(int32 id) {
  return Reported(_warriorTrialBuffList.First<&Data::WarriorTrialBuff::id>(id),
                  "Can't find Data.WarriorTrialBuff in _warriorTrialBuffList id" + std::to_string(id));
}
Ptr<Data::WarriorTrialShop> DataManager::GetTTOBShopInfo(int32 id) {
  return Reported(_warriorTrialShopList.First<&Data::WarriorTrialShop::id>(id),
                  "Can't find Data.WarriorTrialShop in _warriorTrialShopList id" + std::to_string(id));
}
int32 DataManager::GetAllrandomNum(const std::vector<BuffWeight>& buffs) {
  int32 total = 0;
  for (auto& buff : buffs) total += buff.weight;
  return total;
}
Map<int32, Ptr<Data::WarriorTrialBuff>> DataManager::GetTTOBShopBuffs(Ptr<Data::WarriorTrialShop> shop, int32 add) {
  Map<int32, Ptr<Data::WarriorTrialBuff>> drawn;
  if (!shop) {
    Console::Error("The trial's shop isn't configured");
    return drawn;
  }
  std::vector<BuffWeight> left = BuffList(*shop);
  const int32 wanted = std::min(shop->goods_num() + add, static_cast<int32>(left.size()));
  for (int32 i = 0; i < wanted; i++) {
    const int32 total = GetAllrandomNum(left);
    const int32 at = Random::Range(1, total + 1);
    int32 sum = 0;
    // Takes the first buff at which the running sum reaches the draw: weights 5, 10 and 5 with a
    // draw of 12 give sums 5 and 15, so the second. The total is counted anew each round because
    // buffs leave the list.
    auto chosen = std::find_if(left.begin(), left.end(), [&](auto& buff) { return (sum += buff.weight) >= at; });
    // Happens when no weight is left: the total is 0 but the draw at least 1.
    if (chosen == left.end()) {
      Console::Error("Nothing was drawn for the trial's shop: total weight " + std::to_string(total) + ", at " +
                     std::to_string(at));
      break;  // all that can be drawn are drawn
    }
    // Copied because erasing below moves the entries that `chosen` points into.
    const int32 id = chosen->buff;
    if (auto row = GetTTOBBuffInfo(id)) drawn[id] = row;
    std::erase_if(left, [&](auto& buff) { return buff.buff == id; });  // each only once
  }
  // Fewer come out when a buff has no row, since it uses up its turn all the same, or when an id
  // was listed more than once.
  if (static_cast<int32>(drawn.size()) != wanted)
    Console::Error("The trial's shop has " + std::to_string(drawn.size()) + " buffs of " + std::to_string(wanted));
  return drawn;
}

// ---- Its scores and ranks

Ptr<Data::WarriorTrialScore> DataManager::GetWarriorTrialScore(int32 difficulty, int32 worldDifficulty) {
  using Row = Data::WarriorTrialScore;
  return _warriortrialscoreList.First<&Row::difficult_id, &Row::difficulty_id>(difficulty, worldDifficulty);
}
int32 DataManager::GetTTOBWarriorMaxDiff(int32 difficultyMode) {
  // The number of rows stands for the highest difficulty, which holds as long as they are numbered
  // from 1 without gaps.
  return static_cast<int32>(_warriortrialscoreList.All<&Data::WarriorTrialScore::difficulty_id>(difficultyMode).size());
}
std::vector<std::tuple<int32, int32, int32>> DataManager::GetWarriorTrialScore() {
  std::vector<std::tuple<int32, int32, int32>> ranges;
  for (int32 worldDifficulty : {0, 2, 3, 4, 5, 6}) ranges.push_back(GetWarriorTrialScoreLevelRang(worldDifficulty));
  return ranges;
}
std::tuple<int32, int32, int32> DataManager::GetWarriorTrialScoreLevelRang(int32 worldDifficulty) {
  const auto rows = _warriortrialscoreList.All<&Data::WarriorTrialScore::difficulty_id>(worldDifficulty);
  // The third value is 0 here as well, not the world difficulty asked for.
  if (rows.empty()) return {0, 0, 0};
  // First and last row give the lowest and highest monster level only if the rows ascend by it.
  return {rows.front()->monster_level(), rows.back()->monster_level(), worldDifficulty};
}
bool DataManager::IsTTOBCreatRoom(Ptr<Data::WarriorTrialScore> score, int32 roleLevel, int32 roleTopLevel) {
  // From difficulty_id 2 on the top level is what counts. A monster level of 60 allows a role of
  // level 60 but not of 61.
  return score->monster_level() >= (score->difficulty_id() <= 1 ? roleLevel : roleTopLevel);
}
Ptr<Data::WarriorTrialScoreRank> DataManager::GetWarriorTrialScoreRank(int32 score) {
  Ptr<Data::WarriorTrialScoreRank> reached;
  // Needs ascending scores, since it stops at the first one too high. With 100, 200 and 300, a
  // score of 250 gets the row of 200, and 99 gets null.
  for (auto row : _warriortrialscorerankList()) {
    if (row->rank_score() > score) break;
    reached = row;
  }
  return reached;
}
Ptr<Data::WarriorTrialRank> DataManager::GetWarriorTrialRank(int32 rank) {
  const Rows<Data::WarriorTrialRank>& rows = _warriortrialrankList();
  Ptr<Data::WarriorTrialRank> reached;
  // A row's rank is the last place it covers. With rows 1, 3 and 10, place 5 passes 10, stops at 3
  // and gets the row of 10; place 11 gets null.
  for (size_t i = rows.size(); i-- > 0 && rows[i]->rank() >= rank;) reached = rows[i];
  return reached;
}
