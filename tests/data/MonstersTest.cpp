/*
 * Follows the links from a scene to its battles, their foes, the properties of each monster and at
 * last its effects, sounds and camp. The fixture puts the tables of this chain in place before
 * each test, with gaps and repeats in it, so the expected lists show what is skipped, kept twice
 * or counted. The store can replace the scene as the starting point. Scenes, hard modes, sounds
 * and treasure are then checked with a few more tables.
 */
#include "data/TableEnums.h"
#include "data/Tables.h"
#include "data/data_battle.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_level_building.pb.h"
#include "data/data_loadingscene_tips.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_soundCfg.pb.h"
#include "data/data_treasure_up_down.pb.h"
#include "data/data_worldmapSoundCfg.pb.h"
#include "net/NetDataMgr.h"

namespace {

class MonstersTest : public TablesTest {
 protected:
  using Ids = std::vector<int32>;
  using Names = std::vector<std::string>;

  // Foe 99 and the property of monster 102 are absent, so the chain breaks at these two points.
  // Battle 9 belongs to no scene and must not turn up in an answer.
  MonstersTest() {
    Put<Data::SceneCfg>("scene_cfg", {"id: 5 battle_id: '1,,2' scene_info: 'cave' other_effect_ids: '5,,x,7,5'"});
    Put<Data::Battle>("battle", {"id: 1 level: 3 monsterGroupID: '11,12,11'", "id: 1 monsterGroupID: '12'",
                                 "id: 2 level: 3 monsterGroupID: '13,99'", "id: 9 level: 3 monsterGroupID: '12'"});
    Put<Data::Foe>("foe", {"id: 11 roleID: 101 maxMount: 2 sameTimeMount: 1",
                           "id: 12 roleID: 102 maxMount: 5 sameTimeMount: 3", "id: 13 roleID: 101 maxMount: 1"});
    Put<Data::MonsterProperty>("monster_property", {"id: 101 role_res_id: 201"});
    Put<Data::RoleResource>("role_resource", {"id: 201 effect_ids: '8,9' sound_ids: '0,1,2' camp: 4"});
    Put<Data::SoundCfg>("soundcfg", {"id: 1 name: 'roar' audio_event: 'event:{a}bc' audio_bank: 'rats'",
                                     "id: 1 name: 'twin'", "id: 3 name: 'x' audio_event: '}y'"});
  }
};

}  // namespace

TEST_F(MonstersTest, FoesOfABattle) {
  auto foes = data->GetBattleFoeInfoList(1, 3);
  ASSERT_EQ(foes.size(), 3u);
  // A foe named twice in a group is listed twice, as the same object.
  EXPECT_EQ(foes[0], foes[2]);
  // Foe 99 has no row and is left out, so one of the two remains.
  EXPECT_EQ(data->GetBattleFoeInfoList(2, 3).size(), 1u);
  EXPECT_TRUE(data->GetBattleFoeInfoList(2, 4).empty());
  EXPECT_EQ(data->GetCampByProperty_id(101), 4);
  // Monster 102 has no property row and so no way to a camp: -1.
  EXPECT_EQ(data->GetCampByProperty_id(102), -1);
}

TEST_F(MonstersTest, WhatALevelNeeds) {
  Console::Recording log;
  // These are resource ids, one for each foe with a property row: 11 twice and 13 once.
  EXPECT_EQ(data->GetLevelMonsters(5, 3), (Ids{201, 201, 201}));
  // These are monster ids, each repeated sameTimeMount times: 1 for foe 11, 3 for foe 12, 1 for
  // foe 11 again. Foe 13 has 0 and adds nothing.
  EXPECT_EQ(data->GetLevelMonstersAll(5, 3), (Ids{101, 102, 102, 102, 101}));
  auto counts = data->GetLevelAllMonsters(5, 3);
  // Here maxMount is summed up by monster: 2 + 2 + 1 for 101.
  EXPECT_EQ(counts.at(101), 5);
  EXPECT_EQ(counts.at(102), 5);
  // Three monsters share these effects, but each effect is listed once.
  EXPECT_EQ(data->GetLevelEffects(5, 3), (Ids{8, 9}));
  // Text that is no number becomes 0, and the second 5 is dropped.
  EXPECT_EQ(data->GetLevelOtherEffects(5), (Ids{5, 0, 7}));
  // Banks aren't merged across a level: each of the three monsters adds its own. Sounds 0 and 2
  // have no row and add none.
  EXPECT_EQ(data->GetLevelSoundBankInfo(5, 3), (Names{"rats", "rats", "rats"}));
  EXPECT_EQ(data->GetMonsterSoundBankInfo(101), (Names{"rats"}));
  EXPECT_TRUE(data->GetLevelMonsters(6, 3).empty());

  Store()->IsChaosInstance = true;
  Store()->ChaosBattleId = 1;
  // In a chaos instance the battle comes from the store and the scene id is ignored. The answer
  // holds resource ids, one for each time foe 11 is named.
  EXPECT_EQ(data->GetLevelMonstersAll(0, 3), (Ids{201, 201}));
}

TEST_F(MonstersTest, Scenes) {
  Console::Recording log;
  // It is enough that one text contains the other: the path holds cave, and cave holds av.
  EXPECT_TRUE(data->GetLevelCfgByInfoPath("xml/cave.xml"));
  EXPECT_TRUE(data->GetLevelCfgByInfoPath("av"));
  EXPECT_FALSE(data->GetLevelCfgByInfoPath("hut"));
  EXPECT_TRUE(data->GetLevelCfgBySceneName("hut").empty());
  EXPECT_TRUE(log.Has("No scene has the name hut"));
  EXPECT_EQ(data->GetMaincitySceneCfgIdByInstance(1), 1000);
  EXPECT_FALSE(data->GetLoadingSceneDataByID(1));
}

TEST_F(MonstersTest, HardModes) {
  Put<Data::HardmodeExlevel>(
      "hardmode_exlevel", {"hardmode_id: 2 exlevel_min: 5 exlevel_max: 9 hardmode_icon: 'a' hardmode_iconNotbg: 'b'"});
  // The upper end, 9, is still inside the range.
  EXPECT_TRUE(data->GetHardmodeExlevelByTopLevel(9));
  EXPECT_FALSE(data->GetHardmodeExlevelByTopLevel(10));
  // With false the second name is the one from hardmode_iconNotbg. A mode without a row gives an
  // empty name.
  EXPECT_EQ(data->GetHardModeIconName(2, false).second, "b");
  EXPECT_EQ(data->GetHardModeIconName(4, true).second, "");
  EXPECT_EQ(data->GetHardModeNameWithColor(2), "[96cef1]RdmInferno1[-]");
  EXPECT_EQ(data->GetHardModeTextColor(7), "[ffffff]");
  EXPECT_EQ(data->GetHardModeEffectPath(0), "");
}

TEST_F(MonstersTest, Sounds) {
  Console::Recording log;
  // The event is cut after its closing brace. In sound x no opening brace comes before it, so that
  // text stays whole.
  EXPECT_EQ(data->GetSound("roar")->audio_event(), "event:{a}");
  EXPECT_EQ(data->GetSound(1)->name(), "roar");
  // Of two rows with the same id only the first is kept, so the second can't be found by its name
  // either.
  EXPECT_FALSE(data->GetSound("twin"));
  EXPECT_EQ(data->GetSound("x")->audio_event(), "}y");
  EXPECT_TRUE(log.Has("Two sounds share the id 1"));

  Put<Data::WorldmapSoundCfg>("worldmapsoundcfg", {"world_id: 1 chapter_id: 2 sound1_id: 9 sound2_id: 1"});
  Store()->SetMapWorld(2);
  // With the map world at 2, difficulty 0 leads to sound2_id, the roar. Sound 9 has no row, and
  // difficulties 1 and 4 give an empty text.
  EXPECT_EQ(data->GetWorldmapSoundByWorldChapterDiff(1, 2, 0), "event:{a}");
  EXPECT_EQ(data->GetWorldmapSoundByWorldChapterDiff(1, 2, 1), "");
  EXPECT_EQ(data->GetWorldmapSoundByWorldChapterDiff(1, 2, 4), "");
}

TEST_F(MonstersTest, TreasureAndBuildings) {
  Put<Data::TreasureUpDown>("treasure_up_down", {"games: 1 treasure_base: 10 treasure_up_down: 8", "games: 2"});
  EXPECT_EQ(data->GetTreasureChange(TreasureUpDownType::tomb, 5), -1);
  // -53 in units of 10 is -5, rounded toward zero. The row for bell has no base to divide by and
  // gives -1.
  EXPECT_EQ(data->GetTreasureChange(TreasureUpDownType::tomb, -53), -5);
  EXPECT_EQ(data->GetTreasureChange(TreasureUpDownType::bell, -53), -1);
  EXPECT_EQ(data->GetTreasureUpDownNum(TreasureUpDownType::defBoss), -1);

  Put<Data::LevelBuilding>("level_building", {"id: 1 type: 3", "id: 2 type: 2", "id: 3 type: 1"});
  // A row is taken if its type is any of those listed; the third type is left out.
  auto found = data->GetLevelBuildingListByType({LevelBuildingType::Drop, LevelBuildingType::Chest});
  ASSERT_EQ(found.size(), 2u);
  EXPECT_EQ(found[0]->id(), 1);
}
