/*
 * Checks how time in the background and time without input affect the connection and the frame
 * rate. Both tests push Time::unscaledTime forward by hand instead of waiting, and they share one
 * manager and static settings, so each sets the state it relies on first.
 */
#include "app/GameAppStateManager.h"

#include "app/AppGlobal.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/input/Input.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "features/settings/GameSystemSetting.h"

namespace {

int32 lost = 0;
void CountLost() { lost++; }

TEST(GameAppStateManager, ALongAbsenceLooksAfterTheConnection) {
  auto manager = GameAppStateManager::Instance();
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_ConnectMiss, On<&CountLost>());
  lost = 0;
  auto away = [&](GameAppState state, float seconds) {
    GameAppStateManager::mCurrentGameAppState = state;
    manager->OnApplicationPause(true);
    EXPECT_EQ(Quality::targetFrameRate, 30);
    Time::unscaledTime += seconds;
    manager->OnApplicationPause(false);
    // Handing back the count also resets it, so each call reports its own absence alone.
    return std::exchange(lost, 0);
  };
  // In the city the limit lies between 59 and 61 seconds, while ReLogin sends no message even
  // after 600.
  EXPECT_EQ(away(GameAppState::MainCity, 59), 0);
  EXPECT_EQ(away(GameAppState::MainCity, 61), 1);
  EXPECT_EQ(away(GameAppState::StoryLevel, 61), 1);
  EXPECT_EQ(away(GameAppState::ReLogin, 600), 0);
}

TEST(GameAppStateManager, IdleHandsSlowTheFrames) {
  auto manager = GameAppStateManager::Instance();
  Quality::targetFrameRate = AppGlobal::GameSetting()->TargetFrame = 60;
  // These 100 seconds pass before the check is enabled and must not count as idle time.
  Time::unscaledTime += 100;
  manager->SetEnableCheckNoInput(true);  // counts from here
  World::Advance(1);
  EXPECT_NE(Quality::targetFrameRate, 30);
  Time::unscaledTime += GameAppStateManager::timePeriod;
  World::Advance(1);
  EXPECT_EQ(Quality::targetFrameRate, 30);
  Input::SetKey(Keys::Space, true);
  World::Advance(1);
  EXPECT_EQ(Quality::targetFrameRate, 60);
}

}  // namespace
