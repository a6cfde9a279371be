#include "tools/ContentBuilder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/scene/Device.h"
#include "tools/ActionFiles.h"
#include "tools/TableText.h"

// Every mistake is told with its file and line, and the old content stays.
TEST(ContentBuilder, TellsWhereMistakesAre) {
  const std::string source = Device::persistentPath + "/source", target = Device::persistentPath + "/content";
  auto write = [&](const std::string& file, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(source + "/" + file).parent_path());
    std::ofstream(source + "/" + file) << text;
  };
  auto build = [&] {
    auto report = BuildContent(source, target);
    for (auto& mistake : report.mistakes) mistake = mistake.substr(source.size() + 1);
    std::sort(report.mistakes.begin(), report.mistakes.end());
    return report;
  };
  write("tables/foe.txt", "row { id: 1 }\nrow { id: 2 }\n");
  write("assets/a/$b/Box.prefab", "Box/\n  BoxCollider\n");
  auto whole = build();
  EXPECT_EQ(whole.mistakes, std::vector<std::string>());
  EXPECT_EQ(whole.rows, 2u);
  auto built = std::filesystem::last_write_time(target + "/appinfo.txt");

  write("tables/foe.txt", "# Foes\nrow { id: 1 }\nrow { idd: 2 }\n");
  write("tables/nobody.txt", "");
  write("data/xml/a.xml", "<a>\n<b>\n</a>\n");
  write("assets/lost/Box.prefab", "Box/\n");
  write("assets/a/$b/Other.prefab", "Other/\n  MeshRenderer\n    sharedMaterials: a/$c/Skin.mat\n");
  auto mistakes = build().mistakes;
  std::vector<std::string> places;
  for (auto& mistake : mistakes) places.push_back(mistake.substr(0, mistake.find(": ")));
  EXPECT_EQ(places, (std::vector<std::string>{"assets/a/$b/Other.prefab:3", "assets/lost/Box.prefab:1",
                                              "data/xml/a.xml:3", "tables/foe.txt:3", "tables/nobody.txt:1"}));
  EXPECT_EQ(std::filesystem::last_write_time(target + "/appinfo.txt"), built);

  EXPECT_FALSE(BuildContent(source + "/nowhere", target).mistakes.empty());
  EXPECT_FALSE(BuildContent(source, source + "/data").mistakes.empty());
  EXPECT_TRUE(std::filesystem::exists(source + "/data/xml/a.xml"));
}

TEST(ContentBuilder, ActionsShareWhatIsAlike) {
  auto complete = [](const std::string& events) {
    return CompleteActions("<actionEditor like='hero'><events>" + events + "</events></actionEditor>", [](auto&) {
      return "<actionEditor><points/><events><pattern name='sound'><actionEventItem of='{of}'/></pattern>"
             "<pattern name='blow'><sound of='{with}'/><actionEventItem hurt='{hurt}'/></pattern>"
             "<eventItem name='walk'><sound of='step'/></eventItem><eventItem name='hit'/></events></actionEditor>";
    });
  };
  const std::string whole = complete("<eventItem name='hit'><blow with='iron' hurt='5'/></eventItem>");
  std::string brief;
  for (auto& line : Split(whole, '\n')) brief += Trim(line);
  EXPECT_NE(brief.find("<actionEventItem of=\"iron\" /><actionEventItem hurt=\"5\" />"), std::string::npos) << whole;
  EXPECT_NE(brief.find("<eventItem name=\"walk\"><actionEventItem of=\"step\" />"), std::string::npos) << whole;
  EXPECT_NE(brief.find("<points />"), std::string::npos);
  EXPECT_EQ(brief.find("pattern"), std::string::npos);
  EXPECT_THROW(complete("<eventItem name='hit'><blow hurt='5'/></eventItem>"), Abandon);
  EXPECT_THROW(complete("<eventItem name='hit'><blov/></eventItem>"), Abandon);
}

TEST(ContentBuilder, EachWorldHasRows) {
  const std::string text = "row { id: 5 } row { id: 6 } row { id: 7 difficulty_id: 2 }";
  EXPECT_EQ(ReadTableText(text, "Data.Equip").size(), 2u * 2 + 5);
  EXPECT_EQ(ReadTableText(text.substr(0, 13), "Data.Item").size(), 1u);
}
