/*
 * Puts small tables written as protobuf text in place, then asks the shared data object about
 * equipment, drops, affixes and rune words and compares the answers. Put has to come before the
 * question that needs its table. Some questions also depend on the role in Store(), which the test
 * sets first. Many rows repeat an id or hold broken text on purpose, because the answers depend on
 * which row wins and which pieces are skipped.
 */
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "data/DropRecords.h"
#include "data/TableEnums.h"
#include "data/Tables.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_drop_group.pb.h"
#include "data/data_drop_weight_group.pb.h"
#include "data/data_drop_weightrank.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_arrow.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_recommend.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/data_streng_consum.pb.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"

namespace {

class ItemsTest : public TablesTest {
 protected:
  using Ids = std::vector<int32>;
  // Lives as long as the test, so Has can ask about a message logged at any point in it.
  Console::Recording log;
};

// Keeps the order and the repeats of the rows, so comparing ids also checks the order of the
// answer.
template <class T>
std::vector<int32> IdsOf(const Rows<T>& rows) {
  std::vector<int32> ids;
  for (auto row : rows) ids.push_back(row->id());
  return ids;
}

}  // namespace

TEST_F(ItemsTest, EquipmentDependsOnJobAndDifficulty) {
  // Id 5 has three rows that differ in job and difficulty. A row without require_role serves every
  // job.
  Put<Data::Equip>(
      "equip", {"id: 5 require_role: 1002 difficulty_id: 1 suit_id: 7 wear_pos: 1", "id: 5 difficulty_id: 1 suit_id: 8",
                "id: 5 difficulty_id: 2 suit_id: 9", "id: 6 difficulty_id: 2 suit_id: 7 wear_pos: 2",
                "id: 8 difficulty_id: 1 suit_id: 7 wear_pos: 3", "id: 9 difficulty_id: 2 suit_id: 7"});
  // Job 1001 can't use the row for 1002 and gets the open one, suit 8. Job 1002 fits both rows of
  // difficulty 1 and gets the one that names it, suit 7.
  EXPECT_EQ(data->GetSuitIDByID(5, 1001, 1), 8);
  EXPECT_EQ(data->GetSuitIDByID(5, 1002, 1), 7);
  // Difficulty 3 has no row for id 5, and no other difficulty stands in for it: the answer is 0.
  EXPECT_EQ(data->GetSuitIDByID(5, 1002, 3), 0);
  auto& role = *Store()->RoleBaseInfo;
  role.set_role_job(1001);
  role.set_difficulty_mode(2);
  // Only the id is given here, so job 1001 and difficulty 2 come from the role set above.
  EXPECT_EQ(data->GetEquipInfo(5)->suit_id(), 9);

  EXPECT_EQ(IdsOf(data->GetAllEquipListBySuitID(7, 1001, -1)), (Ids{6, 9}));  // difficulty of the first that fits
  // Without a difficulty the role's 2 isn't used: id 5 is the first that fits job 1002, so its
  // difficulty 1 holds for the list.
  EXPECT_EQ(IdsOf(data->GetAllEquipListBySuitID(7, 1002)), (Ids{5, 8}));
  EXPECT_EQ(data->GetAllEquipPosListBySuitID(7, 1001, 1), (Ids{3}));
  // Here -1 matches no row, although the same suit and job gave ids 6 and 9 above.
  EXPECT_TRUE(data->GetAllEquipPosListBySuitID(7, 1001, -1).empty());
}

TEST_F(ItemsTest, ArrowsAndStrengthening) {
  Put<Data::EquipArrow>("equip_arrow",
                        {"quality: 1 level_max: 9 score_min: -100 score_max: -1 arrow_num: 1",
                         "quality: 1 level_max: 9 score_min: -1 score_max: 20 arrow_num: 2",
                         "quality: 1 level_max: 9 score_min: 20 score_max: 99998 arrow_num: 3",
                         "quality: 1 level_max: 9 score_min: 99998 score_max: 99999 arrow_num: 4", "quality: 2"});
  // A rise from 100 to 120 falls in the row that starts at 20 and one to 119 in the row before, so
  // score_min is inside a range and score_max outside. With a worn score of 0 the rise isn't taken
  // as 1 but lands in the topmost range.
  const int32 cases[][3] = {{200, 199, 2}, {100, 120, 3}, {100, 119, 2}, {100, 50, 1}, {0, 1, 4}};  // worn, new, arrow
  for (auto [worn, fresh, arrow] : cases) EXPECT_EQ(data->GetEquipArrow(1, 9, 0, worn, fresh)->arrow_num(), arrow);
  EXPECT_TRUE(data->GetEquipArrow(2, 0, 0, 1, 1000));  // largest score 0: any
  // Level 10 is above the level_max of 9. The answer is null and a message goes to the console.
  EXPECT_FALSE(data->GetEquipArrow(1, 10, 0, 1, 1));
  EXPECT_TRUE(log.Has("No row of equipment arrows fits"));

  Put<Data::StrengConsum>("streng_consum",
                          {"equip_level: 5 wear_pos: 1 quality: 2 streng_level: 1 consum_id: 8 consum_count: 5 "
                           "consum2_id: 9 consum3_id: 10 consum3_count: 2",
                           "equip_level: 5 wear_pos: 1 quality: 2 streng_level: 2 entry_id: 4"});
  // The row of streng_level 2 carries an entry_id and no cost, and it counts neither for the
  // highest level nor for the list below. Where no row matches, as for quality 3, the highest
  // level is -1.
  EXPECT_EQ(data->GetStrengMaxLeve(5, 1, 2), 1);
  EXPECT_EQ(data->GetStrengMaxLeve(5, 1, 3), -1);
  EXPECT_EQ(data->GetStrengInfoList(5, 1, 2).size(), 1u);

  Put<Data::Recommend>("recommend", {"id: 1 item_id: '5,6'", "id: 2 item_id: '15,5'", "id: 3 item_id: '15'"});
  // Rows 1 and 2 both list item 5 and the later one wins. Row 3 doesn't count, since 15 is
  // compared as a whole number and not as text that contains a 5.
  EXPECT_EQ(data->GetRecommendByItemId(5)->id(), 2);
}

TEST_F(ItemsTest, Drops) {
  // The piece without a $ and the empty one at the end are skipped, which leaves two lines. Each
  // keeps its probability as written: the second is 10000, not 15000.
  Put<Data::DropGroup>("drop_group", {"id: 1 probability: '3001$5000;bad;3002$10000;'"});
  Put<Data::DropWeightGroup>(
      "drop_weight_group",
      {"id: 3001 weight: '1$1$1'", "id: 3001 weight: '1001$2$40;1001$40;1&1001&1,2&1002&1&3,30;;5&1001,5;1003$2$5$10'",
       "id: 3002 weight: 'x$1$1'"});
  Put<Data::DropWeightrank>("drop_weightrank",
                            {"id: 7 start: 1 end: 4 probability: '1$1'", "id: 7 start: 5 end: 9 probability: '2$2'",
                             "id: 75 start: 1 end: 9 probability: '3$3'"});
  auto lines = data->getDropGroupById(1);
  ASSERT_EQ(lines->size(), 2u);
  EXPECT_EQ((*lines)[1].Probability, 10000);
  EXPECT_FALSE(data->getDropGroupById(2));

  auto group = data->GetDropWeightGroupDataById(3001);
  // The weights are 40 + 30 + 5 + 10 = 85. The piece 1001$40 has too few parts and adds neither
  // weight nor an entry, and the empty piece is skipped too.
  EXPECT_EQ(group->SumWeight, 85);
  ASSERT_EQ(group->DataList.size(), 4u);
  EXPECT_EQ(group->DataList[0].DefaultDropItem.Count, 2);
  // In a piece with & each job has its own item: job 2 gets 1 to 3 of item 1002.
  EXPECT_EQ(group->DataList[1].JobDropItems.at(2).MaxCount, 3);
  EXPECT_EQ(group->DataList[3].DefaultDropItem.MaxCount, 5);
  // Two rows share the id 3001. The parsed data above came from the second, while the plain lookup
  // returns the first.
  EXPECT_EQ(data->GetDropWeightGroupById(3001)->weight(), "1$1$1");
  // Text where a number belongs throws, but only when this group is asked for: 3001 was read
  // without trouble.
  EXPECT_THROW(data->GetDropWeightGroupDataById(3002), Abandon);

  // Id 75 must not be confused with id 7 at rank 5. Both ends of a rank range count as inside, and
  // rank 10 is past the last one.
  EXPECT_EQ(data->getDropGroupByIdAndRank(75, 5)->at(0).WeightId, 3);
  EXPECT_EQ(data->getDropGroupByIdAndRank(7, 5)->at(0).WeightId, 2);
  EXPECT_FALSE(data->getDropGroupByIdAndRank(7, 10));

  // A comma too many after the count does no harm, but 1003 has no count and is left out.
  Put<Data::Equip>("equip", {"id: 5 equip_broke: '1001,2;1002,3,;1003'"});
  auto pieces = data->GetBrokenItem(5, 0, 0);
  ASSERT_EQ(pieces->size(), 2u);
  EXPECT_EQ((*pieces)[1].Count, 3);
}

TEST_F(ItemsTest, AffixValues) {
  // The entry_type decides where entry_pram points: 1 to attribute_entry, 3 to function_entry.
  // Entry 5 points to neither, and entry 6 to a function 99 that has no row.
  Put<Data::Entry>("entry", {"id: 1 entry_type: 1 entry_pram: 11 desc: 'attack'", "id: 2 entry_type: 1 entry_pram: 12",
                             "id: 3 entry_type: 3 entry_pram: 13", "id: 4 entry_type: 3 entry_pram: 14 desc: 'speed'",
                             "id: 5 entry_type: 2", "id: 6 entry_type: 3 entry_pram: 99"});
  Put<Data::AttributeEntry>("attribute_entry", {"id: 11 attribute_type: 1 pram_min: 5 pram_max: 9",
                                                "id: 12 pram_min: 100 pram_max: 125 pram_type: 2"});
  Put<Data::FunctionEntry>("function_entry", {"id: 13 function_type: 7 variable_pramax: 5",
                                              "id: 14 variable_type: 1 variable_pram: 30 variable_pramax: 30"});
  auto text = [&](int32 id, float value, bool ratio) {
    return data->GetEntryValueText(value, data->GetEntryById(id), ratio);
  };
  // 8.2 is rounded up to 9. No percent sign follows although a ratio is asked for, as only
  // pram_type 2 has one.
  EXPECT_EQ(text(1, 8.2f, true), "9");
  // With pram_type 2 the value counts tenths, so 125 reads 12.5. The flag only adds the percent
  // sign.
  EXPECT_EQ(text(2, 125, false), "12.5");
  EXPECT_EQ(text(2, 120, true), "12.0%");
  // For this function the value isn't printed but picks a name. 3 has one, 9 has none and gives an
  // empty text.
  EXPECT_EQ(text(3, 3, false), "uiEquipEntry_fire");
  EXPECT_EQ(text(3, 9, false), "");
  EXPECT_EQ(text(4, 30, false), "30");
  EXPECT_EQ(text(5, 30, false), "");
  EXPECT_FLOAT_EQ(data->GetEntryMaxValue(2), 12.5f);
  // The colour tells whether the value has reached pram_max, which is 9 here.
  EXPECT_EQ(data->GetEntryValueColorText(9, data->GetEntryById(1)), "[ffac54]+9");
  EXPECT_EQ(data->GetEntryValueColorText(8, data->GetEntryById(1)), "[f7e5be]+8");
  EXPECT_EQ(data->GetWashAttText(1), "attack|5～9");
  // The lowest and highest value are both 30, so one number is shown in place of a range.
  EXPECT_EQ(data->GetWashAttText(4), "speed|30");
  // An entry whose function is absent yields a text with the id 99, while an unknown entry yields
  // an empty one.
  EXPECT_EQ(data->GetWashAttText(6), "词条未找到:99");
  EXPECT_EQ(data->GetWashAttText(7), "");

  // The last argument is added here, 12 + 2 = 14. In the next line it isn't, and 12 is shown in
  // tenths as 1.2.
  EXPECT_EQ(data->GetRuneEntryValueColorText(12, false, true, 1, 2), "[479ccd]14");
  EXPECT_EQ(data->GetRuneEntryValueColorText(12, false, true, 2, 2), "[479ccd]1.2");
  EXPECT_EQ(data->GetRuneEntryValueColorText(12, true, false, 1, 0), "[x]");
  EXPECT_EQ(data->GetRuneEntryValueColorText(3, true, false, 3, 0), "uiEquipEntry_fire");
  EXPECT_EQ(data->GetRuneEntryValueColorText(12, true, false, 99, 0), "[00ffff]12");

  // This text closes its colour with [-], unlike the value texts above, which leave it open.
  EXPECT_EQ(data->GetQualityColorText(ItemOREquipQuality::ItemOREquipQuality_Red, "x"), "[e82f21]x[-]");

  Put<Data::BattleRating>("battle_rating",
                          {"rating_max: 10 damage_ratio: 1", "rating_min: 11 rating_max: 20 damage_ratio: 2",
                           "rating_min: 21 rating_max: 30 damage_ratio: 3"});
  // The gap is the second rating minus the first. One below or above all ranges takes the nearest
  // row: -5 the first, 100 the last.
  const int32 cases[][2] = {{-5, 1}, {10, 1}, {15, 2}, {100, 3}};
  for (auto [gap, ratio] : cases) EXPECT_EQ(data->GetBattleRantingInfo(7, 7 + gap)->damage_ratio(), ratio);
}

TEST_F(ItemsTest, RuneWords) {
  Put<Data::Rune>("rune", {"id: 1 level: 1 type: 1 runewords_id: '50,51'", "id: 2 level: 1 type: 3",
                           "id: 1 level: 2 type: 9 runewords_id: '52'"});
  Put<Data::RuneWords>(
      "rune_words", {"id: 50 level: 1 rune_group: '1,2' pos: '0' entry1: 11",
                     "id: 50 level: 2 rune_group: '1,2' pos: '0' entry1: 12 entry2: 21",
                     "id: 50 level: 3 entry1: 13 entry2: 22 entry3: 31", "id: 51 level: 1 rune_group: '1' pos: '3,5'"});
  data->RuneTorunewords_id();
  // Rune 1 has two rows, and the words come from its level 1 row, not from 52. The 3 asked for
  // next is a type in the table but no id, so the answer is null.
  EXPECT_EQ(*data->GetRunewords_idByid(1), (Ids{50, 51}));
  EXPECT_FALSE(data->GetRunewords_idByid(3));

  auto slot = [](int32 type, bool open) {
    Proto::Com::RunePosInfo info;
    info.set_postype(type);
    info.set_isunlock(open);
    return info;
  };
  // Returns the ids of the words that a piece worn at wearPos can form with these slots.
  auto wordsOn = [&](std::vector<Proto::Com::RunePosInfo> slots, int32 wearPos) {
    return IdsOf(data->GetRuneWordsByRunePosType({slots.begin(), slots.end()}, wearPos));
  };
  // A word needs an open slot for the type of each rune in its group: 50 needs types 1 and 3, 51
  // only type 1. A pos of 0 fits any place, while 51 fits places 3 and 5. Word 50 has several rows
  // but is listed once.
  EXPECT_EQ(wordsOn({slot(1, true), slot(3, true), slot(4, false)}, 3), (Ids{50, 51}));
  EXPECT_EQ(wordsOn({slot(1, true), slot(3, true)}, 4), (Ids{50}));
  EXPECT_EQ(wordsOn({slot(1, true), slot(3, false)}, 5), (Ids{51}));
  // An absent slot has the same effect as a locked one.
  EXPECT_EQ(wordsOn({slot(1, true)}, 5), (Ids{51}));

  auto levels = data->GetRuneWordsLevelInfo(50);
  ASSERT_EQ(levels.size(), 3u);
  // The outer key is the number of the entry and the inner one the level. Entry 2 has values at
  // levels 2 and 3 only, and the one at level 3 is 22.
  EXPECT_EQ(levels.at(2).size(), 2u);
  EXPECT_EQ(levels.at(2).at(3), 22);
  EXPECT_EQ(data->GetRuneWordsLevelInfo(50, 3), 3);
  // Word 50 has neither a level 4 nor a fourth entry, and the answer is 0.
  EXPECT_EQ(data->GetRuneWordsLevelInfo(50, 4), 0);
}
