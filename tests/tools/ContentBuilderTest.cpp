/*
 * Builds game content from small source folders and checks what the builder says about them. A
 * test writes tables, prefabs, XML or sound files, calls build() and compares the mistakes, each
 * told as file, line and text, and sometimes the remarks, which don't count as mistakes. Other
 * tests call the functions that complete a file from the one it is like, or read a table text
 * directly. The files of a test refer to each other, so changing one row can bring or remove
 * mistakes elsewhere.
 */
#include "tools/ContentBuilder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/scene/Device.h"
#include "tools/ActionFiles.h"
#include "tools/TableText.h"

namespace {

struct ContentBuilder : testing::Test {
  const std::string source = Device::persistentPath + "/source", target = Device::persistentPath + "/content";

  void TearDown() override { std::filesystem::remove_all(source); }

  // Makes the folders on the way. Writing a file again replaces its text, which the tests use to
  // turn good content into bad between two builds.
  void write(const std::string& file, const std::string& text) const {
    std::filesystem::create_directories(std::filesystem::path(source + "/" + file).parent_path());
    std::ofstream(source + "/" + file) << text;
  }
  // Cuts the source folder and the slash after it from each mistake, which must therefore begin
  // with that path, and sorts them, so that the order of the checks doesn't matter. Remarks stay
  // as they come, with full path and in the builder's order.
  ContentReport build() const {
    auto report = BuildContent(source, target);
    for (auto& mistake : report.mistakes) mistake = mistake.substr(source.size() + 1);
    std::sort(report.mistakes.begin(), report.mistakes.end());
    return report;
  }
};

}  // namespace

// Every mistake is told with its file and line, and the old content stays.
TEST_F(ContentBuilder, TellsWhereMistakesAre) {
  write("tables/item.txt", "row { id: 1 }\nrow { id: 2 }\n");
  write("assets/a/$b/Box.prefab", "Box/\n  BoxCollider\n");
  auto whole = build();
  EXPECT_EQ(whole.mistakes, std::vector<std::string>());
  EXPECT_EQ(whole.rows, 2u);
  // The time at which appinfo.txt was written tells later whether the content was built anew.
  auto built = std::filesystem::last_write_time(target + "/appinfo.txt");

  write("tables/item.txt", "# Items\nrow { id: 1 }\nrow { idd: 2 }\n");
  write("tables/nobody.txt", "");
  write("data/xml/a.xml", "<a>\n<b>\n</a>\n");
  write("assets/lost/Box.prefab", "Box/\n");
  write("assets/a/$b/Other.prefab", "Other/\n  MeshRenderer\n    sharedMaterials: a/$c/Skin.mat\n");
  auto mistakes = build().mistakes;
  std::vector<std::string> places;
  // Keeps what comes before the first ": ", the file and line, so the wording stays free.
  for (auto& mistake : mistakes) places.push_back(mistake.substr(0, mistake.find(": ")));
  EXPECT_EQ(places, (std::vector<std::string>{"assets/a/$b/Other.prefab:3", "assets/lost/Box.prefab:1",
                                              "data/xml/a.xml:3", "tables/item.txt:3", "tables/nobody.txt:1"}));
  EXPECT_EQ(std::filesystem::last_write_time(target + "/appinfo.txt"), built);

  // A source that doesn't exist is refused, and so is a target inside the source, where building
  // could overwrite what it reads. The XML file must still be there afterwards.
  EXPECT_FALSE(BuildContent(source + "/nowhere", target).mistakes.empty());
  EXPECT_FALSE(BuildContent(source, source + "/data").mistakes.empty());
  EXPECT_TRUE(std::filesystem::exists(source + "/data/xml/a.xml"));
}

TEST_F(ContentBuilder, ActionsShareWhatIsAlike) {
  // Puts the events into a file that is like 'hero'; the second argument supplies the text of the
  // shared file, here the same for any name. A pattern there is used by writing its name as an
  // element, whose attributes fill the places in braces.
  auto complete = [](const std::string& events) {
    return CompleteActions("<actionEditor like='hero'><events>" + events + "</events></actionEditor>", [](auto&) {
      return "<actionEditor><points/><events><pattern name='sound'><actionEventItem of='{of}'/></pattern>"
             "<pattern name='blow'><sound of='{with}'/><actionEventItem hurt='{hurt}'/></pattern>"
             "<eventItem name='walk'><sound of='step'/></eventItem><eventItem name='hit'/></events></actionEditor>";
    });
  };
  // Patterns may use patterns: blow with 'iron' turns into sound of 'iron' and an item with hurt
  // 5, and sound in turn into an item of 'iron'.
  const std::string whole = complete("<eventItem name='hit'><blow with='iron' hurt='5'/></eventItem>");
  std::string brief;
  // Without indentation and line ends, neighbouring elements can be searched for as one text.
  for (auto& line : Split(whole, '\n')) brief += Trim(line);
  EXPECT_NE(brief.find("<actionEventItem of=\"iron\" /><actionEventItem hurt=\"5\" />"), std::string::npos) << whole;
  // "walk" isn't in the own file, so it comes from the shared one, with its pattern filled in as
  // well.
  EXPECT_NE(brief.find("<eventItem name=\"walk\"><actionEventItem of=\"step\" />"), std::string::npos) << whole;
  EXPECT_NE(brief.find("<points />"), std::string::npos);
  EXPECT_EQ(brief.find("pattern"), std::string::npos);
  // A place in braces that gets no value, here {with}, gives the file up, and so does an element
  // that is neither known nor a pattern.
  EXPECT_THROW(complete("<eventItem name='hit'><blow hurt='5'/></eventItem>"), Abandon);
  EXPECT_THROW(complete("<eventItem name='hit'><blov/></eventItem>"), Abandon);
}

TEST_F(ContentBuilder, MindsShareWhatAllDo) {
  // The own file wins attribute by attribute: chase runs instead of walking, while hurt, which
  // names no action, takes 'reel'. Since 'waits' is the start here, the shared 'death' loses its
  // isStart, so one start is left. The links of stateany are joined, the shared one first.
  const std::string whole = CompleteMind(
      "<StateMachine like='foe'><StateNodeList><state name='hurt'/><state name='waits' isStart='true'/>"
      "<state name='chase' default_action='run'/><state name='stateany'><LinkOutList><link to='hurt'/></LinkOutList>"
      "</state></StateNodeList></StateMachine>",
      [](auto&) {
        return "<Shared><StateNodeList><state name='death' isStart='true'/><state name='hurt' default_action='reel'/>"
               "<state name='chase' default_action='walk'/><state name='stateany'><LinkOutList><link to='death'/>"
               "</LinkOutList></state></StateNodeList></Shared>";
      });
  std::string brief;
  for (auto& line : Split(whole, '\n')) brief += Trim(line);
  EXPECT_NE(brief.find("<link to=\"death\" /><link to=\"hurt\" />"), std::string::npos) << whole;
  EXPECT_NE(brief.find("<state name=\"death\" />"), std::string::npos);
  EXPECT_NE(brief.find("<state name=\"hurt\" default_action=\"reel\" />"), std::string::npos) << whole;
  EXPECT_EQ(brief.find("walk"), std::string::npos);
}

TEST_F(ContentBuilder, LevelsShareWhatTheyDontNameThemselves) {
  // A level may be like several, and the earlier name goes first. "begin" is the level's own,
  // "end" comes from Fen, and nothing is left for Chaos to add.
  const std::string whole = CompleteLevel("<a like='Fen Chaos'><i name='begin' of='boss'/></a>", [](auto& level) {
    return "<a><i name='begin' of='" + level + "'/><i name='end' of='" + level + "'/></a>";
  });
  EXPECT_NE(whole.find("\"boss\""), std::string::npos) << whole;
  EXPECT_NE(whole.find("\"Fen\""), std::string::npos);
  EXPECT_EQ(whole.find("\"Chaos\""), std::string::npos);
}

// Names that lead nowhere. Each text has one, in the line that is told; without a text it is another one in that file.
TEST_F(ContentBuilder, TellsWhatLeadsNowhere) {
  const struct {
    const char *file, *text, *mistake;
  } kCases[] = {
      {"tables/instance.txt",
       "row { id: 1 level_cfg_id: \"10\" chapter_id: 5 node_type: 1 }\nrow { id: 2 level_cfg_id: \"11\" }",
       "2: level_cfg_id: there is no 11 in scene_cfg"},
      {"tables/instance.txt", nullptr,
       "1: id: 1 isn't on the map of its chapter, "
       "assets/Prefab/UI/$LevelAndMap/ChapterMapArea/$ChapterMap/Five.prefab"},
      {"tables/instance.txt", nullptr, "1: id: instance_name has no 1 of this world"},
      {"tables/instance.txt", nullptr, "1: id: chapter_introduc has no 1 of this world"},
      {"tables/instance.txt", nullptr, "1: chapter_id: there is no 5 in instance_chapter"},
      {"tables/area_shade.txt", "row { chapter_id: 5 chapter_shade: \"Five.prefab\" }",
       "1: chapter_id: there is no 5 in instance_chapter"},
      {"tables/quest.txt", "row { id: 1 item1_id: 1001 item1_count: 1 quest_extend1: \"1,3\" }",
       "1: quest_extend1: there is no 3 in instance"},
      {"tables/title.txt", "row { title_id: 1 title_name: \"a\" }\nrow { title_id: 2 title_name: \"b\" }",
       "2: title_name: there is no b in language"},
      {"tables/skill_upgrade.txt", "row { id: 1 actions: \"slip,slop\" }", "1: actions: there is no slop in movements"},
      {"tables/scene_cfg.txt", "row { id: 10 scene_info: \"/data/xml/SceneDatas/A/info.xml\"\n  battle_id: \"5,6\" }",
       "2: battle_id: there is no 6 in battle"},
      {"tables/scene_cfg.txt", nullptr,
       "1: battle_id: no LevelBattleStart in data/xml/SceneDatas/A/New XoqComplexLevelController.xml begins battle 2"},
      {"tables/battle.txt", "row { id: 5 monsterGroupID: \"8\" }\nrow { id: 5 monsterGroupID: \"9\" }",
       "2: id: 5 is there already, in line 1"},
      {"tables/foe.txt",
       "row { id: 8 roleID: 7 maxMount: 1 sameTimeMount: 1 firstRefreshGoupID: 101 nextRefreshGroupID: 101 }\n"
       "row { id: 9 roleID: 7 maxMount: 0 sameTimeMount: 1 firstRefreshGoupID: 101 nextRefreshGroupID: 101 }",
       "1: firstRefreshGoupID: group 101 in data/xml/SceneDatas/A/New XoqComplexRefresh.xml has 0 places for 1 foes at "
       "once"},
      {"tables/foe.txt", nullptr, "2: maxMount is missing or 0"},
      {"tables/monster_property.txt", "row { id: 7 role_res_id: 3 speed_rate: 1 height: 1 }",
       "1: role_res_id: there is no 3 in role_resource"},
      {"tables/role_resource.txt",
       "row { id: 2 ai_xml: \"mind\" prefab: \"a/$b/Foe.prefab\" }\nrow { id: 4 prefab: \"a/$b/Fo.prefab\" }",
       "2: prefab: there is no a/$b/Fo.prefab"},
      {"assets/a/$b/Foe.controller", "clips:\n  attack 1 false\n  slip 1 false slep\n",
       "3: slip is like slep, which isn't there"},
      {"tables/buffer.txt",
       "row { id: 1 hurt_type: \"1;31\" value: \"30;9\" }\nrow { id: 2 hurt_type: \"34\" duration: 5 interval: 500 }",
       "1: value: there is no 9 in entry"},
      {"tables/buffer.txt", nullptr, "2: hurt_type: there is no kind 34"},
      {"tables/buffer.txt", nullptr, "2: duration: 5 ms are over at once"},
      {"tables/buffer.txt", nullptr, "2: interval: without a count it acts only once"},
      {"tables/entry.txt", "row { id: 1 entry_type: 9 }", "1: entry_type: there is no kind 9"},
      {"tables/normal_goods.txt",
       "row { good_id: 1 items: \"1001,5;1002,5\" price: 1 currency_type: 1001 }\nrow { good_id: 2 items: \"1001,0\" "
       "price: 1 currency_type: 1001 }",
       "1: items: there is no 1002 in item, equip, soulcore"},
      {"tables/normal_goods.txt", nullptr, "2: items: 1001,0 doesn't say how many"},
      {"sales/shop_goods.txt", "# Proto.CS.Shop_goods\nrow { good_id: 1 items: \"1001,1;77,1\" }",
       "2: items: there is no 77 in item, equip, soulcore"},
      {"data/xml/XmlFsm/mind.xml", "<a>\n<state name=\"attack\"/>\n<state name=\"slamm\"/></a>",
       "3: Foe has no movement slamm"},
      {"data/xml/XmlFsm/mind.xml", nullptr, "2: Foe has no eventItem attack"},
      {"data/xml/XmlFsm/wait.xml", "<a>\n<c type=\"eCon_ThinkTim\"/></a>", "2: type: there is no word eCon_ThinkTim"},
      {"data/xml/XmlFsm/look.xml", "<a><c type=\"eCon_CheckDist\" val=\"Les,50\"/></a>",
       "1: val: there is no word Les"},
      {"data/xml/XmlFsm/vary.xml",
       "<a><event type=\"eEvent_SetVarValue\" val=\"1,move,slam\"/>\n<c type=\"eCon_CheckStrEqual\" "
       "val=\"move,slma\"/></a>",
       "2: val: no event says move,slma"},
      {"data/xml/XmlFsm/flee.xml", "<a><c type=\"eCon_CheckRecvEvent\" val=\"HIT\"/></a>",
       "1: val: there is no word HIT"},
      {"data/xml/ActionDatas/roll.xml", "<a>\n<b eventType=\"PLAY_SOUND\" soundNam=\"\"/></a>",
       "2: there is no attribute soundNam"},
      {"data/xml/ActionDatas/run.xml", "<a>\n<b eventType=\"PLAY_SOUND\" level=\"high\"/></a>",
       "2: level: no number: high"},
      {"data/xml/SceneDatas/A/New XoqFixedFollowCamera.xml", "<a>\n<b>(0 3 -4)</b></a>",
       "2: (0 3 -4) isn't like (0,1.5,2)"},
      {"data/xml/SceneDatas/A/New XoqComplexRefresh.xml", "<a><group groupID=\"1\"/></a>",
       "1: group 1 has no place for the hero"},
      {"assets/Prefab/UI/$MainCityScreen/Ring.prefab",
       "Ring/\n  MainCityRoulette\n  bar/\n    ToughnessView\n    OuterBar/\n    handleIcon/",
       "1: there is no rouletteSelect, which its class needs"},
      {"assets/Prefab/UI/$MainCityScreen/Ring.prefab", nullptr,
       "1: MainCityRoulette doesn't find handleIcon below bar: say its path"},
      {"data/xml/ActionDatas/foe.xml", "<a>\n<b of=\"\"\n  hurtID=\"9\"/>\n<c name=\"a\"/><c name=\"a\"/></a>",
       "3: hurtID: there is no 9 in skill_hurt"},
      {"data/xml/ActionDatas/foe.xml", nullptr, "4: name: a is there already, in line 4"},
      {"data/xml/SceneDatas/A/New XoqComplexLevelController.xml",
       "<a>\n<e action=\"LevelBattleStart\"><p>1</p></e>\n<e action=\"LevelBattelStart\"/></a>",
       "3: action: there is no word LevelBattelStart"},
      {"data/xml/SceneDatas/A/New XoqComplexLevelController.xml", nullptr,
       "1: there is no LevelFinish: the level never ends"},
      {"tables/soundCfg.txt",
       "row { id: 1 audio_event: \"event:/a\" audio_bank: \"b.bank\" }\nrow { id: 2 audio_event: \"event:/c\" "
       "audio_bank: "
       "\"b.bank\" }",
       "2: audio_event: there is no event:/c in b.bank"},
      {"streaming/AudioBank/b.bank", "event:/a 200 3=event:/d 4=\nevent:/b 200", "1: there is no event event:/d"},
      {"streaming/Sounds/b.txt", "tones:\n  Sine 0 soon 0.5", "2: \"soon\" is no number of this kind"},
  };
  // These files have no mistake of their own. They give the rows above something to find, such as
  // item 1001 or the controller of Foe, and leaving one out would bring mistakes that aren't
  // listed.
  write("streaming/Sounds/a.txt", "tones:\n  Sine 0 0.2 0.5");
  write("tables/item.txt", "row { id: 1001 }");
  write("tables/language.txt", "row { StringId: \"a\" Value: \"a\" Value_En: \"a\" }");
  write("assets/Prefab/UI/$LevelAndMap/ChapterMapArea/$ChapterMap/Five.prefab", "Five/\n");
  write("data/xml/SceneDatas/A/info.xml", "<a/>");
  write("assets/a/$b/Foe.prefab", "Foe/\n  Animator\n    controller: a/$b/Foe.controller\n");
  std::vector<std::string> expected;
  for (auto& [file, text, mistake] : kCases) {
    if (text) write(file, text);
    expected.push_back(file + std::string(":") + mistake);
  }
  // build() sorts its mistakes the same way, so the rows above can stand in any order.
  std::sort(expected.begin(), expected.end());
  EXPECT_EQ(Join(build().mistakes, "\n"), Join(expected, "\n"));
}

// What a page says and what comes stand in two tables.
TEST_F(ContentBuilder, TellsWhatIsPromisedOtherwise) {
  // One 1138 is worth 10 of item 1000, and transaction 5 brings 60 of them, or 600. In the shop
  // 100 of item 1001 cost 10, so 900 cost 90. Half of that is 45, which is why a package for 50
  // doesn't keep its promise of 50%.
  write("tables/Item_Exchange.txt", "row { item_id: 1000 num: 10 cast_id: 1138 price: 1 }");
  write("tables/transactions.txt", "row { id: 5 price: 6 }");
  write("sales/hunYuShop.txt", "# Proto.CS.HunYuShop\nrow { id: 1 reward: \"1138,60\" transactions_id: 5 }");
  write("sales/shop_goods.txt",
        "# Proto.CS.Shop_goods\nrow { good_id: 1 items: \"1001,100\" price: 10 currency_type: 1000 }");
  // Here every row has a text, and a null mistake marks a file that others merely need. The
  // weakness is found through a chain: instance 6, scene_cfg 5, battle 4, foe 3, monster 2,
  // feature 1. That feature has its lowest resistance against burning, so the boss fears 1, and
  // the second introduction is wrong to say 2. Likewise quest_reward 8 leads to a weight group
  // with two kinds of goods, so the page can't name one.
  const struct {
    const char *file, *text, *mistake;
  } kCases[] = {
      {"tables/fashion_info.txt", "row { fashion_id: 10 fashion_quality: 1 }", nullptr},
      {"tables/item.txt",
       "row { id: 1000 }\nrow { id: 1001 quality: 3 }\nrow { id: 1138 }\n"
       "row { id: 1139 quality: 4 effect_type: 26 effect_value: 10 }",
       "4: quality: 3 (purple) needs fashion_quality 1 in the wardrobe, 4 (orange) 3"},
      {"sales/instance_chapter_package.txt",
       "# Proto.CS.Instance_Chapter_Package\n"
       "row { id: 1 discount: \"50\" price: 45 currency_type: 1000 itemlist: \"1001,900\" }\n"
       "row { id: 2 discount: \"50\" price: 50 currency_type: 1000 itemlist: \"1001,900\" }",
       "3: discount: 50% off is promised, but for 50 diamonds come goods for 90"},
      {"tables/push_gift.txt", "row { id: 1 payid: 5 pay_shouw: 12 discount: 50 rewarditem: \"1138,60\" }",
       "1: discount: 50% off is promised, but for 600 diamonds come goods for 600"},
      {"tables/monster_feature.txt",
       "row { feature: 1 burn_resistance: 2 frost_resistance: 4 poison_resistance: 4 electrified_resistance: 4 }",
       nullptr},
      {"tables/monster_property.txt", "row { id: 2 monster_type: 3 feature: 1 role_res_id: 0 height: 2 }", nullptr},
      {"tables/foe.txt", "row { id: 3 roleID: 2 }", nullptr},
      {"tables/battle.txt", "row { id: 4 monsterGroupID: \"3\" }", nullptr},
      {"tables/scene_cfg.txt", "row { id: 5 battle_id: \"4\" }", nullptr},
      {"tables/instance.txt", "row { id: 6 level_cfg_id: \"5\" }", nullptr},
      {"tables/chapter_introduc.txt",
       "row { levelid: 6 weakness_attribute: \"1\" }\nrow { levelid: 6 difficulty: 2 weakness_attribute: \"2\" }",
       "2: weakness_attribute: by monster_feature no boss there fears 2, but 1"},
      {"tables/function_open.txt", "row { function_id: 120 role_level: 12 }", nullptr},
      {"tables/equip.txt", "row { id: 7 wear_pos: 7 require_level: 11 }",
       "1: require_level: its place opens at level 12"},
      {"tables/drop_group.txt", "row { id: 8 probability: \"9$10000\" }", nullptr},
      {"tables/drop_weight_group.txt", "row { id: 9 weight: \"1000$1$1;1001$1$1\" }", nullptr},
      {"tables/quest_daily.txt", "row { id: 1 quest_type: 1 quest_reward: 8 }",
       "1: quest_reward: the page can't show what 8 of drop_group will bring"},
      {"tables/language.txt", "row { StringId: \"a\" Value: \"{=item.1001.quality}\" Value_En: \"a\" }", nullptr},
  };
  // Everything is written before the build, since rows refer to files further down.
  for (auto& [file, text, mistake] : kCases) write(file, text);
  const auto mistakes = build().mistakes;
  for (auto& [file, text, mistake] : kCases)
    if (mistake)
      EXPECT_TRUE(Has(mistakes, file + std::string(":") + mistake)) << mistake << "\n" << Join(mistakes, "\n");
  write("tables/language.txt", "\nrow { StringId: \"a\" Value: \"{=item.1001.qualty}\" Value_En: \"a\" }");
  EXPECT_EQ(build().mistakes, std::vector<std::string>{"tables/language.txt:2: there is no number item.1001.qualty"});
}

TEST_F(ContentBuilder, ALevelHasWhatStandsInTheOneThatItIsLike) {
  // B has no controller of its own and uses that of A. It begins the battle in place 2, but
  // battle_id of the scene lists just one. The mistake is told in A, where the line stands.
  write("tables/battle.txt", "row { id: 5 }");
  write("tables/scene_cfg.txt", "row { id: 10 scene_info: \"/data/xml/SceneDatas/B/info.xml\" battle_id: \"5\" }");
  write("data/xml/SceneDatas/A/New XoqComplexLevelController.xml",
        "<a>\n<e action=\"LevelBattleStart\"><p>2</p></e></a>");
  write("data/xml/SceneDatas/B/New XoqComplexRefresh.xml",
        "<a><group groupID=\"1\"><refreshPoint>(0,0,0)</refreshPoint></group></a>");
  write("data/xml/SceneDatas/B/info.xml", "<a like=\"A\"/>");
  EXPECT_EQ(build().mistakes, std::vector<std::string>{"data/xml/SceneDatas/A/New XoqComplexLevelController.xml:2: "
                                                       "battle_id of scene_cfg has no place 2"});
  // With an unknown model nothing more is told than the missing level itself.
  write("data/xml/SceneDatas/B/info.xml", "<a like=\"C\"/>");
  EXPECT_EQ(build().mistakes,
            std::vector<std::string>{"data/xml/SceneDatas/B/info.xml:1: is like a level that isn't there: C"});
}

TEST_F(ContentBuilder, TellsWhatEditorsLeave) {
  write("assets/a/$b/Box.prefab", "Box/\n  \tBoxCollider\n");
  // The last escape ends before the r of row, which is no hex digit, so the three bytes of the
  // mark are followed by a proper row.
  write("tables/item.txt", "\xEF\xBB\xBFrow { id: 1 }");
  // The swap file of an editor is passed over: its text is no valid row, but no mistake is
  // expected for it.
  write("tables/.item.txt.swp", "row");
  EXPECT_EQ(build().mistakes, (std::vector<std::string>{
                                  "assets/a/$b/Box.prefab:2: begins with a tab, where blanks say what it belongs to",
                                  "tables/item.txt:1: begins with a byte order mark: save it as plain UTF-8"}));
}

// Rows are copies of each other, so that a value unlike all others is often a slip.
TEST_F(ContentBuilder, TellsWhatIsWrittenLikeNoOther) {
  // Numbers may differ, but the signs between them are compared: 1$2, 3$3 and the list 1$3;2$3
  // pass, while a comma or a letter stands out. Among the effect values -1 passes and -3 is the
  // odd one.
  write("tables/item.txt",
        "row { id: 1 output_value: \"1$2\" effect_value: 1 }\nrow { id: 2 output_value: \"1,2\" effect_value: 3 }\n"
        "row { id: 3 output_value: \"1$3;2$3\" effect_value: -1 }\nrow { id: 4 output_value: \"1$1o\" effect_value: "
        "-3 }\n"
        "row { id: 5 output_value: \"3$3\" effect_value: 8 }");
  const auto told = build();
  EXPECT_TRUE(told.mistakes.empty());
  std::vector<std::string> remarks;
  for (const char* remark : {"4: output_value: 1$1o is written like no other, such as 1$3;2$3",
                             "2: output_value: 1,2 is written like no other, such as 1$3;2$3",
                             "4: effect_value: -3 is written like no other, such as -1"})
    remarks.push_back(source + "/tables/item.txt:" + remark);
  EXPECT_EQ(told.remarks, remarks);
}

TEST_F(ContentBuilder, RemarksWhatIsHardlyMeant) {
  write("tables/battle.txt", "row { id: 5 }");
  write("data/xml/ActionDatas/all.xml",
        "<a><d x='1'/><d x='1'/><d x='1'/><d x='1'/><d x='1'/><d x='1'/><d x='1'/><d x='1'/><d x='1'/>\n<d/></a>");
  // Both scenes use battle 5, and the later one is remarked on, naming scene 10 as the first.
  write("tables/scene_cfg.txt",
        "row { id: 10 battle_id: \"5\" scene_info: \"/data/xml/SceneDatas/B/info.xml\" }\nrow { id: 11 battle_id: "
        "\"5\" }");
  // The info names just the refresh part, so the air wall file below lies in the folder without
  // being read.
  write("data/xml/SceneDatas/B/info.xml", "<a><part name=\"New XoqComplexRefresh\"/></a>");
  write("data/xml/SceneDatas/B/New XoqComplexRefresh.xml",
        "<a><group groupID=\"1\"><refreshPoint>(0,0,0)</refreshPoint></group></a>");
  write("data/xml/SceneDatas/B/New XoqComplexAirWall.xml", "<a/>");
  auto report = build();
  EXPECT_EQ(report.mistakes, std::vector<std::string>());
  EXPECT_EQ(report.remarks,
            (std::vector<std::string>{source + "/data/xml/ActionDatas/all.xml:2: there is no x, which all others say",
                                      source + "/data/xml/SceneDatas/B/New XoqComplexAirWall.xml:1: no level reads "
                                               "it: its info.xml needs a part of this name",
                                      source + "/tables/scene_cfg.txt:2: battle_id: 5 is the battle of 10, too"}));
}

TEST(TableText, EachWorldHasRows) {
  const std::string text = "row { id: 5 } row { id: 6 } row { id: 7 difficulty_id: 2 }";
  // The type decides how many rows come out: the three written ones give nine for Data.Equip.
  EXPECT_EQ(ReadTableText(text, "Data.Equip").rows.size(), 2u * 2 + 5);
  // The first 13 characters are exactly the first row, which stays a single one for Data.Item.
  EXPECT_EQ(ReadTableText(text.substr(0, 13), "Data.Item").rows.size(), 1u);
}
