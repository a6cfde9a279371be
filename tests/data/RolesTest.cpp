/*
 * Checks the look-ups that turn a job and a style into a row of a role table, and those that pick
 * a row by a range of values. The fixture stores the role's job and style and fills job_change;
 * each of its tests then puts small tables in place and queries the data manager. A style of -1
 * means the stored role's own style, so those results depend on the shared store.
 */
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "data/Tables.h"
#include "data/data_buffer.pb.h"
#include "data/data_crit_level.pb.h"
#include "data/data_except_resist.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_level_soulpower.pb.h"
#include "data/data_role_SPstate.pb.h"
#include "data/data_role_hurt_anim.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_role_weapon_anim.pb.h"
#include "data/data_top_available.pb.h"
#include "net/NetDataMgr.h"
#include "tests/StarterContent.h"

namespace {

// The role plays job 1003 in style 2, whose rows stand under job 2003 and whose model is 3003.
class RolesTest : public TablesTest {
 protected:
  // Job 1001 is here as a job that is not the role's, to tell look-ups that map it from those that
  // leave it as it is.
  RolesTest() {
    auto& role = *Store()->RoleBaseInfo;
    role.set_role_job(1003);
    role.set_skill_type(2);
    Put<Data::JobChange>("job_change", {"id: 1003 job: 1 other_job_id: 1003 role_resource: 1003",
                                        "id: 1003 job: 2 other_job_id: 2003 role_resource: 3003",
                                        "id: 1001 job: 2 other_job_id: 2001 role_resource: 3001"});
  }
};

// Gives 0 for a null row, so a missed look-up can be compared like any other result.
template <class T>
int32 Id(Ptr<T> row) {
  return row ? row->id() : 0;
}

}  // namespace

TEST_F(RolesTest, AJobIsMappedByItsStyle) {
  EXPECT_EQ(data->GetJobChangeByIDJOB(1003, 1)->other_job_id(), 1003);
  EXPECT_EQ(data->GetJobChangeByIDJOB(1003, -1)->other_job_id(), 2003);
  // Job 1004 has no row, yet the result is not null: it names the job itself as job and resource,
  // and its id stays 0.
  auto own = data->GetJobChangeByIDJOB(1004, 2);
  EXPECT_EQ(own->other_job_id(), 1004);
  EXPECT_EQ(own->role_resource(), 1004);
  EXPECT_EQ(own->id(), 0);

  // Some look-ups map every job, others only the role's own.
  Put<Data::RoleProperty>("role_property",
                          {"id: 2003 level: 5", "id: 1003 level: 5", "id: 2001 level: 5", "id: 1001 level: 5"});
  EXPECT_EQ(Id(data->GetRoleProperty(1003, -1, 5)), 2003);
  EXPECT_EQ(Id(data->GetRoleProperty(1003, 1, 5)), 1003);
  EXPECT_EQ(Id(data->GetRoleProperty(1001, 2, 5)), 2001);
  // Without a style only the role's own job is mapped: 1003 becomes 2003, but 1001 stays 1001
  // although job_change has a row for it in style 2.
  EXPECT_EQ(Id(data->GetRoleProperty(1003, 5)), 2003);
  EXPECT_EQ(Id(data->GetRoleProperty(1001, 5)), 1001);
  EXPECT_EQ(Id(data->GetRoleProperty(1001, 6)), 0);

  Put<Data::RoleResource>("role_resource", {"id: 3003 effect_ids: '4,5'", "id: 1003", "id: 1001"});
  Console::Recording log;
  // Models go through role_resource of job_change, not other_job_id, so 1003 in style 2 leads to
  // 3003.
  EXPECT_EQ(Id(data->GetRoleResource(1003, -1)), 3003);
  EXPECT_EQ(Id(data->GetRoleResource(1003, 1)), 1003);
  EXPECT_EQ(Id(data->GetRoleResource(1001, 2)), 1001);
  EXPECT_EQ(data->GetRoleResourceEffects(1003), (std::vector<int32>{4, 5}));
  EXPECT_TRUE(data->GetRoleResourceEffects(77).empty());
  EXPECT_TRUE(log.Has("There is no role resource 77"));
}

// They fight by the rows of one of them.
TEST_F(StarterContent, EachHeroHasHisOwnNameIndexAndFirstLesson) {
  auto tables = DataManager::Instance();
  int32 known = 0;
  for (int32 job : {1003, 1006, 1009}) {
    Store()->RoleBaseInfo->set_role_job(job);
    for (auto row : {tables->GetRoleInitByRoleJob(job), tables->GetRoleInitByRoleJob(job, 0),
                     tables->GetRoleInitByRoleJob(job, -1)})
      EXPECT_EQ(row->role_job(), job);
    // The indexes are bits: or-ed together they must give 7 = 1 | 2 | 4, so the three jobs cover
    // the lowest three bits.
    known |= tables->GetRoleInitByRoleJob(job)->job_index();
    EXPECT_TRUE(tables->GetFightGuideByGuideParam("walk", kFirstLevel, 1, job)) << job;
  }
  EXPECT_EQ(known, 7);
}

TEST_F(RolesTest, StatesAndAnimations) {
  Put<Data::RoleSPstate>("role_spstate", {"roleId: 2003 statusId: 3 nextStatusId: 5 animName: 'up'"});
  EXPECT_EQ(data->GetRoleSPstate(1003, 3, 5, -1)->animname(), "up");
  // This look-up takes the next state first and the current one second, the reverse of
  // GetRoleSPstate, which finds nothing for 5, 3.
  EXPECT_EQ(data->GetLastRoleSPstate(1003, 5, 3, 2)->animname(), "up");
  EXPECT_FALSE(data->GetRoleSPstate(1003, 5, 3, -1));

  Put<Data::RoleHurtAnim>("role_hurt_anim", {"roleId: 2003 atk_type: 1 is_in_air: true hurt_anim: 'air'",
                                             "roleId: 2003 atk_type: 1 hurt_anim: 'ground'"});
  // The air row comes first and differs only in its flag and animation, so a search that ignored
  // the flag would return it here.
  EXPECT_EQ(data->GetRoleHurtAnim(1003, 0, 1, false, -1)->hurt_anim(), "ground");
  EXPECT_EQ(data->GetRoleHurtAnim(1003, 0, 1, true, -1)->hurt_anim(), "air");

  // The row with exactly 3;12;7 has no anim_name; the answer expected below is the row for 3;12.
  Put<Data::RoleWeaponAnim>("role_weapon_anim", {"roleid: 2003 statusid_transition: '3;12;7'",
                                                 "roleid: 2003 statusid_transition: '3;12' anim_name: 'draw'"});
  EXPECT_EQ(data->GetWeaponAnim(1003, {3, 12, 7}, -1, "")->anim_name(), "draw");

  Put<Data::RoleInit>("role_init", {"role_job: 2003 slot_head: 'hat' slot_weapon: 'axe' job_index: 4"});
  EXPECT_EQ(data->GetDefaultSlot(Proto::Com::EWP_Weapon, 1003, -1), "axe");
  EXPECT_EQ(data->GetDefaultSlot(Proto::Com::EWP_Clothes, 1003, -1), "");
  EXPECT_EQ(data->GetDefaultSlot(Proto::Com::EWP_Head, -1, -1), "");
  // The second argument is a mask of job indexes. Index 4 is in 6 = 4 | 2 but not in 3 = 2 | 1,
  // and a job without a role_init row is in no mask, not even 7.
  EXPECT_TRUE(data->IsIncludeJob(1003, 6));
  EXPECT_FALSE(data->IsIncludeJob(1003, 3));
  EXPECT_FALSE(data->IsIncludeJob(1001, 7));
}

TEST_F(RolesTest, Ranges) {
  Put<Data::Buffer>("buffer", {"id: 1 level: 1", "id: 1 level: 2 buff_value_need: 30", "id: 2 buff_value_need: 40",
                               "id: 1 level: 3 buff_value_need: 60", "id: 2 level: 9"});
  // A row fits when its need is not above the value: 50 reaches 30 but not 60, and 60 itself
  // counts. Among fitting rows table order decides, so buffer 2 gives the later row with need 0,
  // not the one with need 40.
  EXPECT_EQ(data->GetBufferByValue(1, 50)->level(), 2);
  EXPECT_EQ(data->GetBufferByValue(1, 60)->level(), 3);
  EXPECT_EQ(data->GetBufferByValue(2, 50)->level(), 9);
  EXPECT_FALSE(data->GetBufferByValue(1, -1));

  EXPECT_FALSE(data->GetCritLevelByLv(1, 0));
  // The list was already queried while empty; Replace points it at the table put in next.
  data->_CritLevelList.Replace("/data/excel/crit");
  Put<Data::CritLevel>("crit", {"ID: 1 level_min: 1 level_max: 9", "ID: 2 level_min: 10 level_max: 60 exlevel_max: 5"});
  EXPECT_EQ(Id(data->GetCritLevelByLv(60, 5)), 2);
  // Row 2 fails because 6 exceeds its exlevel_max of 5, and level 60 is outside row 1's range, yet
  // row 1 comes back as the fallback. Only the empty table above gave null.
  EXPECT_EQ(Id(data->GetCritLevelByLv(60, 6)), 1);

  Put<Data::LevelSoulpower>("level_soulpower", {"id: 1 soulvalue_all: 100", "id: 2 soulvalue_all: 200"});
  EXPECT_EQ(Id(data->GetLevelSoulPowerByCurrentSP(99)), 1);
  // Reaching soulvalue_all moves on to the next row, while a value beyond the last total stays at
  // the last row.
  EXPECT_EQ(Id(data->GetLevelSoulPowerByCurrentSP(100)), 2);
  EXPECT_EQ(Id(data->GetLevelSoulPowerByCurrentSP(900)), 2);

  Put<Data::ExceptResist>("except_resist",
                          {"id: 1 element_type: 2 status: 1 element_value_up: 9",
                           "id: 2 element_type: 2 status: 1 element_value_down: 9 element_value_up: 20"});
  // Both bounds are inclusive, so 9 fits both rows and the first one wins.
  EXPECT_EQ(Id(data->GetExceptResist(ELEMENT_RESIST_TYPE::FIRE, ELEMENT_RESIST_STATUS::NORMAL, 9)), 1);
  EXPECT_EQ(Id(data->GetExceptResist(ELEMENT_RESIST_TYPE::FIRE, ELEMENT_RESIST_STATUS::NORMAL, 20)), 2);
  EXPECT_EQ(Id(data->GetExceptResist(ELEMENT_RESIST_TYPE::FIRE, ELEMENT_RESIST_STATUS::EXCEPT, 9)), 0);
}

TEST_F(RolesTest, TopTrees) {
  Put<Data::TopAvailable>(
      "top_available",
      {"id: 1 top_available_tree_id: 1 rows: 1 column: 4 level_max: 3 is_display: true",
       "id: 2 top_available_tree_id: 1 rows: 5 column: 1 level_max: 4",
       "id: 3 top_available_tree_id: 1 rows: 1 column: 4 level_max: 5 is_display: true is_activation: 1",
       "id: 4 top_available_tree_id: 2 rows: 1 column: 1 level_max: 6 is_display: true"});
  auto grid = data->GetTopAvailablePosByTreeid(1);
  // Rows and columns count from 1 in the table and from 0 in the grid. Ids 1 and 3 share this cell
  // and id 3 takes it.
  EXPECT_EQ(Id(grid[0][3]), 3);
  EXPECT_EQ(Id(grid[0][0]), 0);
  // The sum is 3 + 5; the 4 of id 2, which is not displayed, is left out.
  EXPECT_EQ(data->GetTopAvailableTreeMaxLevel(1), 8);
  EXPECT_EQ(data->GetTopAvailableByShowHome(1).size(), 1u);
}
