// Every page on displays of all shapes, as a player in the city opens it.
#include "engine/scene/Device.h"
#include "engine/ui/ScrollView.h"
#include "features/friends/NoticeMessageScreen.h"
#include "tests/account/Road.h"

namespace {

// Looks at a page in two ways: Outside names the buttons that have left the window, Beside what
// the page leaves uncovered of the city. Both return paths, so that a failed comparison prints the
// culprits by name.
class Displays : public Road {
 protected:
  void SetUp() override {
    Road::SetUp();
    // A fatal failure in a helper ends just that helper. Without this check SetUp would go on
    // without a city.
    ASSERT_NO_FATAL_FAILURE(BeginUntaught());
  }

  // Buttons that lie outside. Some wait there until their panel slides in.
  static std::set<std::string> Outside(const SceneObject& page) {
    // Buttons without a handler don't matter, and those in a scroll view may lie outside, because
    // they can be scrolled into sight.
    std::set<std::string> names;
    for (auto& button : page.GetAllBelow<EventListener>())
      if (!button->onClick.IsEmpty() && !button->object->GetAbove<ScrollView>() &&
          Hands::Obstacle(button->object).ends_with("outside of the window"))
        names.insert(button->object->Path());
    return names;
  }
  // What of the city can be clicked beside the page.
  static std::set<std::string> Beside() {
    std::set<std::string> names;
    auto city = GameUIRoots::Get<MainCityScreen>();
    // From 0.01 to 0.99 in steps of 0.07 there are 15 values, so 225 points are tried. On a width
    // of 2400 they are 168 pixels apart, and the outermost lie 1% from the edges.
    for (float x = 0.01f; x < 1; x += 0.07f)
      for (float y = 0.01f; y < 1; y += 0.07f) {
        auto met = EventCamera::Pick({x * static_cast<float>(Display::width), y * static_cast<float>(Display::height)});
        // Pick tells what a click would meet there. If that belongs to the city, the page leaves a
        // gap.
        if (met && met->IsChildOf(city->mPanelRoot)) names.insert(met->Path());
      }
    return names;
  }

  // Those that belong to fights, lead elsewhere, or show only what they are given.
  static bool IsOfTheCity(const ScreenRow& row) {
    // Names of classes, not of rows: they are compared with row.type.name. A new screen is tested
    // unless it is added here, lacks a make or has the flag NoMask.
    static const std::set<std::string_view> kOthers = {"StartScreen",
                                                       "LoginScreen",
                                                       "LoadingPanel",
                                                       "TestOverScreen",
                                                       "MoviePlayScreen",
                                                       "GuideMovieScreen",
                                                       "QevSDK::QevLoginScreen",
                                                       "TestScencePanel",
                                                       "ArchiveSelectScreen",
                                                       "InstanceResultScreen",
                                                       "TTOBTempBreakScreen",
                                                       "SystemSettingScreen",
                                                       "MonsterEmbattleScreen",
                                                       "ChallengeGodOfflineFightingScreen",
                                                       "ChallengeGodOfflineResultScreen",
                                                       "DrawRewardsPanel",
                                                       "COGQuickToastScreen",
                                                       "RoleInfoLimitScreen",
                                                       "CampSelectScreen",
                                                       "NoticeMessageScreen",
                                                       "PvpRoomScreen",
                                                       "PvpResultScreen",
                                                       "LabourUnionScreen",
                                                       "TeamBattleInstanceInfoScreen",
                                                       "InstanceRankRoomScreen",
                                                       "TeamBattleRoomScreen",
                                                       "TeamBattleInstanceResultScreen",
                                                       "RoleLevelUpScreen",
                                                       "PVPFightScreen",
                                                       "RewardDisplayScreen",
                                                       "GetItemAnimeScreen",
                                                       "ChessLotteryScreen"};
    return row.type.make && !(row.flags & ScreenRow::NoMask) && !kOthers.contains(row.type.name);
  }
};

// Opens the pages one after the other in the same city. Each is measured in five shapes of the
// display and then left by Esc alone, before whatever it has opened is cleared away for the next.
TEST_F(Displays, ShowEveryPageWholeAndEscLeavesIt) {
  const std::set<std::string> none;
  size_t pages = 0;
  for (auto& row : ScreenRow::All()) {
    if (!IsOfTheCity(row)) continue;
    SCOPED_TRACE(std::string(row.type.name));
    auto screen = GameUIRoots::OpenUI(row.name);
    // Ends as soon as the page has its root or has closed again; the wait after it gives the page
    // time to move in.
    Play([&] { return !screen || screen->IsClosed() || screen->mPanelRoot; }, 5);
    Wait(0.7);
    if (!screen || !screen->mPanelRoot) continue;  // it has closed by itself
    pages++;
    std::optional<std::set<std::string>> away;
    // The usual shape comes first and sets the measure. After it come 4:3, one that is taller than
    // wide, and two wider ones up to 32:9. The last stays set while the next page opens.
    for (auto [width, height] : {std::pair(2400, 1080), {1024, 768}, {960, 1080}, {2560, 1080}, {2560, 720}}) {
      SCOPED_TRACE(width);
      Display::width = width, Display::height = height;
      World::AdvanceFor(0.1f);
      auto outside = Outside(*screen->mPanelRoot);
      // What lies outside in the first shape is taken to be waiting there. So the first round
      // can't fail on Outside, and later rounds report just the buttons that the new shape has
      // pushed out.
      if (!away) away = outside;
      std::erase_if(outside, [&](auto& name) { return away->contains(name); });
      EXPECT_EQ(outside, none);
      EXPECT_EQ(Beside(), none);
    }
    // Esc may close a page layer by layer, hence up to 30 presses. The handle is asked each time,
    // since it becomes empty when the screen is destroyed.
    for (int32 presses = 30; presses > 0 && screen && !screen->IsClosed(); presses--) {
      Hands::Press(Keys::Escape);
      Wait(0.5);
    }
    EXPECT_TRUE(!screen || screen->IsClosed());
    GameUIRoots::ClearAllScreenOtherMainCityScreen();
    Wait(0.5);
    ASSERT_TRUE(Play([] { return GameUIRoots::Get<MainCityScreen>(); }));
  }
  // Keeps the test from passing when the loop has skipped nearly everything.
  EXPECT_GT(pages, 50u);
}

TEST_F(Displays, ShowAnInvitationOverEveryPage) {
  // Shown once, before the first page: each page that opens later has to stay below it.
  GameUIRoots::ShowResponsePopupTips("Falk invites you", nullptr, nullptr, nullptr, 1000, {});
  for (auto& name : {"CreateRoomInfoScreen", "ComposeScreen", "PayShopScreen", "PowerBuyScreen", "DrawCardPanel"}) {
    auto screen = GameUIRoots::OpenUI(ScreenRow::OfClass(name)->name);
    ASSERT_TRUE(Play([&] { return static_cast<bool>(screen->mPanelRoot); })) << name;
    Wait(1);
    // An empty answer means that nothing keeps a click from the button.
    EXPECT_EQ(Hands::Obstacle(GameUIRoots::Get<NoticeMessageScreen>()->mPanelRoot->FindBelow("btnAccept")), "") << name;
    screen->OnClose();
    Wait(0.5);
  }
}

}  // namespace
