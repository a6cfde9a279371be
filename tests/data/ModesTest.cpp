/*
 * Checks the lookups behind nests, ranks, recipes, prices, quests, guilds and npcs. Each test puts
 * tables with a few rows in place and asks the data object, whose answers also depend on the
 * player's store, the server time and the difficulty mode. Where these matter the test changes
 * them between two questions, so the order of the lines counts. Most rows sit at the edge of a
 * range or repeat a key, to show which one is chosen.
 */
#include "account/ProxyUser.h"
#include "com/com_item.pb.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_compound.pb.h"
#include "data/DropRecords.h"
#include "data/TableEnums.h"
#include "data/Tables.h"
#include "data/data_compound_equip.pb.h"
#include "data/data_compound_gem.pb.h"
#include "data/data_death_tips.pb.h"
#include "data/data_diamond_store_price.pb.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_evo_froge.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_fashion_type.pb.h"
#include "data/data_global.pb.h"
#include "data/data_guild.pb.h"
#include "data/data_guild_item_produced.pb.h"
#include "data/data_item.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_multiplayer_nest_variable.pb.h"
#include "data/data_npc_func.pb.h"
#include "data/data_quest.pb.h"
#include "data/data_rank_stage.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_role_vip.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_talk.pb.h"
#include "data/data_warrior_trial_rank.pb.h"
#include "data/data_warrior_trial_score_rank.pb.h"
#include "net/NetDataMgr.h"
#include "xml_data/data_PVP_Rank.pb.h"

namespace {

class ModesTest : public TablesTest {
 protected:
  using Ids = std::vector<int32>;
  // The test changes this store directly, and the data object sees the changes at its next answer.
  const Ptr<NetDataMgr> store = Store();
  Console::Recording log;
};

// Turns a null row into 0, so a failed lookup shows up as a wrong id and not as a crash.
template <class T>
int32 Id(Ptr<T> row) {
  return row ? row->id() : 0;
}

}  // namespace

TEST_F(ModesTest, NestsAndFloors) {
  Put<Data::MultiplayerNest>("multiplayer_nest", {"id: 1 mode: 3 difficulty: 1", "id: 2 mode: 3 difficulty: 4",
                                                  "id: 3 mode: 3 difficulty: 4", "id: 4 mode: 3 hard_mode: 1"});
  // Rows 2 and 3 share the highest difficulty, 4, and the first of them is taken.
  EXPECT_EQ(Id(data->GetMultiplayNestByMaxDiff(3, 0)), 2);
  // Row 4 is the only one with hard_mode 1, but its difficulty is 0, which doesn't count as a
  // highest one.
  EXPECT_FALSE(data->GetMultiplayNestByMaxDiff(3, 1));
  EXPECT_EQ(data->GetMultiplayerNestIdByModeDiff(3, 2, 0), 0);

  Put<Data::Global>("global", {"id: 40054 value: '3'", "id: 40056 value: '2'"});
  // Asked before GetServerTime has been given a time; the answer is 0.
  EXPECT_EQ(data->GetMultiplayNestRewardMaxCount(TeamBattleInstType::Plot), 0);
  // The new path can be set before its file exists, as the file is read only when a row is needed.
  data->_multiplayerNestVariableList.Replace("/data/excel/variable");
  Put<Data::MultiplayerNestVariable>("variable", {"difficulty4_num: 6"});
  EXPECT_EQ(data->GetMultiplayNestMaxNumByDiff(4), 6);
  // The row says nothing for difficulty 5, and the answer is 10.
  EXPECT_EQ(data->GetMultiplayNestMaxNumByDiff(5), 10);
  // The number is midnight in UTC, so the server's clock runs eight hours ahead of it.
  constexpr int64 kSunday = 1'714'867'200, kDay = 86'400;  // the 5th of May 2024, 8 o'clock at the server
  ProxyUser::Instance()->GetServerTime(kSunday);
  // Sunday adds the second global value to the first, 3 + 2 = 5. A day later only the 3 is left.
  EXPECT_EQ(data->GetMultiplayNestRewardMaxCount(TeamBattleInstType::Plot), 5);
  ProxyUser::Instance()->GetServerTime(kSunday + kDay);
  EXPECT_EQ(data->GetMultiplayNestRewardMaxCount(TeamBattleInstType::Plot), 3);

  store->RoleBaseInfo->set_role_job(1001);
  Put<Data::RoleInit>("role_init", {"role_job: 1001 job_index: 2"});
  Put<Data::EndlessCloister>("endless_cloister", {"id: 1 job_sign: 1 has_mystery_room: true", "id: 1 job_sign: 3",
                                                  "id: 2 job_sign: 3 has_mystery_room: true"});
  // The job of the role has job_index 2, which leads to the rows with job_sign 3. The room on
  // floor 1 belongs to job_sign 1 and doesn't count.
  EXPECT_FALSE(data->IsFloorHasMesteryRoom(1));
  EXPECT_TRUE(data->IsFloorHasMesteryRoom(2));
  EXPECT_FALSE(data->IsFloorHasMesteryRoom(3));
  // Floor 1 has a row for each of two job signs, so three rows make two floors.
  EXPECT_EQ(data->GetFloorCount(EndlessType::skill), 2);
}

TEST_F(ModesTest, RanksAndStages) {
  Put<Data::PVPRank>("pvp_rank", {"rank_id: 11 rank: 1 level: 1", "rank_id: 23 rank: 2 level: 3",
                                  "rank_id: 31 rank: 3 level: 1", "rank_id: 51 rank: 5 level: 1 first_reward: 1",
                                  "rank_id: 41 rank: 4 level: 1 first_reward: 1", "rank_id: 73 rank: 7 level: 3"});
  // Ranks 4 and 5 both have a first reward. Row 51 stands first in the table and is taken,
  // although rank 4 is nearer to 3.
  EXPECT_EQ(data->GetNextRewardList(3, 2)->rank_id(), 51);
  // Row 41 comes later in the table but has a lower rank, and rank 7 has no first reward.
  EXPECT_EQ(data->GetNextRewardList(5, 1), nullptr);

  Put<Data::RankStage>("rank_stage",
                       {"id: 1 min: 1 max: 50", "id: 2 min: 51 max: 60", "id: 3 min: 1 max: 9 if_peakedness: 1"});
  EXPECT_EQ(Id(data->GetRankStageByLevel(55, 0)), 2);
  // A second argument above 0 leads to the if_peakedness row whatever its min and max say. So does
  // level 70, which is beyond the ordinary stages.
  EXPECT_EQ(Id(data->GetRankStageByLevel(55, 3)), 3);
  EXPECT_EQ(Id(data->GetRankStageByLevel(70, 0)), 3);
  // The list holds the ordinary stages up to the one with the level, so 55 gives stages 1 and 2.
  // Level 70 is in none of them, and here nothing takes their place.
  EXPECT_EQ(data->GetRankStageByLevels(55, 0).size(), 2u);
  EXPECT_EQ(data->GetRankStageByLevels(5, 0).size(), 1u);
  EXPECT_TRUE(data->GetRankStageByLevels(70, 0).empty());

  Put<Data::WarriorTrialScoreRank>("warrior_trial_score_rank",
                                   {"rank_id: 1 rank_score: 10", "rank_id: 2 rank_score: 100"});
  EXPECT_FALSE(data->GetWarriorTrialScoreRank(5));
  // A score gets the highest row it has reached: 99 still has the row of 10. Below the first row
  // the answer is null.
  EXPECT_EQ(data->GetWarriorTrialScoreRank(99)->rank_id(), 1);
  EXPECT_EQ(data->GetWarriorTrialScoreRank(100)->rank_id(), 2);
  Put<Data::WarriorTrialRank>("warrior_trial_rank",
                              {"rank_id: 1 rank: 1", "rank_id: 2 rank: 10", "rank_id: 3 rank: 50"});
  // Ranks work the other way round: 7 belongs to the next row at or above it, 10, and 51 is past
  // the last.
  EXPECT_EQ(data->GetWarriorTrialRank(7)->rank_id(), 2);
  EXPECT_FALSE(data->GetWarriorTrialRank(51));
}

TEST_F(ModesTest, RecipesAndPrices) {
  Put<Data::CompoundGem>("compound_gem", {"id: 9 type: 3", "id: 5 type: 3 level: 1", "id: 9 type: 3",
                                          "id: 5 type: 3 level: 2 item_id: 7 item_num: 2", "id: 1 type: 2"});
  // The types come sorted and without repeats, whatever the order of the rows.
  EXPECT_EQ(data->GetCompoundGemTypes(), (Ids{2, 3}));
  auto gems = data->GetCompoundGemsByType(3);
  // Four rows have type 3, but the two with id 9 are alike and count once. The two with id 5
  // differ in level and both stay. Sorted by id, 9 comes last.
  ASSERT_EQ(gems.size(), 3u);
  EXPECT_EQ(gems[2]->id(), 9);
  // Id 5 has two rows, and the later one with level 2 is found.
  EXPECT_EQ(data->GetCompoundData(Proto::CS::CM_Gem, 5)->Level, 2);
  Put<Data::CompoundEquip>("compound_equip",
                           {"id: 1 item_id_num1: '5001,3' require_level: 20",
                            "id: 2 item_id_num1: '5001,3,1' require_level: 10", "id: 3 require_level: 20"});
  EXPECT_EQ(data->CompoundEquipLevelList(), (Ids{10, 20}));
  EXPECT_EQ(data->getCompoundEquipData(1)->Materials.at(0).Count, 3);
  // A material needs exactly an id and a count. Three numbers give none, but the recipe itself is
  // still found.
  EXPECT_TRUE(data->getCompoundEquipData(2)->Materials.empty());
  EXPECT_FALSE(data->getCompoundEquipData(4));
  Put<Data::EvoFroge>("evo_froge", {"id: 1 consum_id: 1 consum_count: 5 consum3_id: 3 consum3_count: 2"});
  // The second place for a material is empty and is skipped, so the third becomes the second of
  // the list.
  EXPECT_EQ(data->GetCastingData(Proto::CS::CM_Evolution, 1)->size(), 2u);
  // For CM_Master the number isn't the id of a row: it comes back as the count.
  EXPECT_EQ(data->GetCastingData(Proto::CS::CM_Master, 2500)->at(0).Count, 2500);

  Put<Data::DiamondStorePrice>("diamond_store_price",
                               {"price_id: 1 buy_count: 1 price: 10", "price_id: 1 buy_count: 5 price: 20"});
  // The price is that of the highest buy_count reached: 4 purchases still cost 10, and from 5 on
  // it is 20. Below the first step the answer is -1.
  const int32 cases[][2] = {{0, -1}, {4, 10}, {5, 20}, {99, 20}};
  for (auto [count, price] : cases) EXPECT_EQ(data->GetDiamondPricebyPidAndBuyCount(1, count), price);
  Put<Data::RoleVip>("role_vip",
                     {"vip_level: 2 has_chest: true chest_item: '3001$2;'", "vip_level: 3 multi_refine: true"});
  // Without VIP info in the store the chest is empty, even though the table has one.
  EXPECT_TRUE(data->GetVipChestByLv(2).empty());
  store->RoleVipInfo = MakeShared<Proto::Com::VIPInfo>();
  // Item and count follow each other in one flat list.
  EXPECT_EQ(data->GetVipChestByLv(2), (Ids{3001, 2}));
  EXPECT_EQ(data->GetMultiRefineOpenLv(), 3);
}

TEST_F(ModesTest, SoulCoreLevels) {
  Put<Data::SoulcoreExp>("soulcore_exp", {"star_level: 1 soulcore_level: 15 quality: 2 gold_cost: 1",
                                          "star_level: 1 soulcore_level: 20 quality: 2 gold_cost: 2",
                                          "star_level: 2 soulcore_level: 20 quality: 2 gold_cost: 3"});
  // Star, level and quality must all match. Level 20 exists for both stars, and the cost tells
  // which row was found.
  const int32 cases[][3] = {{1, 15, 1}, {1, 20, 2}, {2, 20, 3}};
  for (auto [star, level, cost] : cases) EXPECT_EQ(data->GetSoulcoreExpInfo(star, level, 2)->gold_cost(), cost);
  EXPECT_EQ(data->GetSoulcoreMaxLvInStar(1, 2), 20);
  // A star without rows has 0 as its highest level.
  EXPECT_EQ(data->GetSoulcoreMaxLvInStar(3, 2), 0);
}

TEST_F(ModesTest, TalksAndAdvice) {
  Put<Data::Talk>(
      "talk", {"talk_id: 11 next_talk_id: 12 talk_content: 'lost'", "talk_id: 10 next_talk_id: 12 talk_content: 'a'",
               "talk_id: 12 next_talk_id: 11 talk_content: 'b'"});
  // The chain goes from 10 to 12 and ends there, as talk 11 stands earlier in the table. If that
  // step back were taken, 11 and 12 would lead to each other without end.
  EXPECT_EQ(data->GetAllTalkByBgID(10), (std::vector<std::string>{"a", "b"}));
  Put<Data::DeathTips>("death_tips", {"id: 1 tips_type: 1 boss_time_greater: 50 boss_time_less: -1 boss_hp_less: 30",
                                      "id: 2 tips_type: 1 boss_time_less: 60 boss_hp_less: -1"});
  // The shares become percentages: 50 for the time and 25 for the health. Tip 1 fits, as 50 is
  // enough for boss_time_greater and -1 sets no upper limit on the time. In boss_hp_less -1 isn't
  // such a wildcard, so tip 2 doesn't fit.
  EXPECT_EQ(data->GetDeathTipsByType(0.5f, 0.25f, 1).size(), 1u);
  EXPECT_TRUE(data->GetDeathTipsByType(0.5f, 0.31f, 1).empty());
}

TEST_F(ModesTest, Quests) {
  Put<Data::Quest>("quest", {"id: 30 type: 1 chapter_index: 2 accept_cond_type1: 10801 accept_cond_val1: 20",
                             "id: 20 type: 1 chapter_index: 2 complete_cond_type0: 5", "id: 25 type: 3"});
  // Comes before the static lookups below, which have only this data to work on.
  data->checkLoadTaskData(RoleTypeIdEnum::Id_1001);
  // Quest 30 has 20 in its condition for acceptance and follows it, although it stands first in
  // the table.
  EXPECT_EQ(Id(DataManager::GetNextStoryTaskById(20)), 30);
  EXPECT_EQ(Id(DataManager::GetPreStoryTaskById(30)), 20);
  EXPECT_EQ(Id(DataManager::GetFristStoryTaskByChapterIndex(2)), 20);
  // The chapter has two quests but only one counts; 20 alone has a complete_cond_type0.
  EXPECT_EQ(DataManager::GetTotalStoryTaskByChapterIndex(2), 1);

  auto pending = MakeShared<Proto::Com::PendingQuestInfo>();
  pending->set_data_id(25);
  store->mLstDailyTaskInDoing = {pending};
  EXPECT_EQ(data->GetQuestStatus(25, 1001), QuestStatus::Go);
  // The store shares this object, so the change is seen without putting it in again.
  pending->set_is_completed(true);
  EXPECT_EQ(data->GetQuestStatus(25, 1001), QuestStatus::CanCompleted);
  // The list of completed ids outranks the pending entry, which is still there.
  store->TaskCompleteIds = {25};
  EXPECT_EQ(data->GetQuestStatus(25, 1001), QuestStatus::HaveCompleted);
  // A quest that is neither pending nor completed is Unknown, just like one without a row, but
  // only the latter is logged.
  EXPECT_EQ(data->GetQuestStatus(30, 1001), QuestStatus::Unknown);
  EXPECT_EQ(data->GetQuestStatus(99, 1001), QuestStatus::Unknown);
  EXPECT_TRUE(log.Has("There is no quest 99"));
}

TEST_F(ModesTest, AHarderModeHasTablesOfItsOwn) {
  Put<Data::MonsterProperty>("monster_property", {"id: 1 name: 'rat'"});
  Put<Data::MonsterProperty>("monster_property_hard", {"id: 1 name: 'king rat'"});
  Put<Data::SkillHurt>("skill_hurt", {"id: 5 skill_level: 1"});
  Put<Data::SkillHurt>("skill_hurt_hard", {"id: 6 skill_level: 1"});
  data->loadSkillHurtData();
  auto rat = data->GetMonsterProperty(1);
  // Changing the mode switches to the files ending in _hard, and mode 0 switches back.
  data->SetDataDifficultyMode(1);
  EXPECT_EQ(data->GetMonsterProperty(1)->name(), "king rat");
  EXPECT_EQ(rat->name(), "rat");  // for those who hold it
  // The skill data follows the mode without another call of loadSkillHurtData.
  EXPECT_TRUE(data->GetSkillHurt(6, 1));
  data->SetDataDifficultyMode(0);
  EXPECT_EQ(data->GetMonsterProperty(1)->name(), "rat");
  EXPECT_FALSE(data->GetSkillHurt(6, 1));
}

TEST_F(ModesTest, GuildsFashionsAndNpcs) {
  Put<Data::Guild>("guild", {"guild_level: 3", "guild_level: 5 guild_drunkery: true", "guild_level: 9"});
  EXPECT_EQ(data->GetGuildDanceOpenLevel(), 5);
  // None of these rows says anything about a library, and the answer is the last level, 9.
  EXPECT_EQ(data->GetGuildLibraryOpenLevel(), 9);
  Put<Data::GuildItemProduced>("guild_item_produced", {"level_threshold: 10", "level_threshold: 20"});
  // Takes the first threshold at or above the level, and the last row for levels beyond them all.
  EXPECT_EQ(data->GetGuildItemProducedByLevel(15)->level_threshold(), 20);
  EXPECT_EQ(data->GetGuildItemProducedByLevel(35)->level_threshold(), 20);

  Put<Data::FashionInfo>("fashion_info", {"fashion_id: 1 fashion_type: 4 state_limit: '1,2' job_limit: '1002'",
                                          "fashion_id: 2 fashion_type: 4 state_limit: '2' unlock_price: '77,5'"});
  Put<Data::Item>("item", {"id: 77 type: 17", "id: 78 type: 4 effect_value: 1", "id: 79"});
  // Item 77 is found through the unlock_price of fashion 2, item 78 through its effect_value of 1.
  // Item 79 has neither link.
  EXPECT_EQ(data->GetFashionDataByItem(data->GetItemInfo(77))->fashion_id(), 2);
  EXPECT_EQ(data->GetFashionDataByItem(data->GetItemInfo(78))->fashion_id(), 1);
  EXPECT_FALSE(data->GetFashionDataByItem(data->GetItemInfo(79)));

  Put<Data::NpcFunc>("npc_func", {"id: 1 open_level_id: '0' close_level_id: '0'",
                                  "id: 2 open_level_id: '2,1001;x' close_level_id: 'x'"});
  // A level id of 0 sets no condition, so function 1 is open and not closed. Function 3 has no row
  // and is treated the same way.
  const int32 cases[][3] = {{1, true, false}, {2, false, true}, {3, true, false}};  // function, open, closed
  for (auto [id, open, closed] : cases) {
    EXPECT_EQ(data->IsNpcFuncOpen(id), open);
    EXPECT_EQ(data->IsNpcFuncClose(id), closed);
  }
}
