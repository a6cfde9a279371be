/*
 * Checks the settings read from XML, the server list, and models and AI names picked from tables.
 * Screens and links arrive by running InitData for some frames, the servers by a direct load; both
 * read files that the test has put into the fixture's map.
 */
#include "app/AppGlobal.h"
#include "data/Tables.h"
#include "data/data_role_resource.pb.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "xml_data/data_PVP_Rank.pb.h"

using SettingsTest = TablesTest;

TEST_F(SettingsTest, ScreensAndLinksComeFromXml) {
  // The depth is 1 while no screen settings are loaded; once they are, an unknown name gives 0,
  // and names are case-sensitive.
  EXPECT_EQ(data->GetScreenDepth("MailScreen"), 1);
  files["assets/data/xml/screendepth.xml"] =
      "<ScreenDepth>"
      "<a><screenName> MailScreen </screenName><screenPath> ui/mail </screenPath><depth>7</depth></a>"
      "<b><screenName>Title</screenName><screenPath>t</screenPath><screenPathJpn>tj</screenPathJpn><depth>-2</depth></"
      "b>"
      "</ScreenDepth>";
  // Of two forum entries the last one wins, and its spaces are kept, unlike those around screen
  // names and paths.
  files["assets/data/xml/systemsetting.xml"] =
      "<SystemSetting><forum>old</forum><forum> f </forum><contact_us>c</contact_us></SystemSetting>";
  Console::Recording log;
  auto host = SceneObject::Create("start")->Add<Component>();
  host->StartRoutine(data->InitData());
  for (int i = 0; i < 3; i++) World::Advance(0.02f);

  EXPECT_EQ(data->SysSettingData().forum, " f ");
  EXPECT_EQ(data->SysSettingData().contactUs, "c");
  EXPECT_EQ(data->GetScreenDepth("MailScreen"), 7);
  EXPECT_EQ(data->GetScreenDepth("mailscreen"), 0);
  EXPECT_EQ(data->GetScreenPath("Title"), "t");
  AppGlobal::WordsLanguage = LanguageType::ja;
  EXPECT_EQ(data->GetScreenPath("Title"), "tj");
  // Without a Japanese path the ordinary one is used.
  EXPECT_EQ(data->GetScreenPath("MailScreen"), "ui/mail");
}

TEST_F(SettingsTest, Servers) {
  files["assets/data/xml/authserver.xml"] =
      "<AuthServer><mannual_choose_server flag='yes'/><default_server id='2'/>"
      "<server_list><s id='1' name='One' ip='10.0.0.1' port='80' visible='no'/>"
      "<s id='2' name='Two' ip='10.0.0.2' port='81' visible='yes'/></server_list></AuthServer>";
  data->LoadAuthServerCfg();
  // Loading again must not append the servers a second time. The invisible server counts towards
  // the two.
  data->LoadAuthServerCfg();
  const AuthServerCfg& servers = data->AuthServer();
  EXPECT_TRUE(servers.mannualChooseServer);
  EXPECT_EQ(servers.serverList.size(), 2u);
  EXPECT_EQ(servers.getServerById(servers.defaultServerId)->port, 81);
  EXPECT_EQ(servers.getServerByName("Three"), nullptr);
}

TEST_F(SettingsTest, ModelsAndOpponents) {
  Put<Data::RoleResource>("role_resource", {"id: 1 prefab: 'arts/big_rat.prefab' action_xml: 'x'",
                                            "id: 2 prefab: 'arts/rat.prefab' action_xml: 'y'"});
  // A name may match the end of a longer one, so "rat" finds big_rat first; a leading slash
  // demands the whole file name.
  EXPECT_EQ(data->GetActorPath("rat"), "arts/big_rat.prefab");
  EXPECT_EQ(data->GetActorActionXml("/rat"), "y");
  EXPECT_EQ(data->GetActorPath("cat"), "");

  Put<Data::PVPRank>("pvp_rank", {"rank: 1 level: 2 ai_hard: 'a;b'"});
  std::string drawn;
  // The choice is random. With even odds, 40 draws miss one of the two names about twice in 2^40
  // runs.
  for (int i = 0; i < 40; i++) drawn += data->GetAIXMl(1, 2);
  EXPECT_NE(drawn.find('a'), std::string::npos);
  EXPECT_NE(drawn.find('b'), std::string::npos);
  // No row has this rank and level, so a default name is returned.
  EXPECT_EQ(data->GetAIXMl(2, 1), "monster_player_pvp_01");
}
