#include "app/AppGlobal.h"

#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace {

TEST(AppGlobal, ServerTimeOfDayPassesMidnight) {
  AppGlobal::SetServerTimePoint(86399);
  Time::unscaledTime += 2;
  EXPECT_EQ(AppGlobal::CurServerTime(), 1);
  EXPECT_DOUBLE_EQ(AppGlobal::CurServerTimeTick(), 2e7);
}

TEST(AppGlobal, TheGameSpeedOutlivesAPause) {
  AppGlobal::SetGameTimeSpeed(2);
  AppGlobal::SetTimerScale(0);
  AppGlobal::SetGameTimeSpeed(0);  // no speed at all
  AppGlobal::isSkip = true;
  AppGlobal::SetGameTimeSpeed(3);  // a timeline is being skipped
  EXPECT_EQ(Time::timeScale, 0);
  AppGlobal::ResetTimerScale();
  EXPECT_EQ(Time::timeScale, 2);
}

TEST(AppGlobal, ABossBattleIsEnteredForItsOwnLevel) {
  AppGlobal::bossBattleLevel = AppGlobal::nLevelID = 2001;
  EXPECT_TRUE(AppGlobal::isEnterBossBattle(false));
  EXPECT_FALSE(AppGlobal::isEnterBossBattle(true));
  EXPECT_FALSE(AppGlobal::isEnterBossBattle(false));
}

TEST(AppGlobal, EveryResetBringsTheStartValuesBack) {
  for (int i = 0; i < 2; i++) {
    AppGlobal::nLevelID = 5;
    AppGlobal::netSvrIP = "elsewhere";
    World::Reset();
    EXPECT_EQ(AppGlobal::nLevelID, 1001);
    EXPECT_EQ(AppGlobal::netSvrIP, "127.0.0.1");
  }
}

}  // namespace
