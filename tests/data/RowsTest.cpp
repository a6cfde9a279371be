/*
 * Checks the functions that read structured values out of single table rows and net records,
 * without a data manager or table files. The tests fill protobuf messages in place and compare
 * what the helpers make of them, often with empty, surplus or malformed parts in the text. Two of
 * the record tests also let helpers change a message step by step, so the order of their calls
 * matters.
 */
#include <gtest/gtest.h>

#include "com/com_area.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_pvp.pb.h"
#include "data/data_SoulCoreSpine.pb.h"
#include "data/data_abyss.pb.h"
#include "data/data_battle.pb.h"
#include "data/data_camp_level.pb.h"
#include "data/data_chest_lottery.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_god_Skill_default.pb.h"
#include "data/data_item.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_monster_endurance.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "data/rows/Affixes.h"
#include "data/rows/Fashions.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "data/rows/Levels.h"
#include "data/rows/Monsters.h"
#include "data/rows/Presets.h"
#include "data/rows/SoulCores.h"
#include "data/rows/Trials.h"
#include "net/records/Fashions.h"
#include "net/records/Points.h"
#include "net/records/Roles.h"
#include "net/records/SoulCores.h"

namespace {
using Ints = std::vector<int32>;

TEST(Rows, ListsInTexts) {
  Data::Battle battle;
  // An empty text gives a single 0 rather than an empty list, and empty parts, including the one
  // after the last comma, count as 0.
  EXPECT_EQ(MonsterGroupIDArr(battle), Ints{0});
  battle.set_monstergroupid("31,, 32,");
  EXPECT_EQ(MonsterGroupIDArr(battle), (Ints{31, 0, 32, 0}));
  // The copy is a different object with equal content, so the shared address shows that the parsed
  // list does not belong to one row object.
  EXPECT_EQ(&MonsterGroupIDArr(battle), &MonsterGroupIDArr(Data::Battle(battle)));  // read once

  Data::Entry affix;
  // Unlike the monster groups, an empty text gives an empty list here; a part that is no number
  // still becomes 0.
  EXPECT_TRUE(GetTriggerPrams(affix).empty());
  affix.set_trigger_pram("1;;x");
  EXPECT_EQ(GetTriggerPrams(affix), (Ints{1, 0, 0}));

  Data::EntryDropWeight drop;
  drop.set_weight("1001$30;1002$70;1003");
  EXPECT_EQ(Entrys(drop), (Ints{1001, 1002, 1003}));

  Data::MonsterEndurance endurance;
  // Only entries of exactly two parts are kept: "Jump: 5" and ":2", whose name is empty. "Run" has
  // one part and "a:b:1" three.
  endurance.set_statename_spexpend("Jump: 5,,Run,a:b:1,:2");
  EXPECT_EQ(StateSpCostMap(endurance).size(), 2u);
  EXPECT_EQ(StateSpCostMap(endurance).at("Jump"), 5);
  EXPECT_EQ(StateSpCostMap(endurance).at(""), 2);

  Data::ChestLottery chest;
  // The second 20101 overwrites the value of the first, 1 becoming 3, and still stands before
  // 4014. Entries without exactly one colon are dropped.
  chest.set_lotteryitems(";20101:1;30001;4014:2;20101:3;1:2:3");
  EXPECT_EQ(ChestContent(chest).size(), 2u);
  EXPECT_EQ(ChestContent(chest).begin()->value, 3);

  Data::WarriorTrialShop shop;
  // "8$" has two parts and stays with weight 0, while "9" and "1$2$3" are dropped.
  shop.set_buff_list("7$30;8$;9;1$2$3;");
  ASSERT_EQ(BuffList(shop).size(), 2u);
  EXPECT_EQ(BuffList(shop)[1].weight, 0);

  Data::Abyss abyss;
  abyss.set_difficlut("10");
  // A single number sets the minimum and leaves the maximum at 0.
  EXPECT_EQ(DifficlutMinMax(abyss), std::pair(10, 0));
}

TEST(Rows, Icons) {
  Data::Item item;
  item.set_icon_res("alone");
  EXPECT_EQ(IconRes(item).sprite, "");
  item.set_icon_res("Atlas01,sword,3");
  EXPECT_EQ(IconRes(item).atlas, "Atlas01");
  EXPECT_EQ(IconRes(item).sprite, "sword");
  Data::Equip equip;
  equip.set_icon_res_1001("Atlas01,sword");
  // An equip's atlas gets a folder put in front, whereas an item's is used as written.
  EXPECT_EQ(IconRes(equip).atlas, "Atlas/$Kyv2IconEquip/Atlas01");
}

TEST(Rows, SoulCoreFigures) {
  Data::Soulcore core;
  core.set_id(1007);
  // Core 1007 uses the model files of 1006.
  EXPECT_EQ(GetSpinePrefabRes(core), "arts/effect/$soulcore/$soulcore_1006/soulcore_1006.prefab");
  Data::SoulCoreSpine spine;
  spine.set_position("1,-2.5,0");
  spine.set_scale("2,2");
  EXPECT_EQ(GetPos(spine), Vector3(1, -2.5f, 0));
  // A scale needs three numbers; with two it falls back to 1, 1, 1.
  EXPECT_EQ(GetScale(spine), Vector3(1, 1, 1));
}

TEST(Rows, FashionsOfJobs) {
  Data::FashionInfo fashion;
  fashion.set_job_limit("1003,10061");
  fashion.set_state_limit("1");
  // State 0 passes although the limit names only state 1.
  EXPECT_TRUE(IsAbleWear(fashion, 1003, 0));
  EXPECT_TRUE(IsAbleWear(fashion, 1003, 1));
  EXPECT_FALSE(IsAbleWear(fashion, 1003, 2));
  // Limits are compared as whole entries, so 1006 is not found inside 10061.
  EXPECT_FALSE(IsAbleWear(fashion, 1006, 0));

  fashion.set_fashion_path("hair");
  fashion.set_fashion_path_yst("hair_yst");
  fashion.set_fashion_path_1("suit_1");
  Data::JobChange job;
  job.set_id(1006);
  job.set_job(1);
  EXPECT_EQ(GetRealFashionPath(fashion, job), "hair_yst");
  fashion.set_fashion_type(4);
  EXPECT_EQ(GetRealFashionPath(fashion, job), "suit_1");
}

TEST(Rows, PresetLoadout) {
  Data::GodSkillDefault preset;
  preset.set_lightchain_skill("0;501");
  preset.set_base_soulcore("0;0;77");
  preset.set_heavychain_soulcore("88");
  preset.set_soulcore_skill_level(4);
  // Links and positions count from 1: the light chain is link 1, and 501 is second in its text.
  // Zeros hold a position without filling it, which is why core 77 below has pos_id 3.
  EXPECT_EQ(SkillLinkDic(preset).at(1).at(2), 501);
  Data::Soulcore known;
  auto cores = ScLimit(preset, [&](int32 id) { return id == 77 ? &known : nullptr; });
  ASSERT_EQ(cores.size(), 2u);
  EXPECT_EQ(cores.at(77)->soulcore.Get(), &known);
  EXPECT_EQ(cores.at(77)->pos_id, 3);
  EXPECT_EQ(cores.at(88)->link_id, 2);
  EXPECT_EQ(cores.at(88)->soulcore_skill_levelMax, 4);
  // A core the look-up does not know still gets its entry, only with a null soulcore.
  EXPECT_FALSE(cores.at(88)->soulcore);
}

TEST(Records, CampExperience) {
  Data::CampLevel first, second;
  first.set_groupexp(100);
  second.set_grouplevel(2);
  second.set_groupexp(1000);
  auto levels = [&](int32, int32 level) -> Ptr<Data::CampLevel> {
    return level == 1 ? &first : level == 2 ? &second : nullptr;
  };
  Proto::Com::RoleInfo role;
  role.set_camp_level(1);
  role.set_camp_exp(90);
  // 90 + 2010 = 2100; level 1 costs 100, which leaves 2000 at level 2. That exceeds the 1000 of
  // level 2, but there is no row for level 3, so the experience just piles up.
  AddCampExp(role, 2010, levels);
  EXPECT_EQ(role.camp_level(), 2);
  EXPECT_EQ(role.camp_exp(), 2000);
  AddCampExp(role, 1, levels);  // no further level
  EXPECT_EQ(role.camp_level(), 2);
  EXPECT_EQ(role.camp_exp(), 2001);
}

TEST(Records, WornFashions) {
  Proto::Com::FashionNetInfo fashion;
  AddWearInfo(fashion, {1003, 1004}, 1);
  // Adding state 0 covers more than itself: state 2 is then worn though it was not added by
  // number. Removing state 1 afterwards takes out only that one.
  AddWearInfo(fashion, {1003}, 0);
  RemoveWearInfo(fashion, {1003, 9}, 1);
  RemoveWearInfo(fashion, {1004}, 0);
  // Job 9 gets no entry by being removed, and job 1004 keeps its entry after its removal.
  EXPECT_EQ(fashion.wearinfo_size(), 2);
  EXPECT_TRUE(IsCurrentStateWear(fashion, 1003, 2));
  EXPECT_TRUE(IsCurrentStateWear(fashion, 1003, 0));
  EXPECT_FALSE(IsCurrentStateWear(fashion, 1003, 1));
  EXPECT_FALSE(IsCurrentStateWear(fashion, 1004, 0));

  auto& further = *fashion.add_wearinfo();  // a second entry for a job
  further.set_job_id(1003);
  further.add_status_list(1);
  // The first entry for 1003 has no state 1 left, so the removal has to go on to the second; the
  // repeated call finds nothing and says so.
  EXPECT_TRUE(RemoveWearinfo(fashion, 1003, 1));
  EXPECT_FALSE(RemoveWearinfo(fashion, 1003, 1));
}

TEST(Records, Points) {
  Proto::CS::Point point;
  point.set_x(123);
  point.set_y(-456);
  EXPECT_EQ(point / 100, Vector3(1.23f, -4.56f, 0));
}
}  // namespace
