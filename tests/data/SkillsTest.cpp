/*
 * Checks the skill tables and the skill tree that alters them at run time. The fixture loads
 * damage rows and skills into the data manager; tree changes then go into copies, which the normal
 * look-ups return until a Clear call drops them, while the Origin look-ups keep giving the loaded
 * rows. Other tests put small tables in place for unlocks, leaves, links, imprints and prices,
 * some of which also depend on the role in the store.
 */
#include "com/com_role.pb.h"
#include "data/DropRecords.h"
#include "data/Tables.h"
#include "data/data_imprint_odds.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_skill_link_group.pb.h"
#include "data/data_skill_open.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_change.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_tree_upgrade.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "net/NetDataMgr.h"

namespace {

class SkillsTest : public TablesTest {
 protected:
  SkillsTest() {
    // The order of rows matters: id 7 has a level 2 row before its level 1 row and a second level
    // 1 row at the end, and only the first of level 1 must count.
    Put<Data::SkillHurt>("skill_hurt",
                         {"id: 7 skill_level: 2", "id: 7 skill_level: 1 skill_ratio: 100 buff_add: '101,5|102,7'",
                          "id: 8 skill_level: 1 extra_damage: 4", "id: 7 skill_level: 1 skill_ratio: 1"});
    Put<Data::SkillUpgrade>(
        "skill_upgrade",
        {"id: 1001 level: 1 job: 5 skill_type: 2 skill_index: 1 skillhurt_id: '7,8,,x' cd: 1000 actions: 'a1,a2,a3'",
         "id: 1001 level: 2 job: 5 skill_type: 2", "id: 1001 level: 1 job: 5 skill_type: 3 skillhurt_id: '9'",
         "id: 4001 level: 1 job: 5 skill_type: 2 skill_index: 2 skillhurt_id: '7' sp_expend: 30"});
    // Both loads build their data from the rows just put, so they have to follow them.
    data->loadSkillHurtData();
    data->loadSkillUpgradeData();
  }

  // Applies one change of the skill tree to a damage row or a skill.
  void ChangeHurt(int32 type, const std::string& value, int32 level, bool active = true) {
    Data::SkillTreeHurt change;
    change.set_id(1);
    // One change covers both damage rows, so a single call alters 7 and 8.
    change.set_hurt_id("7,8");
    change.set_para_type(type);
    change.set_para_value(value);
    Put<Data::SkillTreeHurt>("skill_tree_hurt", {change.ShortDebugString().c_str()});
    // Each call overwrites the same table file, and Replace makes the list take up the new row
    // before the update looks for change 1.
    data->_skillLeafHurts.Replace("/data/excel/skill_tree_hurt");
    data->UpdateSkillHurtData(1, active, level);
  }
  void ChangeSkill(int32 type, const std::string& value, int32 level, bool active = true) {
    Data::SkillTreeUpgrade change;
    change.set_id(1);
    change.set_skill_id(1001);
    change.set_para_type(type);
    change.set_para_value(value);
    Put<Data::SkillTreeUpgrade>("skill_tree_upgrade", {change.ShortDebugString().c_str()});
    data->_skillLeafUpgrades.Replace("/data/excel/skill_tree_upgrade");
    // With active false the same change is taken back instead of applied.
    data->UpdateSkillUpgateData(1, active, level);
  }

  Console::Recording log;
};

}  // namespace

TEST_F(SkillsTest, RowsOfLevelOneCount) {
  // Level 5 is asked for, yet the level 1 row answers, with the ratio 100 of the first such row
  // and not the 1 of the last.
  EXPECT_EQ(data->GetSkillHurt(7, 5)->skill_ratio(), 100);
  EXPECT_EQ(data->GetSkillUpgrade(1001, 9)->cd(), 1000);
  EXPECT_FALSE(data->GetSkillUpgrade(0, 1));
  EXPECT_FALSE(data->GetSkillUpgrade(5, 5, 3, 1));
  EXPECT_EQ(data->GetSkillUpgrade(5, 5, 2, 1)->id(), 1001);
  EXPECT_EQ(data->GetSkillUpgradeBySkillIndex(5, 2, 2)->id(), 4001);
  // From 1001 this leads to 4001, and 4001 leads to itself.
  EXPECT_EQ(data->GetSkillUpgradeOrigin_hammer(data->GetSkillUpgradeOrigin(1001))->id(), 4001);
  EXPECT_EQ(data->GetSkillUpgradeOrigin_hammer(data->GetSkillUpgradeOrigin(4001))->id(), 4001);
  // The ids of both level 1 rows of skill 1001 are joined, 7 and 8 from type 2 and 9 from type 3.
  // The empty part is skipped, and x is skipped with a message.
  EXPECT_EQ(data->GetSkillHurtIdsBySKillId(1001), (std::vector<int32>{7, 8, 9}));
  // Skills 1001 and 4001 both name damage row 7; the first is returned.
  EXPECT_EQ(data->GetGetSkillUpgradeBySkillHurtId(7), 1001);
  EXPECT_EQ(data->GetGetSkillUpgradeBySkillHurtId(6), 0);
  EXPECT_TRUE(log.Has("Not a whole number: x"));
}

TEST_F(SkillsTest, TheSkillTreeChangesCopiesOfDamageRows) {
  auto origin = data->GetSkillHurt(7, 1);
  ChangeHurt(1, "50", 1);
  // A change counts level - 1 times, so level 1 adds nothing. At level 3 the ratio becomes 100 + 2
  // * 50 = 200.
  EXPECT_EQ(data->GetSkillHurt(7, 1)->skill_ratio(), 100);
  ChangeHurt(1, "50", 3);
  ChangeHurt(6, "2", 2);
  auto held = data->GetSkillHurt(7, 1);
  EXPECT_EQ(held->skill_ratio(), 200);
  // Type 6 at level 2 adds 2 once: 4 + 2 = 6 here and 0 + 2 = 2 on row 7.
  EXPECT_EQ(data->GetSkillHurt(8, 1)->extra_damage(), 6);
  ChangeHurt(1, "50", 3, false);
  EXPECT_EQ(data->GetSkillHurt(7, 1)->skill_ratio(), 100);
  EXPECT_EQ(origin->skill_ratio(), 100);

  data->ClearUpdatedSkillHurtData();
  // After clearing, the very same loaded row is returned, while the copy still held keeps its
  // changes.
  EXPECT_EQ(data->GetSkillHurt(7, 1), origin);
  EXPECT_EQ(held->extra_damage(), 2);

  struct {
    const char* change;
    bool active;
    const char* buffs;
  } merges[] = {{"102,3", true, "101,5|102,10"}, {"102,3", false, "101,5|102,4"}, {"103,1", true, "101,5|102,7"},
                {"102", true, "101,5|102,7"},    {"101,x", true, "101,5|102,7"},  {"101,1|102,1", true, "101,6|102,8"}};
  for (auto& [change, active, buffs] : merges) {
    // Starts each case from the loaded row; otherwise the merges would add up.
    data->ClearUpdatedSkillHurtData();
    ChangeHurt(12, change, 1, active);
    EXPECT_EQ(data->GetSkillHurt(7, 1)->buff_add(), buffs) << change;
  }
}

TEST_F(SkillsTest, TheSkillTreeChangesCopiesOfSkills) {
  ChangeSkill(1, "-100", 3);
  // 1000 - 2 * 100 = 800.
  EXPECT_EQ(data->GetSkillUpgrade(1001, 1)->cd(), 800);
  // A # keeps the action at its place, b2 replaces the second, and the third falls away because
  // the new list is shorter.
  ChangeSkill(3, "#,b2", 3);
  EXPECT_EQ(data->GetSkillUpgrade(1001, 1)->actions(), "a1,b2");
  // Texts cannot be subtracted, so taking the change back restores the loaded list.
  ChangeSkill(3, "#,b2", 3, false);
  EXPECT_EQ(data->GetSkillUpgrade(1001, 1)->actions(), "a1,a2,a3");
  EXPECT_EQ(data->GetSkillUpgradeOrigin(1001)->cd(), 1000);
  data->ClearUpdatedSkillUpgateData();
  EXPECT_EQ(data->GetSkillUpgrade(1001, 1)->cd(), 1000);
}

TEST_F(SkillsTest, Stages) {
  Put<Data::SkillTreeHurt>("skill_tree_hurt",
                           {"id: 1 skill_stagemin: 2 skill_stagemax: 5", "id: 1 skill_stagemin: 6 skill_stagemax: 9"});
  Put<Data::SkillTreeUpgrade>(
      "skill_tree_upgrade", {"id: 1 skill_stagemin: 2 skill_stagemax: 5", "id: 1 skill_stagemin: 6 skill_stagemax: 9"});
  EXPECT_FALSE(data->GetSkillTreeHurt(1, 1));
  EXPECT_EQ(data->GetSkillTreeHurt(1, 5)->skill_stagemin(), 2);
  // Past the last stage the damage look-up returns the last row, but the upgrade look-up below
  // returns the first. Below the first stage both give null.
  EXPECT_EQ(data->GetSkillTreeHurt(1, 99)->skill_stagemin(), 6);
  EXPECT_FALSE(data->GetSkillTreeUpgrade(1, 1));
  EXPECT_EQ(data->GetSkillTreeUpgrade(1, 99)->skill_stagemin(), 2);
}

TEST_F(SkillsTest, Unlocks) {
  // Level -1 keeps a skill closed. A story level of 0,0 leaves only the level to decide, whereas
  // 1,500 opens skill 3 at level 9 because the store holds guide 500. Skill 4, with an incomplete
  // story level, and skill 5, without a row, are open.
  Put<Data::SkillOpen>("skill_open", {"id: 1 level: -1", "id: 2 level: 10 story_level: '0,0'",
                                      "id: 3 level: 99 story_level: '1,500'", "id: 4 level: 99 story_level: '1'"});
  auto store = Store();
  store->InitGuideInfo = {500};
  store->RoleBaseInfo->set_level(9);
  EXPECT_FALSE(data->IsSkillOpen(1));
  EXPECT_FALSE(data->IsSkillOpen(2));
  EXPECT_TRUE(data->IsSkillOpen(3));
  EXPECT_TRUE(data->IsSkillOpen(4));
  EXPECT_TRUE(data->IsSkillOpen(5));
  store->RoleBaseInfo->set_level(10);
  EXPECT_TRUE(data->IsSkillOpen(2));

  data->UpdateSkillOpenData(2, true);
  // Updating sets the level to 0 for open and -1 for closed in what GetSkillOpen returns; the
  // origin row keeps its 10.
  EXPECT_EQ(data->GetSkillOpen(2)->level(), 0);
  data->UpdateSkillOpenData(2, false);
  EXPECT_EQ(data->GetSkillOpen(2)->level(), -1);
  EXPECT_EQ(data->getSkillOpenOrigin(2)->level(), 10);
}

TEST_F(SkillsTest, Leaves) {
  Put<Data::SkillTree>("skill_tree", {"id: 1 leaf_id: 4 job: 5 job_sign: 3", "id: 2 leaf_id: 4 job: 5 job_sign: 1",
                                      "id: 3 leaf_id: 4 job: 5 job_sign: 2", "id: 4 leaf_id: 6 job: 5 job_sign: 2",
                                      "id: 5 leaf_id: 6 job: 5 job_sign: 3", "id: 6 leaf_id: 0 job: 5 job_sign: 3"});
  Store()->RoleBaseInfo->set_skill_type(2);
  // job_sign works as a mask of styles, 3 meaning both 1 and 2, and the last matching row wins:
  // ids 1 and 2 fit style 1, so id 2 is returned.
  EXPECT_EQ(data->GetSkillLeafById(4, 5, 1)->id(), 2);
  EXPECT_EQ(data->GetSkillLeafById(4, 5, -1)->id(), 3);
  EXPECT_EQ(data->GetSkillLeafById(6, 5, 2)->id(), 5);
  // Leaf 0 counts as no leaf, even though a row with that id exists.
  EXPECT_FALSE(data->GetSkillLeafById(0, 5, 3));
  EXPECT_EQ(data->GetSkillLeafidCanChange(5), (std::vector<int32>{4, 6}));

  // A soul core of enough stars puts another leaf in place of one.
  Put<Data::SkillHun>("skill_hun",
                      {"soulCore_id: 1 job: 50 only_id: 4 leaf_id: 4 switch_only_id: 70 unlock: 2",
                       "soulCore_id: 1 job: 51 leaf_id: 4 unlock: 9", "soulCore_id: 1 job: 51 leaf_id: 6 unlock: 8",
                       "soulCore_id: 1 job: 52 leaf_id: 7"});
  Put<Data::SkillTreeChange>("skill_tree_change", {"id: 70 job: 5 job_sign: 1 name: 'new' skill_base_dmg: 3"});
  Put<Data::JobChange>("job_change", {"id: 5 job: 1 other_job_id: 50", "id: 5 job: 2 other_job_id: 51"});
  // Job 5 in style 1 maps to 50, whose row for leaf 4 unlocks at 2 stars and points to change 70.
  // One star is too few and gives null.
  auto leaf = data->GetSwitchLeafIDByOldLeafID(1, 5, 1, 4, 2);
  EXPECT_EQ(leaf->name(), "new");
  EXPECT_EQ(leaf->skill_base_dmg(), 3);
  EXPECT_FALSE(data->GetSwitchLeafIDByOldLeafID(1, 5, 1, 4, 1));
  // The row of job 50 for leaf 4 hides that of job 51, which adds only leaf 6. Job 52 is no form
  // of job 5 and is left out.
  auto skills = data->GetSkillHunsByRole(1, 5, 50);
  ASSERT_EQ(skills.size(), 2u);
  EXPECT_EQ(skills[0]->unlock(), 2);
  EXPECT_EQ(skills[1]->unlock(), 8);
}

TEST_F(SkillsTest, LinksAndImprints) {
  Put<Data::SkillLinkGroup>("skill_link_group", {"linkGroup: 1 skillPosIndex: 3 skillId: 30 jobID: 5",
                                                 "linkGroup: 1 skillPosIndex: 1 skillId: 10 jobID: 5",
                                                 "linkGroup: 1 skillPosIndex: 2 jobID: 5"});
  auto group = data->GetSkillLinkGroup(5, 1, 1);
  // The row without a skill is dropped and the rest are sorted by position.
  ASSERT_EQ(group.size(), 2u);
  EXPECT_EQ(group[0]->skillid(), 10);

  EXPECT_EQ(data->GetImprintUpgradeText(5), "");
  data->_imprintOddList.Replace("/data/excel/odds");
  Put<Data::ImprintOdds>("odds", {"id: 10 des: 'low'", "id: 60 des: 'high'", "id: 30 des: 'mid'"});
  EXPECT_EQ(data->GetImprintUpgradeText(5), "low");
  // The last row in table order whose id is not above the value wins, so 100 gives "mid" from id
  // 30, as it stands after 60. A value below every id gives the first row.
  EXPECT_EQ(data->GetImprintUpgradeText(45), "mid");
  EXPECT_EQ(data->GetImprintUpgradeText(100), "mid");
}

TEST_F(SkillsTest, RaisesThatItemsPayFor) {
  Put<Data::SkillTreeHurt>("skill_tree_hurt", {"id: 1 skill_stagemax: 99 unlock_item: 500 unlock_count: 5"});
  Put<Data::SkillTree>("skill_tree", {"id: 1 func_type: '2' func_para: '1' level_limit: 10",
                                      "id: 2 func_type: '3' func_para: '1' level_limit: 10"});
  // 12 items at 5 each pay for 12 / 5 = 2 raises, with 2 items left over.
  EXPECT_EQ(data->GetUpMAXLevelByDrop(data->GetSkillTreeID(1), 1, 12), 2);
  // Its func_type is 3, so the price in skill_tree_hurt does not apply and the level limit of 10
  // is the answer.
  EXPECT_EQ(data->GetUpMAXLevelByDrop(data->GetSkillTreeID(2), 1, 12), 10);
}
