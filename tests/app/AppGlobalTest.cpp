/*
 * Tests the global state in AppGlobal: server clock, time scale, boss entry, main camera, lottery
 * groups and reset. The tests set static fields and singletons directly, call AppGlobal, and read
 * the effect from it or from engine objects such as Time and the camera. Since that state is
 * shared, the order of calls within a test matters.
 */
#include "app/AppGlobal.h"

#include "account/ProxyUser.h"
#include "engine/render/Camera.h"
#include "engine/render/PostProcessing.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "net/records/Announcements.h"
#include "story/MoviePlayScreen.h"
#include "ui/Holds.h"

namespace {

TEST(AppGlobal, ServerTimeOfDayPassesMidnight) {
  // 86399 is the last second of a day, so two seconds later the time of day is 86401 - 86400 = 1.
  // The tick value equals the 2 seconds gone by at 1e7 each.
  AppGlobal::SetServerTimePoint(86399);
  Time::unscaledTime += 2;
  EXPECT_EQ(AppGlobal::CurServerTime(), 1);
  EXPECT_DOUBLE_EQ(AppGlobal::CurServerTimeTick(), 2e7);
}

TEST(AppGlobal, TheGameSpeedOutlivesAPause) {
  AppGlobal::SetGameTimeSpeed(2);
  // The pause covers the speed of 2 without replacing it. Neither the 0 nor the 3 below is kept,
  // so the reset returns to 2.
  AppGlobal::SetTimerScale(0);
  AppGlobal::SetGameTimeSpeed(0);  // no speed at all
  AppGlobal::isSkip = true;
  AppGlobal::SetGameTimeSpeed(3);  // a timeline is being skipped
  EXPECT_EQ(Time::timeScale, 0);
  AppGlobal::ResetTimerScale();
  EXPECT_EQ(Time::timeScale, 2);
}

TEST(AppGlobal, AHitsPauseEndsNobodyElsesSlowMotion) {
  AppGlobal::SetTimerScale(0.1f);
  AppGlobal::SetTimerScale(0.5f);
  {
    const Held<StopTime> menu(true);
    // The scale 0.1 was already replaced by 0.5, so ending it changes nothing, even while the menu
    // holds time still. Only ending 0.5 brings back 1.
    EndTimerScale(0.1f);
  }
  EXPECT_EQ(Time::timeScale, 0.5f);
  EndTimerScale(0.5f);
  EXPECT_EQ(Time::timeScale, 1);
}

TEST(AppGlobal, ABossBattleIsEnteredForItsOwnLevel) {
  AppGlobal::bossBattleLevel = AppGlobal::nLevelID = 2001;
  // The same question is answered with yes here and with no at the end, so the entry is used up in
  // between.
  EXPECT_TRUE(AppGlobal::isEnterBossBattle(false));
  EXPECT_FALSE(AppGlobal::isEnterBossBattle(true));
  EXPECT_FALSE(AppGlobal::isEnterBossBattle(false));
}

TEST(AppGlobal, AMovieRunsAtItsOwnSpeed) {
  AppGlobal::SetGameTimeSpeed(2);
  MoviePlayScreen::isPlayMovie = true;
  // While a movie plays, the requested 0 gives a scale of 1; the reset still finds the game speed
  // of 2.
  AppGlobal::SetTimerScale(0);
  EXPECT_EQ(Time::timeScale, 1);
  AppGlobal::ResetTimerScale();
  EXPECT_EQ(Time::timeScale, 2);
  // The flag is static and would otherwise stay set after this test.
  MoviePlayScreen::isPlayMovie = false;
}

TEST(AppGlobal, TheMainCameraFollowsTheSettings) {
  auto first = SceneObject::Create("first"), second = SceneObject::Create("second");
  for (auto object : {first, second}) object->Add<Camera>();
  auto layer = second->Add<PostProcessLayer>();
  // No camera has been set yet, so the tag decides.
  first->tag = "MainCamera";
  EXPECT_EQ(AppGlobal::MainCamera(), first);
  AppGlobal::SetMainCamera(second);
  EXPECT_EQ(AppGlobal::MainCamera(), second);
  EXPECT_EQ(AppGlobal::MCamera()->depthTextureMode, 1);
  EXPECT_FALSE(AppGlobal::MCamera()->allowMultisampling);
  EXPECT_EQ(layer->antialiasing, PostProcessLayer::Antialiasing::FastApproximate);
  AppGlobal::MainCameraUpdateAntiAliasing(3);
  // The unknown level is ignored, and both checks below still see what level 3 set.
  AppGlobal::MainCameraUpdateAntiAliasing(4);  // no such level
  EXPECT_EQ(layer->antialiasing, PostProcessLayer::Antialiasing::SubpixelMorphological);
  EXPECT_EQ(layer->quality, 2);
  // Once the chosen camera is gone, the tagged one is found again.
  DestroyNow(second);
  EXPECT_EQ(AppGlobal::MainCamera(), first);
}

TEST(AppGlobal, LotteriesTakeTheirGroupFromTheWeb) {
  auto& events = ProxyUser::Instance()->ActivityList->AnnounceList;
  auto announce = [&](const char* type, const char* extra) {
    events.emplace_back().AnnounceType = type;
    events.back().Extra = extra;
  };
  using enum LotteryType;
  announce("OldLottery", "{\"type\":4}");
  // An old lottery alone doesn't count for this type, which falls back to 2.
  EXPECT_EQ(AppGlobal::GetLotteryGroupByType(JLJLottery), 2);
  // The unreadable entry is passed over and the next one of the same type supplies the 5.
  announce("NewLottery", "{broken");
  announce("NewLottery", "{\"type\":5}");
  EXPECT_EQ(AppGlobal::GetLotteryGroupByType(JLJLottery), 5);
  EXPECT_EQ(AppGlobal::GetLotteryGroupByType(NormalLottery), 4);
}

TEST(AppGlobal, EveryResetBringsTheStartValuesBack) {
  // The second round shows that the start values survive being overwritten after a reset.
  for (int i = 0; i < 2; i++) {
    AppGlobal::nLevelID = 5;
    AppGlobal::netSvrIP = "elsewhere";
    World::Reset();
    EXPECT_EQ(AppGlobal::nLevelID, 1001);
    EXPECT_EQ(AppGlobal::netSvrIP, "127.0.0.1");
  }
}

}  // namespace
