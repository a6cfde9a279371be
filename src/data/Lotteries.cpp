/*
 * Draws by weight: the ratio row of a level, and prizes from chests. A level's text of weights
 * yields one ratio id, which leads to its row. For chests, LotteryOnce filters the group's prizes
 * by turn and by what has been won, then draws with PrizeAt. The records of won prizes come from
 * the caller and aren't changed here, so whoever draws must add the new one before the next draw.
 */
#include "com/com_lottery.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_chest_lottery.pb.h"
#include "data/data_level_main_lottery.pb.h"
#include "data/data_level_range_lottery.pb.h"
#include "engine/scene/Random.h"

// ---- Which ratios a level has

Ptr<Data::LevelRangeLottery> DataManager::GetLotteryProbabilityWeightByLevel(int32 levelId) {
  // Draws anew at each call, so two calls for one level can give different rows.
  auto row = _levelMainLotteryList.First<&Data::LevelMainLottery::level_id>(levelId);
  return row ? GetLevelRangeLottery(Ex::ParseInt(GetRaioByProbabilityWeight(row->probability_weight()))) : nullptr;
}
std::string DataManager::GetRaioByProbabilityWeight(const std::string& weights) {  // "101$30;102$70"
  std::vector<std::pair<std::string, int32>> sums;
  int32 total = 0;
  for (auto& entry : Split(weights, ';')) {
    const auto parts = Split(entry, '$');
    // Running sums: "101$30;102$70" gives 30 and 100. An entry without "$" adds nothing and so
    // can't be drawn.
    total += parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0;
    sums.emplace_back(parts[0], total);
  }
  const int32 drawn = Random::Range(0, total);
  // The draw goes from 0 to 99 in that example: 0 to 29 fall to 101, 30 to 99 to 102. The
  // comparison must be strict, or 101 would get one number too many.
  for (auto& [ratio, sum] : sums)
    if (drawn < sum) return ratio;
  // Reached when the weights add up to 0.
  return "";
}
Ptr<Data::LevelRangeLottery> DataManager::GetLevelRangeLottery(int32 ratioId) {
  return _levelRangeLotteryList.First<&Data::LevelRangeLottery::id>(ratioId);
}

// ---- Chests

namespace {

using Record = Shared<Proto::Com::LotteryRecord>;

// Whether a prize is still there, after those that have been won.
bool IsLeft(const Data::ChestLottery& prize, const std::vector<Record>& won, int32 group) {
  // A prize is recognised by group and index together, as an index alone may occur in several
  // groups.
  return prize.allowrepeat() || std::none_of(won.begin(), won.end(), [&](auto& record) {
           return record->lottery_group() == group && record->index() == prize.index();
         });
}

int32 TotalWeight(const Rows<Data::ChestLottery>& prizes) {
  int32 total = 0;
  for (auto prize : prizes) total += prize->weight();
  return total;
}

// The prize at a draw from 1 on; none beyond their weights.
Ptr<Data::ChestLottery> PrizeAt(const Rows<Data::ChestLottery>& prizes, int32 drawn) {
  // With weights 20 and 30, a draw of 20 takes the first prize, 21 becomes 1 and takes the second,
  // and 51 finds none.
  for (auto prize : prizes) {
    if (drawn <= prize->weight()) return prize;
    drawn -= prize->weight();
  }
  return nullptr;
}

}  // namespace

Ptr<Data::ChestLottery> DataManager::GetChestLottery(const Proto::Com::LotteryRecord& record) {
  return GetChestLottery(record.index(), record.lottery_group());
}
Ptr<Data::ChestLottery> DataManager::GetChestLottery(int32 index, int32 lotteryGroup) {
  return _chestLottery.First<&Data::ChestLottery::index, &Data::ChestLottery::lotterygroup>(index, lotteryGroup);
}
Rows<Data::ChestLottery> DataManager::GetChestLotteryLst(int32 lotteryGroup, bool inOrder) {
  auto prizes = _chestLottery.All<&Data::ChestLottery::lotterygroup>(lotteryGroup);
  if (!inOrder) return prizes;
  std::reverse(prizes.begin(), prizes.end());  // of equals the later row comes first
  // The reversal above only has its effect if Sort leaves equals in their order.
  Sort(prizes, [](auto a, auto b) { return a->sortorder() < b->sortorder(); });
  return prizes;
}
std::vector<bool> DataManager::GetChestLotteryStatusLst(const Rows<Data::ChestLottery>& prizes,
                                                        const std::vector<Record>& won, int32 lotteryGroup) {
  std::vector<bool> left;
  // One flag for each prize, at the same position as in the list given.
  for (auto prize : prizes) left.push_back(IsLeft(*prize, won, lotteryGroup));
  return left;
}

Ptr<Data::ChestLottery> DataManager::LotteryOnce(const std::vector<Record>& won, int32 lotteryGroup) {
  // The number of the draw about to happen: after two records of this group it is 3, and prizes
  // with a lotteryturn up to 3 take part.
  const auto turn =
      1 + std::count_if(won.begin(), won.end(), [&](auto& record) { return record->lottery_group() == lotteryGroup; });
  // Weights of the first kind are percentages of all draws; those of the second kind share what
  // the percentages leave.
  Rows<Data::ChestLottery> inPercent, byWeight;
  for (auto prize : GetChestLotteryLst(lotteryGroup, false))
    if (prize->lotteryturn() <= turn && IsLeft(*prize, won, lotteryGroup))
      (prize->isrelative() ? byWeight : inPercent).push_back(prize);
  if (inPercent.empty() && byWeight.empty()) {
    Console::Error("Nothing can be drawn: this round's pool is empty");
    return nullptr;
  }

  const int32 shared = TotalWeight(byWeight);
  // With nothing to take the remainder, percentages count as plain weights: 10 and 30 are drawn
  // from 1 to 40, so a prize is certain.
  if (shared == 0) return PrizeAt(inPercent, Random::Range(1, TotalWeight(inPercent) + 1));
  // Here 10 and 30 keep their true chances: 41 to 100 find no prize and go on to the second draw.
  // Percentages of 100 or more in sum leave it no chance.
  if (auto prize = PrizeAt(inPercent, Random::Range(1, 101))) return prize;
  // Weights 1 and 3 split the remaining 60 percent into 15 and 45.
  return PrizeAt(byWeight, Random::Range(1, shared + 1));
}
