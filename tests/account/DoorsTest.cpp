// Every screen that the city leads to, on a player's own way: it opens, stands and closes, and the city is as before.
#include "account/ProxyUser.h"
#include "cs/cs_instance.pb.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lang/Console.h"
#include "lang/Text.h"
#include "net/send/Roles.h"
#include "tests/account/Road.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// The way to a screen: the names of buttons, one after the other. "@" leads to a thing or a person in the city.
struct Door {
  const char *screen, *way;
};
constexpr Door kDoors[] = {
    // ---- Around the hero
    {"SystemSettingV2Screen", "btnSetting"},
    {"RoleInfoScreen", "btnRoleInfo"},
    {"HeadIconSettingsScreen", "btnRoleInfo btnChangeHead"},
    {"SevenDayPartyScreen", "btnSevenDay"},
    {"ActivityCalendarScreen", "btnActivityCalendar"},
    {"VersionActivityScreen", "btnVersionActivity"},
    {"VersionActivityQuestScreen", "btnVersionActivity btnActivityQuest"},
    {"ChargeRewardScreen", "btnChargeReward"},
    {"RecommendScreen", "btnRecommend"},
    {"SoliderTaskScreen", "btnActivityTask"},
    {"AdvertGiftScreen", "btnZUDE"},

    // ---- People, and the book with the map
    {"CastingFurnaceScreen", "@Brenna npcfunc_206"},
    {"AchievementScreen", "@Odalf npcfunc_404"},
    {"TaskScreen", "@Odalf npcfunc_403"},
    {"SwitchDifficultyScreen", "@Hask npcfunc_1005"},
    {"AreaPizzaScreen", "@Pip npcfunc_406"},
    {"LevelSelectPanel", "@EventTrigger btnInteract"},
    {"StoryLevelScreen2", "@EventTrigger btnInteract ... btnChapter ... btnStars"},
    {"HookRewardsScreen", "@EventTrigger btnInteract ... btnChapter ... ChapterInstHook"},

    // ---- The menu
    {"InstanceEntranceScreen", "menu btnWanFaRight"},
    {"EquipBagScreen", "menu btnBagRight"},
    {"RuneBagInfo", "menu btnBagRight RuneBtn"},
    {"SkillLinkScreen", "menu btnSkillRight"},
    {"MailScreen", "menu btnMailRight"},
    {"SoulCoreBagScreen", "menu btnSoulcoreRight"},
    {"DrawCardPanel", "menu btnDrawCardRight"},
    {"SoulCorePreviewScreen", "menu btnDrawCardRight btnShowAd"},
    {"ChestLotteryScreen", "menu btnDrawCardRight btnPedestals"},
    {"RoomScreen", "menu btnMultiplayRight"},
    {"PassportScreen", "menu btnPassportRight"},
    {"QuestScreen", "menu btnTaskRight"},
    {"GuildGuideScreen", "menu btnGuildRight"},  // only the first time
    {"GuildScreen", "menu btnGuildRight"},
    {"ExchangeShopScreen", "menu btnExchangeShopRight"},
    {"FashionScreen", "menu btnFashionRight"},
    {"EventScreen", "menu btnEventRight"},
    {"RankDetailPanelScreen", "menu btnRankRight"},
    {"HandbookScreen", "menu btnHandbookRight"},
    {"PayShopScreen", "menu btnPayShopRight"},
    {"SocialScreen", "menu btnFriend"},
    {"CampScreen", "menu btnCampScreen"},
    {"CampConfrontationScreen", "menu btnCampScreen btnCampConfront"},
    {"StorageScreen", "menu btnStorage"},
    {"WorldTreeRewardScreen", "menu btnWorldTree"},
    {"RecCollocateScreen", "menu btnEquipRecommand"},
};

class Doors : public Road {
 protected:
  // Somebody who has won a level of each chapter, without their fights.
  void SetUp() override {
    Road::SetUp();
    ASSERT_NO_FATAL_FAILURE(BeginInCity());
    const std::string account = ProxyUser::Instance()->AccountID(), role = std::to_string(Store()->roleId);
    World::Reset();
    {
      Client client(server.GetPorts().logic);
      Enter(server, client, account, role);
      for (int32 level : {1011, 1012, 1013, 1021}) Win(client, level);
    }
    StartGame();
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    ASSERT_NO_FATAL_FAILURE(EnterWithRole());
    ASSERT_TRUE(Play([] { return WayHome::IsInCity() && GuideMgr::Instance; }, 60));
    Untaught();
    CClientSendMessage::SendRoleSwitchCampReq(1, false);  // guilds ask for one
    ASSERT_TRUE(Play([] { return Store()->MyCamp() != 0; }));
    auto isCalm = [calmSince = Time::unscaledTime]() mutable {  // what tells of news at the start is closed
      if (auto close = WayHome::Find(*GameUIRoots::Instance->object, "btnClose"))
        Hands::Click(close), calmSince = Time::unscaledTime;
      return Time::unscaledTime > calmSince + 3;
    };
    ASSERT_TRUE(Play(isCalm));
  }
  static testing::AssertionResult Go(const std::string& step) {
    if (step[0] == '@') {
      auto there = Scenes::Find(step.substr(1));
      if (!there) return testing::AssertionFailure() << "nobody";
      AppGlobal::m_MainPlayer->SetPosition(there->Position() + Vector3{0, 0, -1.5f}, Vector3::forward);
      return testing::AssertionSuccess();
    }
    if (step == "...") {  // the map moves, and may explain what happens there today, with its chapters out
      Wait(12);
      if (auto tip = GameUIRoots::Instance->object->Find("itemTipsRoot/SystemHelp(Clone)"))
        if (auto close = WayHome::Find(*tip, "btnClose")) Hands::Click(close), Wait(2.5);
      auto& root = *GameUIRoots::Instance->object;
      if (!WayHome::Find(root, "btnChapter")) Hands::Click(WayHome::Find(root, "btnChapterTabShow")), Wait(2.5);
      return testing::AssertionSuccess();
    }
    if (step == "menu") {
      Wait(2.5);
      if (auto menu = Named("btnOpenBtnGrid")(); Hands::Obstacle(menu).empty()) Hands::Click(menu), Wait(2.5);
      return testing::AssertionSuccess();
    }
    auto find = [&] { return WayHome::Find(*GameUIRoots::Instance->object, step); };
    auto result = ClickOnceShown(find);
    return result ? result : result << " (" << Hands::Obstacle(Named(step.c_str())()) << ")";
  }
  static void Win(Client& client, int32 level) {
    InstanceEnterReq enter;
    enter.set_enter_instance_id(level);
    enter.set_instance_difficult(1);
    client.Send(CT_Instance, CC_InstanceEnterReq, enter);
    InstanceLeaveReq leave;
    leave.set_uniqid(client.Wait(CT_Instance, CC_InstanceEnterRes).GetMsgData<InstanceEnterRes>()->uniqid());
    client.Send(CT_Instance, CC_InstanceLeaveReq, leave);
    client.Wait(CT_Instance, CC_InstanceLeaveRes);
  }
};

TEST_F(Doors, LeadSomewhereAndBack) {
  WayHome home;
  for (auto& [screen, way] : kDoors) {
    SCOPED_TRACE(std::string(screen) + ": " + way);
    Console::Recording log;
    auto isOpen = [row = ScreenRow::OfClass(screen)] { return static_cast<bool>(GameUIRoots::GetUI(row->name)); };
    auto goThere = [way = way] {
      for (auto& step : Split(way, ' '))
        if (auto result = Go(step); !result) return result << " at " << step;
      return testing::AssertionSuccess();
    };
    if (auto result = goThere(); !result)
      ADD_FAILURE() << result.message();
    else
      EXPECT_TRUE(Play(isOpen));
    Wait(5);
    EXPECT_TRUE(isOpen()) << "it has closed by itself";
    home.steps.clear();
    EXPECT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();
    EXPECT_FALSE(log.Has("abandoned"));
  }
}

}  // namespace
