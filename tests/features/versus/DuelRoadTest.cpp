/*
 * Takes a player from the city through a duel with a mirror and back to the city. The stages build
 * on each other: the store is given the other player's profile before the room opens, the battle
 * may begin only when the local user carries his own, and the mirror is looked at only once its
 * body exists. Play waits for each stage, and the asserts stop the test where later lines would
 * have nothing to work on.
 */
#include "app/loading/LoadingPanel.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "features/city/MainCityScreen.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/versus/PvpResultScreen.h"
#include "features/versus/PvpResultScreenControl.h"
#include "fx/AnimCtrl.h"
#include "net/NetDataMgr.h"
#include "tests/account/Road.h"

// Who finds nobody to fight meets the mirror of another player.
TEST_F(Road, LeadsThroughADuelWithAMirror) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  Untaught();
  auto other = RoleInfoScreen::GetMyRoleInfoRes();
  other->mutable_roleinfo()->set_id(77);
  Store()->curImageInfo = other;

  auto rooms = MultiplayManager::Instance();
  rooms->PvpStartHostConnect({.RoomName = "Ring", .MaxRoomNum = 2});
  ASSERT_TRUE(Play([] {
    auto self = GameNetPortal::Instance()->LocalUser();
    return self && self->mOtherRoleInfoRes;
  }));
  ASSERT_TRUE(rooms->StartPvpGame(1));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::BattlePVP); }, 60));
  EXPECT_FALSE(rooms->StartPvpGame(1));  // by a second click
  // Looks the mirror up anew at each call and gives an empty handle as long as there is no duel,
  // so it can serve as a condition to wait for.
  auto mirror = [] {
    auto duel = RelaySceneClient::Instance.As<NetworkSoloMgrClient>();
    return duel ? duel->mirrorRole : Handle<EntityMonsterNormal>();
  };
  ASSERT_TRUE(Play([&] { return mirror() && mirror()->m_EntityGo; }, 60));
  EXPECT_EQ(mirror()->CurAnimCtrl()->NowAnimName(), "standby");  // until he may strike
  const Vector3 start = mirror()->GetPos();
  EXPECT_TRUE(Play([&] { return Vector3::Distance(mirror()->GetPos(), start) > 1; }, 30));

  using enum StateEventType;
  for (auto& [event, reaction] : {std::pair(FSM_EVENT_BEBLOCK_ATTACK, "hit"), {FSM_EVENT_EXHAUSTION, "hit_heavy"}}) {
    mirror()->SendEvent(event, {});
    EXPECT_TRUE(Play([&] { return mirror()->CurAnimCtrl()->NowAnimName() == reaction; }, 1)) << reaction;
  }

  mirror()->ChangeState("dodge");
  // The mirror is dodging now, so the late end of a hurt must leave its state alone.
  mirror()->ExitHurtStatus(0);  // the bar over an earlier break has gone
  EXPECT_EQ(mirror()->GetCurStateName(), "dodge");

  BattleLogicManager::Instance()->KillMonster(mirror()->monsterInfo->property_id);
  // Yields nothing until both the screen and its control are there.
  auto result = [] {
    auto screen = GameUIRoots::Get<PvpResultScreen>();
    return screen && screen->control ? screen->control->btnMainCity : nullptr;
  };
  ASSERT_TRUE(Click(result));
  EXPECT_TRUE(Store()->PvpFinishRes->success());
  ASSERT_TRUE(Play([] { return !GameUIRoots::Get<PvpResultScreen>(); }));
  EXPECT_TRUE(GameUIRoots::Get<LoadingPanel>());  // the bare ring doesn't show between them
  EXPECT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
  EXPECT_FALSE(AppGlobal::isInPvp);
}
