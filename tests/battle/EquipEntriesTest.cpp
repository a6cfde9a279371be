/*
 * Checks the helpers that add up, forge and rate equipment, its affixes and soul cores. Most tests
 * write a piece as protobuf text, pass it to a function together with its table row and compare
 * the numbers, with the steps of rounding in mind. Tables that a single test needs are put in
 * there, the shared ones by the fixture. Merging affixes also leaves a record in the EntryMgr of
 * the store.
 */
#include "battle/entries/EquipEntries.h"

#include "battle/entries/EntryMgr.h"
#include "battle/unit/FightForce.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Tables.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_crit_level.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_global.pb.h"
#include "data/data_peak_ratio.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_streng_consum.pb.h"
#include "data/data_system_rating.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"

namespace {

using Proto::Com::EntryAttr;
using Proto::Com::EquipInfo;

// Text with a mistake fails the test but doesn't stop it; the message then holds whatever was
// read.
template <class Message>
Message From(const char* text) {
  Message message;
  EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &message)) << text;
  return message;
}

// Entries 1 and 2 raise the same attribute, 3 is a function, 4 one that is never forged, 5 a buff.
struct Equipment : TablesTest {
  Equipment() {
    Put<Data::Global>("global", {"id: 9 value: '10'", "id: 86 value: '0.5'"});
    Put<Data::Entry>(
        "entry",
        {"id: 1 entry_type: 1 entry_pram: 11 battle_level: 100", "id: 2 entry_type: 1 entry_pram: 12 battle_level: 40",
         "id: 3 entry_type: 3 entry_pram: 21 battle_level: 30", "id: 4 entry_type: 3 entry_pram: 22",
         "id: 5 entry_type: 2", "id: 10002 entry_type: 1 entry_pram: 11 battle_level: 100"});
    Put<Data::AttributeEntry>("attribute_entry", {"id: 11 attribute_type: 4 pram_type: 1 pram_min: 100 pram_max: 200",
                                                  "id: 12 attribute_type: 4 pram_type: 1"});
    Put<Data::FunctionEntry>("function_entry", {"id: 21 function_type: 1 variable_pram: 0 variable_pramax: 1000",
                                                "id: 22 function_type: 7 variable_pram: 5 variable_pramax: 9"});
    // A point of the first stat costs 2. The 200 of attribute1_score thus make 100, and the 200 of
    // attribute1_extra_random add up to another 100, the range used below.
    Put<Data::AttributeScore>("attribute_score", {"attribute_type: 1 score: 2"});
    Put<Data::Equip>("equip", {"id: 50 attribute1_type: '1' attribute1_score: 200 attribute1_extra_random: 200"});
    row = data->_equipList.First<&Data::Equip::id>(50);
  }
  // Belongs to the table and is looked up once, after the equip table has been filled.
  Ptr<Data::Equip> row;
};

EntryAttr Entry(int32 id, int32 value, int32 quality = 0) {
  EntryAttr entry;
  entry.set_entry_id(id);
  entry.set_val(value);
  entry.set_quailty(quality);
  return entry;
}

TEST_F(Equipment, EqualEntriesAreMerged) {
  EntryMap entries;
  Ex::AddEntryToDic(Entry(1, 5, 2), entries);
  // The values add up to 12, the better quality of 2 stays, and Count tells how many were merged.
  Ex::AddEntryToDic(Entry(1, 7, 1), entries);
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries.at(1)->val(), 12);
  EXPECT_EQ(entries.at(1)->quailty(), 2);
  EXPECT_EQ(entries.at(1)->Count, 2);

  // Affix 2 has another id but raises the same attribute in the same way, so its point goes to
  // affix 1. Affix 3 is a function and gets a place of its own.
  Ex::AddEntryToDicComBine(Entry(2, 1), entries);  // of the same kind
  Ex::AddEntryToDicComBine(Entry(3, 1), entries);
  EXPECT_EQ(entries.size(), 2u);
  EXPECT_EQ(entries.at(1)->val(), 13);

  auto piece = From<EquipInfo>(
      "equip_spec_info { pre_entry_info { entry_stats { entry_id: 1 val: 3 } }"
      " strength_entry_info { entry_stats { entry_id: 3 val: 4 } } }");
  Ex::AddEntry(piece, entries);
  EXPECT_EQ(entries.at(1)->val(), 16);
  // Here the affixes are kept by where they came from, with what this piece alone gave: 3, not the
  // 16 of the whole sum.
  auto& origins = Store()->EntryMgr()->DicSpeEntry;
  EXPECT_EQ(origins.at(EntryType::PreEntry).at(1)->val(), 3);
  EXPECT_EQ(origins.at(EntryType::Strength).at(3)->val(), 4);
}

TEST_F(Equipment, PiecesAddTheirStats) {
  // The row is found by place, quality and level as well. They are all 0, as in the piece, which
  // leaves them unset.
  Put<Data::StrengConsum>("streng_consum",
                          {"wear_pos: 0 quality: 0 equip_level: 0 streng_level: 3 streng_attribute_score: 15"});
  auto piece = From<EquipInfo>(
      "Item_info { data_id: 50 } equip_spec_info { base_stats { type: 1 val: 200 } base_stats { type: 2 val: 30 }"
      " additional_stats { type: 1 val: 5 } }");
  Proto::Com::RoleAttrLayer layer;
  Ex::AddAttrLayer(piece, layer, 0, row);
  EXPECT_EQ(layer.hp(), 205);
  EXPECT_EQ(layer.attack(), 30);
  piece.mutable_equip_grow_info()->set_streng_level(3);
  // The layer isn't emptied first, so the piece is counted a second time, now strengthened. 15
  // points at 2 each are 7.5, of which 7 count.
  Ex::AddAttrLayer(piece, layer, 0, row);
  EXPECT_EQ(layer.hp(), 2 * 205 + 7);  // 15 points, 2 for each of the first stat

  Console::Recording log;
  // A piece and a row that don't belong together are reported in the log.
  piece.mutable_item_info()->set_data_id(51);
  Ex::AddAttrLayer(piece, layer, 0, row);
  EXPECT_TRUE(log.Has("Equipment 51 is shown with the row of 50"));
}

TEST_F(Equipment, StepsOfMasterForging) {
  Console::Recording log;
  struct {
    // Affix 1 goes from 100 to 200 in steps of 10. Both counts round up: 155 has 5.5 steps behind
    // it and 4.5 ahead, which gives 6 and 5, so the two may add up to 11.
    int32 id, value, done, left;
  } cases[] = {{1, 100, 0, 10}, {1, 155, 6, 5}, {1, 200, 10, 0}, {10002, 100, 10, 10}, {4, 5, 0, 0}, {5, 1, 0, 0}};
  for (auto& c : cases) {
    EXPECT_EQ(Ex::GetEntryMasterTime(Entry(c.id, c.value)), c.done) << c.id << " " << c.value;
    EXPECT_EQ(Ex::GetMasterTimesEntry(Entry(c.id, c.value)), c.left) << c.id << " " << c.value;
  }
  // A buff has no range to forge in, which is logged and counts as 0 on both sides.
  EXPECT_TRUE(log.Has("can't be forged: 5"));
  // One step is a tenth of the way from 100 to 200.
  EXPECT_EQ(Ex::GetMasterEntryNum(Entry(1, 155)).adds, 10);
  EXPECT_EQ(Ex::GetMasterEntryNum(Entry(5, 1)).max, 0);

  // The base stat goes from 100 to 200.
  auto piece = From<EquipInfo>(
      "equip_spec_info { base_stats { type: 1 val: 200 }"
      " pre_entry_info { entry_stats { entry_id: 1 val: 200 } }"
      " post_entry_info { entry_stats { entry_id: 1 val: 155 }"
      " entry_stats { entry_id: 4 val: 5 } } }");
  // In turn the full base stat, the affix at 155, the one that can't be forged and the full affix
  // at 200.
  EXPECT_EQ(Ex::GetEquipMasterTimes(&piece, 0, row), 10 + 6 + 0 + 10);
  // Just the affix at 155 has steps left.
  EXPECT_EQ(Ex::GetEquipNeedTimesToMaster(&piece, 0, row), 5);
  // An affix that can't be forged counts as full, so three of the four stats are.
  EXPECT_EQ(Ex::GetEquipMaxVauelEntry(&piece, 0, row), 3);
  EXPECT_EQ(Ex::GetEquipMasterForgeAllEntry(&piece), 4);
  // 3.1 steps done and 6.9 left become 4 and 7.
  piece.mutable_equip_spec_info()->mutable_base_stats(0)->set_val(131);
  EXPECT_EQ(Ex::GetMasterTime_BaseAttr(&piece, 0, row), 4);
  EXPECT_EQ(Ex::GetMasterTimesBaseAttr(&piece, 0, row), 7);
  EXPECT_EQ(Ex::GetMasterEntryNum(&piece, 0, row).max, 200);
  // A thousandth ratio of 1003 lifts the top of 200 to 200.6. What is missing is less than a whole
  // point, so a stat of 200 needs no further step.
  Put<Data::PeakRatio>("peak_ratio", {"peak_level: 1 infernal_normal: 1003"});  // up to 200.6
  piece.set_top_level(1);
  piece.set_difficulty(1);
  piece.mutable_equip_spec_info()->mutable_base_stats(0)->set_val(200);
  EXPECT_EQ(Ex::GetMasterTimesBaseAttr(&piece, 0, row), 0);
  EquipInfo bare;
  // A piece without stats and no piece at all both give 0, so callers needn't check first.
  EXPECT_EQ(Ex::GetEquipMasterTimes(&bare, 0, row) + Ex::GetEquipMaxVauelEntry(nullptr, 0, row), 0);
}

TEST_F(Equipment, BattleLevelGrowsWithTheValue) {
  // For affix 1 the level of 100 is reached at the value 200: 100 gives 50, 150 gives 75, and 199
  // gives 99.5, rounded up to 100. Affix 2 has no range in its row and always counts in full, as
  // does 10002 even at 0. An id that isn't in the table gives 0.
  struct {
    int32 id, value, count, level;
  } cases[] = {{1, 100, 1, 50}, {1, 150, 1, 75}, {1, 199, 1, 100},   {1, 200, 2, 100}, {1, 150, 2, 150},
               {2, 1, 2, 40},   {5, 1, 1, 0},    {10002, 0, 3, 100}, {99, 1, 1, 0}};
  for (auto& c : cases) {
    EntryAttr entry = Entry(c.id, c.value);
    entry.Count = c.count;
    EXPECT_EQ(Ex::GetEntryBattleLevel(entry), c.level) << c.id << " " << c.value;
  }
}

TEST_F(Equipment, FightLevelOfAPiece) {
  // The function adds to the total it is given, so each call starts from 0.
  auto level = [&](const char* text, bool withEntries = false) {
    auto piece = From<EquipInfo>(text);
    float total = 0;
    Ex::CalculateEquipFightLevel(&piece, row, total, withEntries);
    return total;
  };
  const char* piece =
      "top_level: 12 equip_grow_info { streng_level: 3 runeLink1 { runeID: 7 } runeLink2 { runeID: 0 } }"
      " equip_spec_info { pre_entry_info { entry_stats { entry_id: 1 val: 200 } entry_stats { entry_id: 2 } }"
      " post_entry_info { entry_stats { entry_id: 5 } } }";
  // Without rows in system_rating the piece itself is worth nothing; the affixes are added just
  // when asked for. Affix 1 is at its top and gives 100, affix 2 gives 40 and the buff nothing.
  EXPECT_EQ(level(piece), 0);
  EXPECT_EQ(level(piece, true), 100 + 40);

  Put<Data::Rune>("rune", {"item_id: 7 level: 4 entry_id: 3"});
  Put<Data::SystemRating>("system_rating", {"system_type: 12 per_rating: '5,10'", "system_type: 2 per_rating: '2;3;4'",
                                            "system_type: 3 per_rating: '100'", "system_type: 10 per_rating: '1000'"});
  // The calls above have worked with the lists as they were before, so they are replaced for the
  // new rows to count.
  data->_systemRatingList.Replace("/data/excel/system_rating");
  data->_runeList.Replace("/data/excel/rune");
  // A top_level of 12 holds two full fives at 10 each, which is the 20. Strength level 3 at 100
  // gives 300, and the rune of level 4 at 1000 gives 4000. The second rune has id 0 and adds
  // nothing.
  EXPECT_EQ(level(piece), 20 + 7 + 300 + 4000);
}

TEST_F(Equipment, SoulCores) {
  Put<Data::SystemRating>("system_rating", {"system_type: 5 per_rating: '10'", "system_type: 9 per_rating: '1'",
                                            "system_type: 15 per_rating: '3,150'", "system_type: 6 per_rating: '3,7'"});
  auto kind = From<Data::Soulcore>("id: 1 quality: 3 skill1_id: 1 skill1_star: 2 skill2_id: 2 skill2_star: 1");
  auto core = MakeShared<SoulCoreInfo>();
  core->Lv = 10;
  core->StarLv = 1;
  core->sk1 = MakeShared<SoulCoreSkill>(SoulCoreSkill{5, 5});
  core->sk2 = MakeShared<SoulCoreSkill>(SoulCoreSkill{1, 1});
  EXPECT_EQ(Ex::GetSoulCoreFightLevel(core.Get(), &kind), 151 + 7);
  EXPECT_EQ(Ex::GetSoulCoreFightLevel(nullptr, &kind), 0);

  SoulCoreItemVo item{core, &kind};
  // With -1 the core's own star counts. At one star the first skill, which needs two, is locked,
  // so just the 1 of the second is summed. A star of 2 opens both: 5 and 1.
  EXPECT_EQ(Ex::GetTotalSkillLv(&item, -1), 1);
  EXPECT_EQ(Ex::GetTotalSkillLv(&item, 2), 6);
  EXPECT_FALSE(Ex::IsAllSkillFull(&item, -1));  // the first is still locked
  EXPECT_TRUE(Ex::IsAllSkillFull(&item, 2));
  // One skill below its highest level is enough for the core not to be full.
  core->sk2->lvMax = 3;
  EXPECT_FALSE(Ex::IsAllSkillFull(&item, 2));
}

// Without a row the crit is a tenth of the rating with the fraction dropped, 57 giving 5. The last
// argument is added on top of the result, as 11 and 20 give 31.
TEST(FightForce, CritFromItsRating) {
  auto row = From<Data::CritLevel>("pram_a: 100 pram_b: 10 pram_c: 2");
  EXPECT_EQ(Ex::GetCritValue(nullptr, 57), 5);
  EXPECT_EQ(Ex::GetCritValue(&row, 0), 0);
  EXPECT_EQ(Ex::GetCritValue(&row, 100), 1);
  EXPECT_EQ(Ex::GetCritValue(&row, 155), 11);
  EXPECT_EQ(Ex::GetCritValue(&row, 155, 20), 31);
}

}  // namespace
