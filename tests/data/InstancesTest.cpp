/*
 * Checks the lookups around instances: rows by job and difficulty, what must be passed first,
 * daily levels, chapter rewards, opening of functions and the monsters of ranked instances. The
 * fixture sets up one role and a small instance table that the tests share, and Pass records
 * progress in the store that the lookups read. Many expected names are language keys, since these
 * tables have no texts for them.
 */
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/time/DateTime.h"
#include "cs/cs_instance.pb.h"
#include "data/DropRecords.h"
#include "data/TableEnums.h"
#include "data/Tables.h"
#include "data/data_area_shade.pb.h"
#include "data/data_battle.pb.h"
#include "data/data_daily_activity.pb.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_chapter.pb.h"
#include "data/data_instance_diffpram.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_instancerank_diffpram.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildRoles.h"

namespace {

// The role's job is 1001, whose bit is 1.
class InstancesTest : public TablesTest {
 protected:
  using Ids = std::vector<int32>;

  InstancesTest() {
    store->RoleBaseInfo->set_role_job(1001);
    // Makes difficulty 1 the current one, which the lookups without a difficulty of their own go
    // by.
    store->SetMapWorld(1);
    Put<Data::RoleInit>("role_init", {"role_job: 1001 job_index: 1", "role_job: 1002 job_index: 2"});
    // job_sign is a set of bits: 2 is for job 1002 alone, 1 for job 1001 and 3 for both. Ids
    // repeat across jobs and difficulties, so an id alone doesn't name a row.
    Put<Data::Instance>(
        "instance", {"id: 1 diffcult: 1 job_sign: 2 chapter_id: 5 lv_name: 'other'",
                     "id: 1 diffcult: 1 job_sign: 3 chapter_id: 5 lv_name: 'one' pre_instance_id: '0'",
                     "id: 2 diffcult: 1 job_sign: 1 chapter_id: 5 lv_name: 'two' pre_instance_id: '1'",
                     "id: 3 diffcult: 1 job_sign: 1 chapter_id: 5 lv_name: 'three' pre_instance_id: '1;2'",
                     "id: 2 diffcult: 2 job_sign: 1 chapter_id: 5 lv_name: 'two' pre_instance_id: '2,1;2;9'",
                     "id: 4 diffcult: 2 job_sign: 1 chapter_type: 4", "id: 5 diffcult: 2 job_sign: 1 chapter_type: 5"});
  }

  void Pass(int32 id) {
    // A reference into the map, so the chapter made on first use is stored there, and later calls
    // add to the same one.
    auto& chapter = store->DictInstInfos[Proto::CS::IT_General][5];
    if (!chapter) chapter = MakeShared<Proto::CS::InstanceChapterInfo>();
    auto* info = chapter->add_instance_list();
    info->set_instance_id(id);
    info->set_pass_star(static_cast<Proto::Com::InstanceStar>(3));
  }

  const Ptr<NetDataMgr> store = Store();
  Console::Recording log;
};

// Keeps the order of the rows, so the comparisons check the order too.
template <class T>
std::vector<int32> IdsOf(const Rows<T>& rows) {
  std::vector<int32> ids;
  for (auto row : rows) ids.push_back(row->id());
  return ids;
}

}  // namespace

TEST_F(InstancesTest, RowsByJobAndDifficulty) {
  // The first row with id 1 is skipped, as its job_sign 2 lacks the role's bit.
  EXPECT_EQ(data->GetInstById(1, -1)->lv_name(), "one");
  EXPECT_EQ(data->GetInstByIdByJob(1, 1002, 1)->lv_name(), "other");
  EXPECT_EQ(data->GetInstById(2, 3)->diffcult(), 1);  // without a row of that difficulty: any
  EXPECT_FALSE(data->GetInstById(4, 1));
  // Unlike GetInstById, this lookup doesn't fall back to another difficulty.
  EXPECT_FALSE(data->GetInstByIdByDiff(2, 3));
  EXPECT_FALSE(data->GetInstByIdByJob(2, 1002, 2));
  EXPECT_EQ(data->GetChapterTypeById(77), Proto::CS::IT_Base);
  EXPECT_EQ(data->GetFirstInstanceInChapter(6), -1);
  // Instances 1 and 2 have two rows each, but job and difficulty leave one, so each id appears
  // once.
  EXPECT_EQ(IdsOf(data->GetInstanceChapterByChapterId(5)), (Ids{1, 2, 3}));
}

TEST_F(InstancesTest, WhatMustBePassed) {
  EXPECT_FALSE(data->GetPreInstancesByInst("0"));
  // A part is an id, or an id and a difficulty as in "2,2". 9 has no row and is left out, and the
  // text "0" above means that nothing is needed.
  EXPECT_EQ(IdsOf(*data->GetPreInstancesByInst("2,2;1;9")), (Ids{2, 1}));
  EXPECT_EQ(data->GetInstNameWithDiff(data->GetInstById(2, 2)), "LevelWorldPrefix2·two");

  auto next = [&] { return IdsOf(data->GetNextInstancesByInst(data->GetInstById(1, 1))); };
  // Instance 1 counts as passed here without a record. That opens 2, while 3 also needs 2 and
  // follows only after Pass(2).
  EXPECT_EQ(next(), (Ids{2}));
  Pass(2);
  EXPECT_EQ(next(), (Ids{2, 3}));
}

TEST_F(InstancesTest, HowFarAnotherRoleIs) {
  Put<Data::AreaShade>("area_shade", {"chapter_id: 5"});
  ResGuildRoleInfo info;
  EXPECT_FALSE(data->GetCurrInstance(info));
  info.LowDiff = R"({"instanceInfo":[{"instanceId":1,"passStar":"1,1"},{"instanceId":2,"passStar":""}]})";
  // Instance 2 is listed with no stars, so the role has come only as far as 1. In the next text it
  // has some, and 2 is the answer.
  EXPECT_EQ(data->GetCurrInstance(info)->id(), 1);
  info.LowDiff = R"({"instanceInfo":[{"instanceId":1,"passStar":"1"},{"instanceId":2,"passStar":"3"}]})";
  EXPECT_EQ(data->GetCurrInstance(info)->id(), 2);
}

TEST_F(InstancesTest, DailyLevelsAndChapterRewards) {
  Put<Data::DailyActivity>("daily_activity", {"week: 1 instance_id: '4,5'", "week: 7 instance_id: '5'"});
  DateTime::SetUtcNow(DateTime(2024, 5, 5, 12));  // a Sunday
  // This gives the levels of all days, each once. By type only today's are given: Sunday is week 7
  // with level 5 alone, so type 4 is empty.
  EXPECT_EQ(IdsOf(data->GetDailyInstances()), (Ids{4, 5}));
  EXPECT_EQ(IdsOf(data->GetDailyInstancesByType(5)), (Ids{5}));
  EXPECT_TRUE(data->GetDailyInstancesByType(4).empty());

  Put<Data::InstanceChapter>("instance_chapter", {"id: 5 mid_star_chest: '7$2;1001$8$3;1002$9$4;6'"});
  // The 2 selects the middle chest. Its first part, 7$2, is for everyone and 1001$8$3 for this
  // job: item 8, three times. The part for job 1002 and the 6 without a count are left out.
  auto rewards = data->GetInstanceChapterRewards(5, 2, 1001);
  ASSERT_EQ(rewards.size(), 2u);
  EXPECT_EQ(rewards[1].id, 8);
  EXPECT_EQ(rewards[1].Count, 3);
  EXPECT_TRUE(data->GetInstanceChapterRewards(5, 4, 1001).empty());
}

TEST_F(InstancesTest, FunctionsOpenStepByStep) {
  Put<Data::FunctionOpen>("function_open",
                          {"function_id: 1 role_level: 50", "function_id: 2 role_level: -1 front_show: 1",
                           "function_id: 3 role_level: 10 front_show: 1 type: 1 type_param: '1;x;1,2;1,9'",
                           "function_id: 4 role_level: 10 front_show: -1 type: 2 type_param: '70,71,72,73'"});
  store->RoleBaseInfo->set_level(9);
  std::string tips;
  // Open at level 9 although the row says 50, because without front_show its level isn't looked
  // at.
  EXPECT_TRUE(data->IsFunctionOpen(1));
  EXPECT_FALSE(data->IsFunctionOpen(2));
  EXPECT_FALSE(data->IsFunctionOpen(99));
  EXPECT_FALSE(data->IsFunctionOpen(FunctionType::Mail, tips));
  // The level is too low and instance 2 of difficulty 1, the part "1,2", isn't passed; the tips
  // name both.
  EXPECT_EQ(tips, "UIDailyLevel_PreRoleLevel，function_openTips、LevelWorldPrefix1·two】[-]");
  data->RefreshFunctionOpen();
  // Despite its name, this set holds a function that is still closed: 3 lacks its level.
  EXPECT_TRUE(data->unlockFuntions.contains(3));

  store->RoleBaseInfo->set_level(10);
  Pass(1);
  Pass(2);
  EXPECT_FALSE(data->IsFunctionOpen(FunctionType::Mail, tips));  // instance 9 has no name to show
  EXPECT_EQ(tips, "");
  EXPECT_TRUE(data->IsFunctionOpen(FunctionType::Role, tips));  // quests that were never accepted count as done
  EXPECT_TRUE(data->IsFunctionShow(FunctionType::Role));
  store->RoleBaseInfo->set_level(9);
  // With front_show -1 the function is visible only while it is open, so losing the level hides it
  // again.
  EXPECT_FALSE(data->IsFunctionShow(FunctionType::Role));
}

TEST_F(InstancesTest, RankedMonsters) {
  Put<Data::InstanceDiffpram>(
      "instance_diffpram",
      {"instance_id: 1 diffcult: 1 hp: 9", "instance_id: 1 diffcult: 1 hp: 2 atk: 3 defence_pen: 4 CritRating: 5"});
  Put<Data::InstancerankDiffpram>("instancerank_diffpram", {"rank_id: 5 hp: 1.5 defence_pen: 2", "rank_id: 6"});
  // Without a matching row the factors are 1, so that multiplying by them changes nothing.
  EXPECT_EQ(data->GetInstanceDiffparm(0, 1, 1, 0)->hp(), 1);
  // Two rows match; without a rank the first one is used, with a rank the second.
  EXPECT_EQ(data->GetInstanceDiffparm(1, 1, 1, 0)->hp(), 9);
  EXPECT_EQ(data->GetInstanceDiffparm(1, 2, 1, 5)->defence_pen(), 1);
  auto factors = data->GetInstanceDiffparm(1, 1, 1, 5);
  // The rank's row multiplies the table's: 2 * 1.5 = 3 for hp and 4 * 2 = 8 for defence_pen. Its
  // atk isn't set and counts as 0, so 3 * 0 = 0. CritRating isn't multiplied and stays 5.
  EXPECT_EQ(factors->hp(), 3);
  EXPECT_EQ(factors->atk(), 0);
  EXPECT_EQ(factors->defence_pen(), 8);
  EXPECT_EQ(factors->critrating(), 5);
  EXPECT_EQ(data->GetInstanceDiffparm(1, 1, 1, 7)->hp(), 2);  // the table's row is as it was

  // The lookup goes through several tables: instance 9 has scenes 70 and 71, both lead to battle 1
  // of level 3, its groups name foes 11 and 12, and their roleID leads to the monster's type.
  Put<Data::Instance>("ranked", {"id: 9 diffcult: 1 job_sign: 1 level_cfg_id: '70;71'"});
  // Makes the story levels come from the table put in above instead of the one the other tests
  // use.
  data->_storyLevelList.Replace("/data/excel/ranked");
  Put<Data::SceneCfg>("scene_cfg", {"id: 70 level: 3 battle_id: '1'", "id: 71 level: 3 battle_id: '1'"});
  Put<Data::Battle>("battle", {"id: 1 level: 3 monsterGroupID: '11,12,11'"});
  Put<Data::Foe>("foe", {"id: 11 roleID: 101", "id: 12 roleID: 102"});
  Put<Data::MonsterProperty>("monster_property", {"id: 101 monster_type: 1", "id: 102 monster_type: 3"});
  Put<Data::InstanceRank>("instance_rank",
                          {"level_id: 9 diffcult: 1 rank_id: 4 monster_entry: '1;1;4' monster_tag: '50;51;52' "
                           "boss_entry: '1;2;2' boss_tag: '60' level_entry: '1;1;1'"});
  Put<Data::EntryDropWeight>("entry_drop_weight", {"id: 1 weight: '31$5;32;33$4;34'"});
  // There is no row for rank 101, so the result is null.
  EXPECT_FALSE(data->GetInstRankMonsterInfo(9, 1, 101, 7));
  auto first = data->GetInstRankMonsterInfo(9, 1, 4, 7);
  EXPECT_EQ(first->monsterEntry.size(), 2u);
  EXPECT_EQ(first->bossTag, 60);
  EXPECT_EQ(first->boss_entrys.size(), 2u);
  // Both entries come from the same weight row, but one must not be drawn twice.
  EXPECT_NE(first->boss_entrys[0], first->boss_entrys[1]);
  EXPECT_EQ(first->level_entrys.size(), 1u);
  // The same arguments give the very object drawn before, not an equal copy.
  EXPECT_EQ(data->GetInstRankMonsterInfo(9, 1, 4, 7), first);

  // Another seed draws anew; the same one gives the same on every device.
  EXPECT_NE(data->GetInstRankMonsterInfo(9, 1, 4, 8), first);
  auto again = data->GetInstRankMonsterInfo(9, 1, 4, 7);
  // Only the last draw is kept, so seed 7 was drawn anew after seed 8. first is still held, so the
  // new object can't have its address; the contents below have to be equal all the same.
  EXPECT_NE(again, first);
  EXPECT_EQ(again->GetMonsterTagByFoeId(11), first->GetMonsterTagByFoeId(11));
  EXPECT_EQ(*again->GetMonsterEntryByFoeId(11), *first->GetMonsterEntryByFoeId(11));
  EXPECT_EQ(again->level_entrys, first->level_entrys);
  // Seed 0 is kept like the others: the second call returns the object of the first.
  EXPECT_EQ(data->GetInstRankMonsterInfo(9, 1, 4, 0), data->GetInstRankMonsterInfo(9, 1, 4, 0));
}
