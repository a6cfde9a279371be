/*
 * Checks the random draws: shuffles, chest prizes, equipment affixes, and the bosses and buffs of
 * the trial. Each test puts small tables in place of the real ones and draws through data. Results
 * are either forced by the weights, compared between runs with the same seed, or counted over many
 * draws within a tolerance.
 */
#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "com/com_lottery.pb.h"
#include "core/RandomBySeed.h"
#include "cs/cs_equip.pb.h"
#include "data/Tables.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_chest_lottery.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_warrior_trial_boss_random.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_shop.pb.h"

namespace {

class DrawsTest : public TablesTest {
 protected:
  using Ids = std::vector<int32>;
  Console::Recording log;
};

Shared<Proto::Com::LotteryRecord> Won(int32 index, int32 group) {
  auto record = MakeShared<Proto::Com::LotteryRecord>();
  record->set_index(index);
  record->set_lottery_group(group);
  return record;
}

}  // namespace

TEST_F(DrawsTest, ASeedGivesOneOrder) {
  Ids list{1, 2, 3, 4, 5, 6, 7, 8};
  const Ids once = data->UpsetList(list, 5);
  // Filled anew so that both calls start from the same order; the seed alone then decides the
  // result.
  list = {1, 2, 3, 4, 5, 6, 7, 8};
  EXPECT_EQ(data->UpsetList(list, 5), once);
  EXPECT_TRUE(std::is_permutation(list.begin(), list.end(), Ids{1, 2, 3, 4, 5, 6, 7, 8}.begin()));
  // Seed 5 starts with 726643700, and 726643700 / (2^31 - 1) * 8 is 2.7.
  Ids first{1, 2, 3, 4, 5, 6, 7, 8};
  // The 2.7 is cut to 2, so places 0 and 2 change and 3 comes to the front.
  std::swap(first[0], first[static_cast<size_t>(SeededRandom(5).Range(0, 8))]);
  EXPECT_EQ(first[0], 3);
}

TEST_F(DrawsTest, ChestLottery) {
  Put<Data::ChestLottery>("chest_lottery",
                          {"index: 1 lotteryGroup: 1 weight: 30 sortOrder: 2",
                           "index: 2 lotteryGroup: 1 weight: 1 isRelative: true sortOrder: 1 allowRepeat: true",
                           "index: 3 lotteryGroup: 1 weight: 3 isRelative: true lotteryTurn: 3 sortOrder: 2",
                           "index: 9 lotteryGroup: 2 weight: 5"});
  Ids order;
  for (auto prize : data->GetChestLotteryLst(1, true)) order.push_back(prize->index());
  // The lowest sortOrder goes first. Prizes 1 and 3 share sortOrder 2, and 3 comes before 1.
  EXPECT_EQ(order, (Ids{2, 3, 1}));

  auto chances = [&](const std::vector<Shared<Proto::Com::LotteryRecord>>& won) {
    Map<int32, int32> counts;
    for (int i = 0; i < 4000; i++) counts[data->LotteryOnce(won, 1)->index()]++;
    return counts;
  };
  auto fresh = chances({});
  // A plain weight is a percentage: 30 of 100 gives 1200 of 4000 draws. The remaining 70% go to
  // the relative prizes, here prize 2 alone.
  EXPECT_NEAR(fresh.Or(1), 1200, 150);
  EXPECT_EQ(fresh.Or(3), 0);  // only from the third draw on
  // Two records of group 1 make this the third draw, so prize 3 joins in. Prize 1 is used up,
  // prize 2 may repeat, and the record of group 2 doesn't count. The relative weights 1 and 3 then
  // share everything, and 3/4 of 4000 is 3000.
  auto later = chances({Won(1, 1), Won(2, 1), Won(3, 2)});
  EXPECT_EQ(later.Or(1), 0);
  EXPECT_NEAR(later.Or(3), 3000, 150);

  EXPECT_EQ(data->GetChestLotteryStatusLst(data->GetChestLotteryLst(1, false), {Won(1, 1), Won(2, 1), Won(3, 2)}, 1),
            (std::vector<bool>{false, true, true}));
  // Group 2 has just prize 9, which is won already, so there is nothing to draw and the result is
  // null.
  EXPECT_FALSE(data->LotteryOnce({Won(9, 2)}, 2));
  EXPECT_TRUE(log.Has("this round's pool is empty"));
}

TEST_F(DrawsTest, AffixesOfNewEquipment) {
  Put<Data::AttributeScore>("attribute_score", {"attribute_type: 2 score: 0.7"});
  // The value is divided by the score of its type: 150 / 0.7 = 214.28, cut to 214. A value of 0 or
  // a type without a score gives null.
  EXPECT_EQ(data->GenerateEquipAttr(2, 150, 0)->val(), 214);
  EXPECT_FALSE(data->GenerateEquipAttr(2, 0, 5));
  EXPECT_FALSE(data->GenerateEquipAttr(3, 150, 0));
  EXPECT_EQ(data->RandomAttributeType("1$0;2$0"), Proto::CS::EWT_Hp);
  // Only 7 can come out: 4 has weight 0 and 9 has one part too many, while a part without a weight
  // is still drawn.
  EXPECT_EQ(data->RandomAttributeType("4$0;7;9$9$9"), 7);

  Put<Data::Entry>("entry", {"id: 31 entry_type: 3 entry_pram: 5 entry_quality: 2"});
  Put<Data::FunctionEntry>("function_entry", {"id: 5 variable_pram: 3 variable_pramax: 4"});
  // entry_pram 5 leads to the function_entry row with the range 3 to 4. Without further arguments
  // its upper end comes out; with them, either end may.
  EXPECT_EQ(data->GenerateEntryAttrInfo(31)->val(), 4);
  for (int i = 0; i < 20; i++) {
    const int32 value = data->GenerateEntryAttrInfo(31, 1, 6)->val();
    EXPECT_TRUE(value == 3 || value == 4);
  }

  // Both ids are excluded, and still the last one is given instead of nothing. An empty list falls
  // back to 1001, and the id 0 is passed over although it holds all the weight.
  EXPECT_EQ(data->RandomOneId({"11$5", "12$5"}, '$', {11, 12}, 0), 12);
  EXPECT_EQ(data->RandomOneId({}, '$', {}, 0), 1001);
  EXPECT_EQ(data->RandomOneId({"0$10", "7$0"}, '$', {}, 0), 7);
  Put<Data::EntryDropWeight>("entry_drop_weight", {"id: 2001 weight: '31$5;32;33$4'"});
  EXPECT_EQ(data->GetEntryIdByweightId(2001), (Ids{31, 32, 33}));
  EXPECT_EQ(data->RandomEntryId("2001", {31, 33}), 32);
  // The text is drawn from first: 9 has weight 0, so row 2001 is taken, and of its entries 32 is
  // the one not excluded.
  EXPECT_EQ(data->RandomEntryId("2001$1;9$0", {31, 33}), 32);
  EXPECT_EQ(data->RandomEntryId(2002, {}, 0), 0);
  auto sequence = [&] {
    // Puts seed 8 back to its start, without which the second run need not repeat the first.
    RandomBySeed::ResetRandom(8);
    Ids ids;
    for (int i = 0; i < 10; i++) ids.push_back(data->RandomEntryId(2001, {}, 8));
    return ids;
  };
  EXPECT_EQ(sequence(), sequence());
}

TEST_F(DrawsTest, BossesAndBuffsOfTheTrial) {
  Put<Data::WarriorTrialBossRandom>("warrior_trial_boss_random",
                                    {"id: 1 weight: 1 level_min: 10", "id: 2 weight: 1 level_min: 2", "id: 3 weight: 0",
                                     "id: 4 weight: 3 level_min: 3", "id: 5 weight: 1 level_min: 1"});
  Rows<Data::WarriorTrialBossRandom> pool, otherPool;
  int32 at = 0, otherAt = 0;
  // The pool and the place in it belong to the caller and carry over between calls. Five draws
  // from a pool of three end at place 5 - 3 = 2, and the fourth draw gives the first boss again.
  auto drawn = data->GetWarriorTrialBossRandom(pool, at, 5, 77, 2);
  ASSERT_EQ(drawn.size(), 5u);
  EXPECT_EQ(at, 2);
  EXPECT_EQ(drawn[0], drawn[3]);
  EXPECT_EQ(pool.size(), 3u);
  EXPECT_EQ(data->GetWarriorTrialBossRandom(otherPool, otherAt, 5, 77, 2), drawn);
  for (int32 seed = 0; seed < 20; seed++) {  // the last of one shuffle and the first of the next share a layer
    // Place 2 is the last of the three, so the second draw already comes from the next shuffle and
    // must not repeat the boss.
    const auto two = data->GetWarriorTrialBossRandom(pool, at = 2, 2, seed, 2);
    EXPECT_NE(two[0], two[1]) << seed;
  }
  EXPECT_EQ(data->GetTTOBBossByDiff(pool, 4, 1).size(), 1u);
  EXPECT_TRUE(data->GetWarriorTrialBossRandom(pool = {}, at = 0, 3, 1, 9).empty());

  // Each list has its own total.
  EXPECT_EQ(data->GetWarriorTrialBossRandomAllWeight(data->GetWarriorTrialBossRandom(4)), 3);
  // A total remembered from the call before would give 3 here again.
  EXPECT_EQ(data->GetWarriorTrialBossRandomAllWeight(data->GetWarriorTrialBossRandom(5)), 1);

  Put<Data::WarriorTrialBuff>("warrior_trial_buff", {"id: 1", "id: 2", "id: 3"});
  // Shop 2 has three goods, but its list names buff 1 twice and gives buff 2 weight 0, so one buff
  // is left.
  Put<Data::WarriorTrialShop>("warrior_trial_shop", {"id: 1 goods_num: 4 buff_list: '1$90;2$5;3$5'",
                                                     "id: 2 goods_num: 3 buff_list: '1$5;1$5;2$0'"});
  EXPECT_EQ(data->GetTTOBShopBuffs(data->GetTTOBShopInfo(1), 1).size(), 3u);
  EXPECT_EQ(data->GetTTOBShopBuffs(data->GetTTOBShopInfo(2), 0).size(), 1u);  // no more can be drawn
}
