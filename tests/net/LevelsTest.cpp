/*
 * Plays through entering and leaving levels against a local server, with no level loaded. Requests
 * go out through CClientSendMessage, the answers change the store, and Play() runs the game until
 * the store shows what is expected. The role's data must be there first, so most tests wait for it
 * before they enter anything.
 */
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "cs/cs_instance.pb.h"
#include "data/data_instance.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "tests/net/LoggedIn.h"

namespace {

class LevelsTest : public LoggedIn {};

TEST_F(LevelsTest, EnteredPassedAndEnteredAgain) {
  auto& store = *Store();
  ASSERT_TRUE(Play([&] { return !!store.RoleBaseInfo; }));
  constexpr int32 kLevel = 1011;
  ASSERT_TRUE(EnterLevel(kLevel));
  EXPECT_TRUE(store.WeakMonsterDrop);
  EXPECT_FALSE(store.IsInstancePass(kLevel, 1));

  EntityPlayerMain hero;
  AppGlobal::m_MainPlayer = &hero;
  CClientSendMessage::SendInstanceLeave(kLevel);
  EXPECT_TRUE(Play([&] { return store.InstLastNormalId == kLevel && store.IsInstancePass(kLevel, 1); }));

  EXPECT_TRUE(EnterLevel(kLevel + 1));
  EXPECT_EQ(store.InstEnterData()->id(), kLevel + 1);
}

TEST_F(LevelsTest, ARefusedFloorDoesNotBarTheStory) {
  auto& store = *Store();
  ASSERT_TRUE(Play([&] { return !!store.RoleBaseInfo; }));
  constexpr int32 kLevel = 1011;
  store.LevelRank = 99;  // there is no such floor
  store.SetInstEnterId(kLevel);
  CClientSendMessage::SendInstanceEnter();
  // The refusal resets the rank; if 99 stayed, the next request would ask for that floor again.
  ASSERT_TRUE(Play([&] { return store.LevelRank == 0; }));
  EXPECT_TRUE(store.InstanceSpaceId.empty());
  EXPECT_TRUE(EnterLevel(kLevel));
}

TEST_F(LevelsTest, NothingIsReportedAgainOnceItIsAnswered) {
  bool isSent = false;
  // The count is 1 when the repeat is planned and is then set to what the answer left: 0 cancels
  // it, 1 lets it go out within three seconds. Since isSent isn't reset, the case that sends
  // nothing has to come first.
  auto report = [&](int32 times) {
    CClientSendMessage::SendInstanceLeaveTimes = 1;
    CClientSendMessage::ReportAgain([&] { isSent = true; });
    CClientSendMessage::SendInstanceLeaveTimes = times;
    World::AdvanceFor(3);
    CClientSendMessage::SendInstanceLeaveTimes = 0;
    return isSent;
  };
  EXPECT_FALSE(report(0));
  EXPECT_TRUE(report(1));
}

TEST_F(LevelsTest, TheEndOfTheStoryIsRemembered) {
  auto& store = *Store();
  ASSERT_TRUE(Play([&] { return !!store.RoleBaseInfo; }));
  store.SetInstEnterId(1035, 2);
  auto reply = MakeShared<Proto::CS::InstanceLeaveRes>();
  reply->set_leave_instance_id(1035);
  reply->set_is_first(true);
  store.HandlerSpaceInstanceLeaveRes(reply);
  EXPECT_EQ(store.GetSignStrValueWithOutClear("IsAllComplete"), "true");
}

}  // namespace
