// Every screen that the city leads to, on a player's own way: it opens, stands and closes, and the city is as before.
#include <set>

#include "account/ProxyUser.h"
#include "battle/flow/BattleSceneManager.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_instance.pb.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventListener.h"
#include "features/quests/QuestTrackScreen.h"
#include "lang/Console.h"
#include "lang/Text.h"
#include "net/records/OldCacheRoleInfo.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "tests/account/Road.h"
#include "tests/localserver/Client.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

// The way to a screen: the names of buttons, one after the other. "@" leads to a thing or a person in the city.
struct Door {
  // "screen" is the name of a class, which ScreenRow::OfClass turns into its row. "way" is split
  // at spaces, and Go takes the steps one by one; besides buttons and "@" it knows "menu" and
  // "...".
  const char *screen, *way;
};
// All are walked in one city, one after the other, so the order counts: the same button leads to
// the guild's guide first and to the guild afterwards.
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
    // Both are read while the first game still runs. They let the client, and later the second
    // game, come back as the same player.
    const std::string account = ProxyUser::Instance()->AccountID(), role = std::to_string(Store()->roleId);
    World::Reset();
    {
      // The block ends the client before the game starts again, so that the two are never in with
      // the same role at once.
      Client client(server.GetPorts().logic);
      Enter(server, client, account, role);
      for (int32 level : {1011, 1012, 1013, 1021}) Win(client, level);
    }
    StartGame();
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    ASSERT_NO_FATAL_FAILURE(EnterWithRole());
    ASSERT_TRUE(Play([] { return WayHome::IsInCity() && GuideMgr::Instance; }, 60));
    Untaught();
    AppGlobal::versionActivityHavePop = true;             // the festival doesn't open by itself
    CClientSendMessage::SendRoleSwitchCampReq(1, false);  // guilds ask for one
    // The camp is set by the server's answer, so the test waits for that and not just for the
    // request to be sent.
    ASSERT_TRUE(Play([] { return Store()->MyCamp() != 0; }));
    // Asked again and again by Play: each close button found is clicked and starts the clock anew.
    // If the last one is closed at 2 s, it is calm after 5 s. The lambda is mutable because it
    // keeps that time itself.
    auto isCalm = [calmSince = Time::unscaledTime]() mutable {  // what tells of news at the start is closed
      if (auto close = WayHome::Find(*GameUIRoots::Instance->object, "btnClose"))
        Hands::Click(close), calmSince = Time::unscaledTime;
      return Time::unscaledTime > calmSince + 3;
    };
    ASSERT_TRUE(Play(isCalm));
  }
  // Takes one step of a way. It returns a result instead of failing by itself, so a caller can add
  // which step it was and decide whether the test goes on.
  static testing::AssertionResult Go(const std::string& step) {
    if (step[0] == '@') {
      auto there = Scenes::Find(step.substr(1));
      if (!there) return testing::AssertionFailure() << "nobody";
      // He is put 1.5 before the thing along z, facing it, as somebody who has walked up to it.
      AppGlobal::m_MainPlayer->SetPosition(there->Position() + Vector3{0, 0, -1.5f}, Vector3::forward);
      return testing::AssertionSuccess();
    }
    if (step == "...") {  // the map moves, and may explain what happens there today, with its chapters out
      Wait(12);
      if (auto tip = GameUIRoots::Instance->object->Find("itemTipsRoot/SystemHelp(Clone)"))
        if (auto close = WayHome::Find(*tip, "btnClose")) Hands::Click(close), Wait(2.5);
      auto& root = *GameUIRoots::Instance->object;
      // The tab is clicked just when no chapter is to be found, as it may be out already.
      if (!WayHome::Find(root, "btnChapter")) Hands::Click(WayHome::Find(root, "btnChapterTabShow")), Wait(2.5);
      return testing::AssertionSuccess();
    }
    if (step == "menu") {
      Wait(2.5);
      // If something covers the button, it is left alone and the step still succeeds. Whether the
      // menu is there shows at the next step, which looks for a button in it.
      if (auto menu = Named("btnOpenBtnGrid")(); Hands::Obstacle(menu).empty()) Hands::Click(menu), Wait(2.5);
      return testing::AssertionSuccess();
    }
    auto find = [&] { return WayHome::Find(*GameUIRoots::Instance->object, step); };
    auto result = ClickOnceShown(find);
    // A failure also tells what was in the way of the button at the end.
    return result ? result : result << " (" << Hands::Obstacle(Named(step.c_str())()) << ")";
  }
  // Sends the request directly, with no page for it, so a test can leave the city from wherever
  // the player is at the moment.
  static void LeaveForLevel() {  // as one whom others take along
    Store()->SetInstEnterId(1011, 1);
    CClientSendMessage::SendInstanceEnter();
    ASSERT_TRUE(Play([] { return BattleSceneManager::Instance()->IsInLevel(); }, 60));
  }
  // Enters a level and leaves it at once. The answer to entering carries the id that the request
  // to leave must name, and the last wait keeps the next level from being entered before this one
  // is over.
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
  // Made while he stands in the city with nothing open: that is the state which Change compares
  // with later.
  WayHome home;
  for (auto& [screen, way] : kDoors) {
    SCOPED_TRACE(std::string(screen) + ": " + way);
    // A new recording for each door, so that a line in the log counts against the way that caused
    // it.
    Console::Recording log;
    auto isOpen = [row = ScreenRow::OfClass(screen)] { return static_cast<bool>(GameUIRoots::GetUI(row->name)); };
    auto goThere = [way = way] {
      for (auto& step : Split(way, ' '))
        if (auto result = Go(step); !result) return result << " at " << step;
      return testing::AssertionSuccess();
    };
    // Not an assertion that ends the test: after a door that stays shut he still goes home, and
    // the other doors are tried.
    if (auto result = goThere(); !result)
      ADD_FAILURE() << result.message();
    else
      EXPECT_TRUE(Play(isOpen));
    // A page might open and vanish again when a late answer comes. So it has to stand for a while,
    // and then is asked for once more.
    Wait(5);
    EXPECT_TRUE(isOpen()) << "it has closed by itself";
    // Applies just to pages that cover the city. Where its own button can still be clicked, its
    // keys may work as well.
    if (!Hands::Obstacle(Named("btnRoleInfo")()).empty())
      EXPECT_NE(CustomInputManager::Instance()->GetTopPushKey(), "btn_mainCity") << "the city's keys work behind it";
    home.steps.clear();
    // Asking IsThere repeatedly is what takes him home, as nothing else here closes the page. It
    // notes its steps, which are cleared before so that a failure shows those of this door.
    EXPECT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();
    EXPECT_FALSE(log.Has("abandoned"));
  }
}

TEST_F(Doors, OfAPageBringBackToThatPage) {
  // First a page with the way to it, then the button on it that leads on to another page.
  const std::pair<Door, const char*> doors[] = {{{"RoomScreen", "menu btnMultiplayRight"}, "btnJoinLobby"},
                                                {{"VersionActivityScreen", "btnVersionActivity"}, "btnExchangeShop"},
                                                {{"VersionActivityScreen", "btnVersionActivity"}, "btnGodChallenge"},
                                                {{"VersionActivityScreen", "btnVersionActivity"}, "btnDrawCard"},
                                                {{"RecommendScreen", "btnRecommend btnGuidePanel"}, "btnUp"}};
  // With this delay the page behind "btnDrawCard" gets its data late, so the way back is also
  // tried after a slow start.
  server.Disturb(CT_Draw, CC_DrawCardInfoRes, {.delay = 4});
  for (auto& [first, next] : doors) {
    SCOPED_TRACE(next);
    WayHome home;
    auto isOpen = [row = ScreenRow::OfClass(first.screen)] {
      auto page = GameUIRoots::GetUI(row->name);
      return page && !page->IsClosed();
    };
    for (auto& step : Split(first.way, ' ')) ASSERT_TRUE(Go(step));
    ASSERT_TRUE(Play(isOpen));
    Wait(2);
    auto& root = *GameUIRoots::Instance->object;
    if (!WayHome::Find(root, next)) Hands::Press(Keys::Escape), Wait(1);  // it explains itself the first time
    ASSERT_TRUE(Go(next));
    // The first page must be gone before its return can be tested. Esc would be lost while a
    // request still keeps input away.
    ASSERT_TRUE(Play([&] { return !isOpen() && !UINetWaitting::KeepsInputAway(); }));
    Wait(2);
    // The page he was led to may take more than one Esc, so up to three are pressed, and none
    // after the first page is back.
    for (int32 i = 0; i < 3 && !isOpen(); i++) Hands::Press(Keys::Escape), Wait(1.5);
    EXPECT_TRUE(isOpen()) << home.Change();
    // The button lies on a certain tab, as with "btnGuidePanel" and "btnUp". Finding it shows that
    // the page has come back as he left it.
    EXPECT_TRUE(WayHome::Find(root, next)) << "on another tab";
    ASSERT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();
    Wait(1);
    // The return is used up by then: once he is home, the page must not open a second time.
    EXPECT_FALSE(isOpen()) << "it comes once";
  }
}

TEST_F(Doors, OfPagesBehindPagesBringBackOneByOne) {
  WayHome home;
  // Each list is one chain: the way of a door starts on the page that the door before it has
  // opened.
  const std::vector<Door> ways[] = {{{"VersionActivityScreen", "btnVersionActivity"},
                                     {"PassportScreen", "btnPassport"},
                                     {"LevelSelectPanel", "btnDailyQuest btnGuide"}},
                                    {{"PayShopScreen", "btnTopRightShop"},
                                     {"VersionActivityScreen", "page7 btnAddVersionCurrency"},
                                     {"VersionActivityQuestScreen", "btnActivityQuest"},
                                     {"LevelSelectPanel", "btnGuide"}},
                                    {{"LevelSelectPanel", "@EventTrigger btnInteract"},
                                     {"PayShopScreen", "btnGuBiAdd"},
                                     {"VersionActivityScreen", "page7 btnAddVersionCurrency"}},
                                    {{"SkillLinkScreen", "menu btnSkillRight"},
                                     {"PayShopScreen", "btnGuBiAdd"},
                                     {"VersionActivityScreen", "page7 btnAddVersionCurrency"},
                                     {"COGMainScreen", "btnGodChallenge"}},
                                    {{"RoomScreen", "menu btnMultiplayRight closeMask"},  // the rules
                                     {"PassportScreen", "btnPass"}},
                                    {{"RoomScreen", "menu btnMultiplayRight"},
                                     {"TeamBattleSelectInstanceScreen", "btnStartTeamBattle"},
                                     {"GuildScreen", "btnCloseMask btnActiveInstStart btnYes closeMask"}}};
  // Unlike the lambdas of this name in the tests above, this one waits until the page is there.
  auto isOpen = [](const Door& door) {
    return Play([&] { return GameUIRoots::GetUI(ScreenRow::OfClass(door.screen)->name); });
  };
  for (auto& doors : ways) {
    for (auto& door : doors) {
      for (auto& step : Split(door.way, ' ')) ASSERT_TRUE(Go(step)) << step;
      ASSERT_TRUE(isOpen(door)) << door.screen;
      Wait(3);
    }
    // Goes from the last page but one down to the first: with three doors i is 1 and then 0. Each
    // Esc has to uncover exactly the page before; the first page itself is left on the way home
    // below.
    for (size_t i = doors.size() - 1; i-- > 0;) {
      Hands::Press(Keys::Escape);
      ASSERT_TRUE(isOpen(doors[i])) << doors[i].screen;
      Wait(1);
      // While a page is in front, the keys of the city must not come to the top, even for a page
      // that was brought back.
      EXPECT_NE(CustomInputManager::Instance()->GetTopPushKey(), "btn_mainCity") << doors[i].screen;
    }
    ASSERT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();
  }
}

// Who lacks something in his room is told where to get it.
TEST_F(Doors, OfAdviceLeadOutOfARoomForGood) {
  WayHome home;
  for (const char* step : {"menu", "btnMultiplayRight", "btnStartNeutral", "StartGameBtn"}) {
    Wait(2);
    if (!WayHome::Find(*GameUIRoots::Instance->object, step)) Hands::Press(Keys::Escape), Wait(1);  // the rules
    ASSERT_TRUE(Go(step)) << step;
  }
  ASSERT_TRUE(Play([] { return AppGlobal::isInPvp; }));
  Wait(3);
  // Opened directly, in place of the refusal that would lead to it in the room.
  GameUIRoots::OpenUI(ScreenRow::OfClass("RecommendScreen")->name);
  ASSERT_TRUE(Go("btnGuide"));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<LevelSelectPanel>()); }));
  Wait(3);
  // Just Esc is used here, as the player would. If the advice had kept the room as a place to
  // return to, he would land there again instead of in the city.
  for (int32 i = 0; i < 5 && !home.Change().empty(); i++) Hands::Press(Keys::Escape), Wait(1.5);
  EXPECT_EQ(home.Change(), "");
}

// A fight that he has found there ends with a message, whose button brings him back, too.
TEST_F(Doors, OfTheGameHallLeadHomeOnceTheCityIsThere) {
  WayHome home;
  for (const char* step : {"menu", "btnMultiplayRight", "btnStartPVP"}) {
    Wait(2);
    if (!WayHome::Find(*GameUIRoots::Instance->object, step)) Hands::Press(Keys::Escape), Wait(1);  // the rules
    ASSERT_TRUE(Go(step)) << step;
  }
  Wait(2);
  ASSERT_NO_FATAL_FAILURE(LeaveForLevel());
  Wait(5);
  // The dialog's one button calls GoToCity, the same way out that the message at the end of such a
  // fight offers.
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiRoomServerLost", PopDlgStyle::PS_YES,
                                        On<&GameAppStateManager::GoToCity>());
  ASSERT_TRUE(Go("btnSignleYes"));
  ASSERT_TRUE(Play([] { return WayHome::IsInCity(); }, 60));
  // Long enough for a page that opens late after the return. What has come by then must go away
  // within three presses.
  Wait(8);
  for (int32 i = 0; i < 3 && !home.Change().empty(); i++) Hands::Press(Keys::Escape), Wait(1.5);
  EXPECT_EQ(home.Change(), "");
}

// The book plays for a while before it shows the map.
TEST_F(Doors, OfTheMapStayShutForWhoHasLeftTheCity) {
  for (const char* step : {"@EventTrigger", "btnInteract"}) ASSERT_TRUE(Go(step));
  // The book is still playing now. Leaving at this moment tests that the map doesn't open once the
  // play is over.
  Wait(2);
  ASSERT_NO_FATAL_FAILURE(LeaveForLevel());
  EXPECT_FALSE(GameUIRoots::Get<LevelSelectPanel>());
}

// Otherwise it would open by itself when he comes back from the guild's hall.
TEST_F(Doors, OfTheMapForgetTheLevelThatWasMeantWhenAPageCutsIn) {
  constexpr int32 kFirstLevel = 1011;
  ASSERT_TRUE(Go("@EventTrigger"));
  QuestTrackScreen::GoToLevels(kFirstLevel);
  // A reference, so the checks before and after read the same field. It has to be 1 first, or the
  // later check for less than 1 would prove nothing.
  int32& backToWorld = GameAppStateManager::Instance()->backToWorld;
  ASSERT_EQ(backToWorld, 1);
  GameUIRoots::OpenUI(ScreenRow::OfClass("RecommendScreen")->name);
  // Outlasts the play of the book, after which the map would have opened.
  Wait(8);
  EXPECT_FALSE(GameUIRoots::Get<LevelSelectPanel>());
  EXPECT_LT(backToWorld, 1);
  Hands::Press(Keys::Escape);
  Wait(1);
}

// He sits before it then, and may open it again while he gets up.
TEST_F(Doors, OfTheMapKeepNobodySeated) {
  // Assertions in a lambda return from the lambda alone, so each call stands in
  // ASSERT_NO_FATAL_FAILURE.
  auto lookAtMap = [&] {
    ASSERT_TRUE(Go("btnInteract"));
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<LevelSelectPanel>()); }));
    Wait(3);
    Hands::Press(Keys::Escape);
    Wait(3);
  };
  auto walk = [&](float seconds) {
    Input::SetKey('w', true);
    Wait(seconds);
    Input::SetKey('w', false);
  };
  ASSERT_TRUE(Go("@EventTrigger"));
  ASSERT_NO_FATAL_FAILURE(lookAtMap());
  // Such a short push lets him begin to get up, and the map is opened again in the midst of it.
  walk(0.1f);
  ASSERT_NO_FATAL_FAILURE(lookAtMap());
  const Vector3 seat = AppGlobal::m_MainPlayer->GetPos();
  // If the second look had left him bound to the seat, three seconds of walking would not take him
  // more than 2 away.
  walk(3);
  EXPECT_GT(Vector3::Distance(AppGlobal::m_MainPlayer->GetPos(), seat), 2);
}

TEST_F(Doors, OfAPageBringBackAtOnceButNotFromElsewhere) {
  auto page = [](const char* screen) { return GameUIRoots::GetUI(ScreenRow::OfClass(screen)->name); };
  auto leadOn = [&] {
    for (const char* step : {"btnVersionActivity", "btnDrawCard"}) ASSERT_TRUE(Go(step));
    ASSERT_TRUE(Play([&] { return page("DrawCardPanel"); }));
  };
  WayHome home;
  ASSERT_NO_FATAL_FAILURE(leadOn());
  // Pressed with no wait after the second page has opened, which is what "at once" means here.
  Hands::Press(Keys::Escape);  // the first page is still moving out
  Wait(2);
  EXPECT_TRUE(page("VersionActivityScreen"));
  ASSERT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();

  for (bool byKey : {false, true}) {
    ASSERT_NO_FATAL_FAILURE(leadOn());
    Wait(1);
    // Closed directly and not by Esc, and something else is opened soon after. Esc then leaves
    // that other page and must not fetch the first one, which he didn't come from.
    page("DrawCardPanel")->OnClose();
    Wait(0.5);
    // The cast gives both branches the type void, as the conditional operator demands.
    byKey ? Hands::Press('t') : void(Go("btnSetting"));
    Wait(1);
    Hands::Press(Keys::Escape);
    Wait(2);
    EXPECT_FALSE(page("VersionActivityScreen")) << byKey;
    ASSERT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();
  }
}

// Its answer comes while another page is on its way: behind the first request, or behind the book's play.
TEST_F(Doors, KeepTheFestivalAwayThatOpensByItself) {
  for (const char* way : {"btnTopRightEvent", "btnInteract"}) {
    WayHome home;
    ASSERT_TRUE(Go("@EventTrigger"));
    // SetUp has set this to keep the festival shut; here it has to be free to open, or the test
    // would prove nothing.
    AppGlobal::versionActivityHavePop = false;
    server.Disturb(CT_Activity, CC_VersionActivityRes, {.delay = 2.2});
    GameUIRoots::Get<MainCityScreen>()->VersionActivityCheck();
    // The answer takes 2.2 and the click comes after 1.3, so it arrives about 0.9 after the click,
    // while the other page is still on its way.
    Wait(1.3);
    ASSERT_TRUE(Go(way));
    Wait(4);
    EXPECT_FALSE(GameUIRoots::GetUI(ScreenRow::OfClass("VersionActivityScreen")->name)) << way;
    ASSERT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();
  }
}

TEST_F(Doors, LeadToTheFestivalThoughTheLineWasLostOverItsAnswer) {
  AppGlobal::versionActivityHavePop = false;
  // The line breaks in place of the answer. The patience of 30 below leaves time to connect and to
  // ask again.
  server.Disturb(CT_Activity, CC_VersionActivityRes, {.cut = 0});
  GameUIRoots::Get<MainCityScreen>()->VersionActivityCheck();
  auto festival = [] { return GameUIRoots::GetUI(ScreenRow::OfClass("VersionActivityScreen")->name); };
  EXPECT_TRUE(Play([&] { return static_cast<bool>(festival()); }, 30));
}

TEST_F(Doors, LeadFromTheFirstPeakLevelToItsRuleAndOnlyThenToTheFestival) {
  auto& role = *Store()->RoleBaseInfo;
  role.set_level(AppGlobal::MaxLevel);
  // The old record is taken between the two changes. So it has the highest level already but no
  // peak level, and the first peak level is the one difference that the game can notice.
  Store()->OldCacheRoleInfo()->SetBeforeRoleBaseInfo();
  role.set_top_level(1);
  AppGlobal::versionActivityHavePop = false;
  GameUIRoots::Get<MainCityScreen>()->VersionActivityCheck();
  // The button that closes the rule, or null as long as the rule isn't shown.
  auto close = [] {
    auto rule = GameUIRoots::Instance->object->Find("itemTipsRoot/SystemHelp(Clone)");
    return rule ? WayHome::Find(*rule, "btnClose") : nullptr;
  };
  auto festival = [] { return GameUIRoots::GetUI(ScreenRow::OfClass("VersionActivityScreen")->name); };
  ASSERT_TRUE(Play([&] { return static_cast<bool>(close()); }, 20));
  // The festival's answer has had time to come, yet it has to wait until the rule is closed.
  Wait(2);
  EXPECT_FALSE(festival());
  Hands::Click(close());
  EXPECT_TRUE(Play([&] { return static_cast<bool>(festival()); }));
}

TEST_F(Doors, HaveTheirKeysWhateverIsFolded) {
  WayHome home;
  for (const char* fold : {"btnExpend", "btnContract", "IconHide"}) {
    auto button = WayHome::Find(*GameUIRoots::Instance->object, fold);
    // Not every fold is on show in each state of the city, and a missing one is no failure.
    if (!button) continue;  // it is so already
    Hands::Click(button), Wait(1);
    // For each fold all three keys are tried, and each page is left again before the next key, so
    // that one can't block the other.
    for (auto [key, screen] :
         {std::pair('z', "ActivityCalendarScreen"), {'t', "QuestScreen"}, {'4', "EquipBagScreen"}}) {
      Hands::Press(key);
      EXPECT_TRUE(Play([row = ScreenRow::OfClass(screen)] { return static_cast<bool>(GameUIRoots::GetUI(row->name)); }))
          << screen << " after " << fold;
      ASSERT_TRUE(Play([&] { return home.IsThere(); })) << home.steps << '\n' << home.Change();
      Wait(1);
    }
  }
}

// ---- And all that lies behind them

// Whatever he clicks on a page, Esc leads him back, page by page. Each day is another button of the city, with the
// panels behind it.
class EveryClick : public Doors {
 protected:
  using Path = std::vector<std::string>;

  // By their paths. Leaving the game is no way to a page.
  static std::map<std::string, Handle<SceneObject>> Buttons() {
    // What can be clicked at this moment, by its path. While the cursor is locked, there is
    // nothing.
    std::map<std::string, Handle<SceneObject>> buttons;
    if (Input::cursorLocked) return buttons;
    for (auto& listener : GameUIRoots::Instance->object->GetAllBelow<EventListener>()) {
      const std::string path = listener->object->Path(), name = Lower(listener->object->name);
      // Just the name is put in lower case for the comparison; the path stays as it is, because
      // Follow looks the button up by it later.
      if (name.find("logout") != name.npos || name.starts_with("quit") || listener->onClick.IsEmpty()) continue;
      // Two things may have the same path; try_emplace keeps the first.
      if (Hands::Obstacle(listener->object).empty()) buttons.try_emplace(path, listener->object);
    }
    return buttons;
  }
  // Takes the digits out of a path, so "item12/btnBuy" and "item3/btnBuy" both become
  // "item/btnBuy", and one of them is tried for all. The cast is needed because isdigit isn't
  // defined for negative characters.
  static std::string KindOf(std::string path) {  // rows of a list are alike
    std::erase_if(path, [](char c) { return std::isdigit(static_cast<uint8>(c)) != 0; });
    return path;
  }

  static std::string Page() {
    auto top = GameUIRoots::CheckIfTopmostScreen();
    return top ? top->mStrUIName : "";
  }

  // Clicks along a path from the city and notes the pages passed, for ComeBack to check against.
  // False means that a button was missing; the clicks before it have been made, so he has to come
  // back in that case, too.
  bool Follow(const Path& path) {
    pages_ = {Page()};
    for (auto& step : path) {
      // Sought anew for each step, since the click before has changed what is there.
      const auto buttons = Buttons();
      const auto button = buttons.find(step);
      if (button == buttons.end()) return false;  // what was there once can be bought or read
      home_->Say(step);
      Hands::Click(button->second);
      Wait(0.7);
      // Keeps each page in the list once. If a click leads from city, A, B back to A, then A and B
      // are erased and A is added: city, A. For a new page find returns the end and nothing is
      // erased.
      pages_.erase(std::ranges::find(pages_, Page()), pages_.end());
      pages_.push_back(Page());
    }
    return true;
  }
  // Presses Esc until nothing differs from the start, and checks that no page on the way is passed
  // over. If a click has led out of the city, the loop ends and the last wait takes him home.
  void ComeBack() {
    constexpr double kPatience = 20;  // s: some pages move in before they can be left
    const double end = Time::unscaledTime + kPatience;
    while (WayHome::IsInCity() && !home_->Change().empty()) {
      ASSERT_LT(Time::unscaledTime, end) << home_->steps << '\n' << home_->Change();
      Hands::Press(Keys::Escape);
      Wait(0.7);
      const auto now = std::ranges::find(pages_, Page());
      // The distance from the end is 1 if he is still on the page and 2 if he is one back. From
      // city, A, B straight to the city it is 3, and A is reported. A page that wasn't noted gives
      // 0, which passes and leaves the list as it is.
      EXPECT_LT(pages_.end() - now, 3) << home_->steps << "\nEsc skips " << *(pages_.end() - 2);
      if (now != pages_.end()) pages_.erase(now + 1, pages_.end());
    }
    ASSERT_TRUE(Play([&] { return home_->IsThere(); }, 60)) << home_->steps << '\n' << home_->Change();
    home_->steps.clear();
  }

  // Searches breadth first: a way that works is extended by each new kind of button at its end, up
  // to three clicks. After each way he returns to the city, so the next starts from the same
  // place.
  void Explore(uint32 day) {
    if (!home_) home_.emplace();
    constexpr size_t kDeepest = 3;
    std::set<std::string> known;
    Path doors;
    // All buttons of the city count as known from the start, so they aren't followed again when
    // they show up beside a panel.
    for (auto& [path, button] : Buttons()) doors.push_back(path), known.insert(KindOf(path));
    // The day picks the door and wraps around: with 40 of them, day 43 takes number 3.
    std::vector<Path> ways = {{doors[day % doors.size()]}};
    for (size_t i = 0; i < ways.size(); i++) {
      // A copy, because ways grows in this loop: push_back may move its elements, and a reference
      // would dangle. For the same reason the loop counts by index.
      const Path way = ways[i];
      if (Follow(way) && way.size() < kDeepest)
        for (auto& [path, button] : Buttons())
          if (known.insert(KindOf(path)).second) ways.push_back(way), ways.back().push_back(path);
      ASSERT_NO_FATAL_FAILURE(ComeBack());
    }
  }

 private:
  // Filled on the first day and not with the object, since it has to see the city as it stands
  // after SetUp.
  std::optional<WayHome> home_;
  Path pages_;  // that lie behind him, the present one last
};

TEST_F(EveryClick, IsFollowedByAWayBack) {
  PlayDays(2, [this](uint32 day) { Explore(day); });
}

}  // namespace
