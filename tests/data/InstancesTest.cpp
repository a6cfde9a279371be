#include "app/AppGlobal.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/DateTime.h"
#include "cs/cs_instance.pb.h"
#include "data/DropRecords.h"
#include "data/TableEnums.h"
#include "data/Tables.h"
#include "data/data_area_shade.pb.h"
#include "data/data_daily_activity.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_chapter.pb.h"
#include "data/data_role_init.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildRoles.h"

namespace {

// The role's job is 1001, whose bit is 1.
class InstancesTest : public TablesTest {
 protected:
  using Ids = std::vector<int32>;

  InstancesTest() {
    store->RoleBaseInfo->set_role_job(1001);
    store->SetLevelDif(1);
    Put<Data::RoleInit>("role_init", {"role_job: 1001 job_index: 1", "role_job: 1002 job_index: 2"});
    Put<Data::Instance>(
        "instance", {"id: 1 diffcult: 1 job_sign: 2 chapter_id: 5 lv_name: 'other'",
                     "id: 1 diffcult: 1 job_sign: 3 chapter_id: 5 lv_name: 'one' pre_instance_id: '0'",
                     "id: 2 diffcult: 1 job_sign: 1 chapter_id: 5 lv_name: 'two' pre_instance_id: '1'",
                     "id: 3 diffcult: 1 job_sign: 1 chapter_id: 5 lv_name: 'three' pre_instance_id: '1;2'",
                     "id: 2 diffcult: 2 job_sign: 1 chapter_id: 5 lv_name: 'two' pre_instance_id: '2,1;2;9'",
                     "id: 4 diffcult: 2 job_sign: 1 chapter_type: 4", "id: 5 diffcult: 2 job_sign: 1 chapter_type: 5"});
  }

  void Pass(int32 id) {
    auto& chapter = store->DictInstInfos[Proto::CS::IT_General][5];
    if (!chapter) chapter = MakeShared<Proto::CS::InstanceChapterInfo>();
    auto* info = chapter->add_instance_list();
    info->set_instance_id(id);
    info->set_pass_star(static_cast<Proto::Com::InstanceStar>(3));
  }

  const Ptr<NetDataMgr> store = AppGlobal::NetData();
  Console::Recording log;
};

template <class T>
std::vector<int32> IdsOf(const Rows<T>& rows) {
  std::vector<int32> ids;
  for (auto row : rows) ids.push_back(row->id());
  return ids;
}

}  // namespace

TEST_F(InstancesTest, RowsByJobAndDifficulty) {
  EXPECT_EQ(data->GetInstById(1, -1)->lv_name(), "one");
  EXPECT_EQ(data->GetInstByIdByJob(1, 1002, 1)->lv_name(), "other");
  EXPECT_EQ(data->GetInstById(2, 3)->diffcult(), 1);  // without a row of that difficulty: any
  EXPECT_FALSE(data->GetInstById(4, 1));
  EXPECT_FALSE(data->GetInstByIdByDiff(2, 3));
  EXPECT_FALSE(data->GetInstByIdByJob(2, 1002, 2));
  EXPECT_EQ(data->GetChapterTypeById(77), Proto::CS::IT_Base);
  EXPECT_EQ(data->GetFirstInstanceInChapter(6), -1);
  EXPECT_EQ(IdsOf(data->GetInstanceChapterByChapterId(5)), (Ids{1, 2, 3}));
}

TEST_F(InstancesTest, WhatMustBePassed) {
  EXPECT_FALSE(data->GetPreInstancesByInst("0"));
  EXPECT_EQ(IdsOf(*data->GetPreInstancesByInst("2,2;1;9")), (Ids{2, 1}));
  EXPECT_EQ(data->GetInstNameWithDiff(data->GetInstById(2, 2)), "LevelWorldPrefix2·two");

  auto next = [&] { return IdsOf(data->GetNextInstancesByInst(data->GetInstById(1, 1))); };
  EXPECT_EQ(next(), (Ids{2}));
  Pass(2);
  EXPECT_EQ(next(), (Ids{2, 3}));
}

TEST_F(InstancesTest, HowFarAnotherRoleIs) {
  Put<Data::AreaShade>("area_shade", {"chapter_id: 5"});
  ResGuildRoleInfo info;
  EXPECT_FALSE(data->GetCurrInstance(info));
  info.LowDiff = R"({"instanceInfo":[{"instanceId":1,"passStar":"1,1"},{"instanceId":2,"passStar":""}]})";
  EXPECT_EQ(data->GetCurrInstance(info)->id(), 1);
  info.LowDiff = R"({"instanceInfo":[{"instanceId":1,"passStar":"1"},{"instanceId":2,"passStar":"3"}]})";
  EXPECT_EQ(data->GetCurrInstance(info)->id(), 2);
}

TEST_F(InstancesTest, DailyLevelsAndChapterRewards) {
  Put<Data::DailyActivity>("daily_activity", {"week: 1 instance_id: '4,5'", "week: 7 instance_id: '5'"});
  DateTime::SetUtcNow(DateTime(2024, 5, 5, 12));  // a Sunday
  EXPECT_EQ(IdsOf(data->GetDailyInstances()), (Ids{4, 5}));
  EXPECT_EQ(IdsOf(data->GetDailyInstancesByType(5)), (Ids{5}));
  EXPECT_TRUE(data->GetDailyInstancesByType(4).empty());

  Put<Data::InstanceChapter>("instance_chapter", {"id: 5 mid_star_chest: '7$2;1001$8$3;1002$9$4;6'"});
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
  EXPECT_TRUE(data->IsFunctionOpen(1));
  EXPECT_FALSE(data->IsFunctionOpen(2));
  EXPECT_FALSE(data->IsFunctionOpen(99));
  EXPECT_FALSE(data->IsFunctionOpen(FunctionType::Mail, tips));
  EXPECT_EQ(tips, "UIDailyLevel_PreRoleLevel，function_openTips、LevelWorldPrefix1·two】[-]");
  data->RefreshFunctionOpen();
  EXPECT_TRUE(data->unlockFuntions.contains(3));

  store->RoleBaseInfo->set_level(10);
  Pass(1);
  Pass(2);
  EXPECT_FALSE(data->IsFunctionOpen(FunctionType::Mail, tips));  // instance 9 has no name to show
  EXPECT_EQ(tips, "");
  EXPECT_TRUE(data->IsFunctionOpen(FunctionType::Role, tips));  // quests that were never accepted count as done
  EXPECT_TRUE(data->IsFunctionShow(FunctionType::Role));
  store->RoleBaseInfo->set_level(9);
  EXPECT_FALSE(data->IsFunctionShow(FunctionType::Role));
}
