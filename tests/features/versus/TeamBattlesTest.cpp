/*
 * Tests team battles from the lobby to the room, and the rules for points and remaining time. The
 * long test is one continuous story in which each part uses the room the part before has left: a
 * season is announced, a room is made and filled with robots, a player takes a robot's seat, and
 * the room is left and made again. The number of people in the room and the list of robots have to
 * agree all the way through.
 */
#include <algorithm>

#include "account/ProxyUser.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "core/TimeUtil.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/data_multiplayer_nest.pb.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/forge/RoleInfoScreenControl.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/rooms/RoomMemberMenu.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/rooms/lobby/BaseRoomItem.h"
#include "features/rooms/lobby/LobbyControl.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomFiltrateItem.h"
#include "features/session/MultiplayManager.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "features/versus/team/TeamBattleActiveInstItem.h"
#include "features/versus/team/TeamBattleInstanceInfoControl.h"
#include "features/versus/team/TeamBattleInstanceInfoScreen.h"
#include "features/versus/team/TeamBattleLobbyPanel.h"
#include "features/versus/team/TeamBattleNewSeasonScreen.h"
#include "features/versus/team/TeamBattleRobots.h"
#include "features/versus/team/TeamBattleRoomScreen.h"
#include "features/versus/team/TeamBattleRoomScreenControl.h"
#include "features/versus/team/TeamBattleSeasonControls.h"
#include "features/versus/team/TeamBattleSelectInstanceControl.h"
#include "features/versus/team/TeamBattleSelectInstanceScreen.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "net/NetDataMgr.h"
#include "net/send/TeamBattle.h"
#include "tests/features/Growth.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"

namespace {

class TeamBattlesTest : public Growth {
 protected:
  // The state is set directly, without the way through login and loading. The relay address points
  // to the fixture's own server on this machine, so rooms can be made without an outside service.
  void SetUp() override {
    Growth::SetUp();
    GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
    ProxyUser::Instance()->Relay.server = "127.0.0.1:" + std::to_string(server.GetPorts().relay);
  }
  template <class T>
  static bool IsOpen() {
    return static_cast<bool>(GameUIRoots::Get<T>());
  }
};

TEST_F(TeamBattlesTest, TheLobbyShowsWhatIsLookedFor) {
  auto screen = GameUI::Show<LobbyScreen>();
  World::AdvanceFor(0.2f);
  GameNetPortal::Instance()->StopConnection(true);  // the real lobby is empty
  auto panel = screen->control->teamBattleLobby->GetBelow<TeamBattleLobbyPanel>(true);
  auto room = [](const char* name, int32 instance, int32 world) {
    return MakeShared<CustomRoomProperty>(CustomRoomProperty{
        .RoomName = name, .MaxRoomNum = 3, .Difficulty = 20, .DifficultyMode = world, .TeamBattleType = instance});
  };
  // All three have difficulty 20. Ash and Birch share the instance and differ in the world, while
  // Ash and Beech share the world and differ in the instance, so each choice removes a different
  // room.
  const BaseLobbyPanel::Rooms rooms = {room("Ash", 1, 1), room("Birch", 1, 2), room("Beech", 2, 1)};
  // Shows the same rooms again under the choices made so far and collects the names of the visible
  // rows. Rows can stay in the list while they are hidden, so only active ones count.
  auto shown = [&] {
    panel->ShowPanel(rooms);
    std::string names;
    for (auto& row : panel->roomItemLinkedList)
      if (row->object->ActiveSelf()) names += row->roomProperty->RoomName + " ";
    return names;
  };
  // Opens a list of choices and clicks the first one that contains the text. A second call with
  // the same text takes the choice back. The lambda has to return nothing because ASSERT_TRUE
  // leaves it with a plain return, hence the cast to void.
  auto toggle = [&](auto list, const std::string& text) {
    ASSERT_TRUE(Click(list));
    for (auto& chip : panel->singleGrid->object->GetAllBelow<RoomFiltrateItem>())
      if (chip->lbContext->Text().find(text) != std::string::npos) return (void)Click(chip->object);
    ADD_FAILURE() << "nothing to choose by is called " << text;
  };
  // Only the lengths are compared, which leaves the order of the rows open.
  EXPECT_EQ(shown().size(), std::string("Ash Birch Beech ").size());
  toggle(panel->btnSelectDifficulty, "20");
  // Birch goes although its difficulty is 20 too: its world is 2, and the choice takes that into
  // account.
  EXPECT_EQ(shown().find("Birch"), std::string::npos);
  ASSERT_TRUE(Click(panel->uiMask));  // beside the list
  EXPECT_FALSE(panel->filtrateRoot->ActiveSelf());
  toggle(panel->btnSelectInstance, TeamBattleTexts::InstanceName(2));
  EXPECT_EQ(shown(), "Beech ");
  ASSERT_TRUE(Click(panel->btnFiltrate));
  toggle(panel->filtrateToggle[1], TeamBattleTexts::InstanceName(2));  // the same choice as behind its button
  // The instance is free again but the difficulty still holds, so Ash comes back and Birch
  // doesn't.
  EXPECT_EQ(shown().size(), std::string("Ash Beech ").size());
  toggle(panel->filtrateToggle[1], TeamBattleTexts::InstanceName(2));
  ASSERT_TRUE(Click(panel->btnConfigFiltrate));
  ASSERT_TRUE(Click(panel->btnSearch));
  panel->iptSearchRoom->SetValue("Bi");  // a name counts alone
  // Birch fits neither of the two choices still set. While a name is looked for they are passed
  // over, and after the cancel they hold again.
  EXPECT_EQ(shown(), "Birch ");
  ASSERT_TRUE(Click(panel->btnCancel));
  EXPECT_EQ(shown(), "Beech ");
}

TEST_F(TeamBattlesTest, FromTheEndOfASeasonToARoomWithRobots) {
  auto store = Store();
  store->RoleBaseInfo->set_camp(1);  // which can be invited
  CClientSendMessage::SendTeamBattleInstanceListReq();
  ASSERT_TRUE(Play([&] { return !store->TeamBattleInstList.empty(); }));
  store->SetTeamBattleInstanceType(TeamBattleInstType::Activity);
  GameUI::Show<TeamBattleSelectInstanceScreen>();
  ASSERT_TRUE(Play([] { return IsOpen<TeamBattleNewSeasonScreen>(); }));  // he had no part in the last one
  ASSERT_TRUE(Click(GameUIRoots::Get<TeamBattleNewSeasonScreen>()->control->btnClose));
  GameUIRoots::Close<TeamBattleSelectInstanceScreen>();
  World::AdvanceFor(0.5f);
  auto bosses = GameUI::Show<TeamBattleSelectInstanceScreen>();
  // Here the wait is meant to run out: the screen must stay away for the whole half second.
  EXPECT_FALSE(Play([] { return IsOpen<TeamBattleNewSeasonScreen>(); }, 0.5));  // once a season

  bosses->mPanelRoot->SetActive(false);  // as the hall of fame does
  bosses->mPanelRoot->SetActive(true);
  // The text is emptied so that only a countdown that still runs can fill it again; 1.5 s leaves
  // time for a tick each second. Hiding the panel must not have stopped it for good.
  bosses->control->lbActiveInstTime->SetText("");
  World::AdvanceFor(1.5f);
  EXPECT_NE(bosses->control->lbActiveInstTime->Text(), "");

  auto nests = bosses->control->activeInstGrid->object->GetAllBelow<TeamBattleActiveInstItem>();
  auto found = std::ranges::find_if(nests, [](auto& nest) {
    return nest->instData && nest->instData->instance_type() == Proto::CS::MoreInstance3Type;
  });
  ASSERT_NE(found, nests.end());
  ASSERT_TRUE(Click((*found)->object));
  ASSERT_TRUE(Click(bosses->control->btnActiveInstStart));
  ASSERT_TRUE(Play([] { return IsOpen<TeamBattleInstanceInfoScreen>(); }));
  ASSERT_TRUE(Click(GameUIRoots::Get<TeamBattleInstanceInfoScreen>()->control->btnCreateRoom));
  ASSERT_TRUE(Play([] { return IsOpen<CreateRoomInfoScreen>(); }));
  World::AdvanceFor(1);
  ASSERT_TRUE(Click(GameUIRoots::Get<CreateRoomInfoScreen>()->control->StartGameBtn));
  ASSERT_TRUE(Play([] { return IsOpen<TeamBattleRoomScreen>(); }));

  auto& c = *GameUIRoots::Get<TeamBattleRoomScreen>()->control;
  auto& room = *MultiplayManager::Instance()->RoomProperty;
  EXPECT_EQ(store->SelectMultiplayerNest->mode(), 1);
  EXPECT_EQ(room.AllRoomerNum(), 1);
  c.invitePanel->ShowFriends(false);
  // The entries get their places only as time passes, so one short step is needed before they are
  // compared.
  World::Advance(0.02f);
  auto invitations = c.invitePanel->gridChannel->object;
  EXPECT_LT(invitations->Child(1)->localPosition.y, invitations->Child(0)->localPosition.y);  // or nobody sees it
  ASSERT_TRUE(Click(c.btnQuickChat));
  Hands::Press(Keys::Escape);  // leaves the phrases alone
  EXPECT_FALSE(c.quickChatPanel->ActiveSelf());
  ASSERT_TRUE(Click(c.iptChat));
  for (uint32 lines : {1, 2}) {  // the next Enter says the next line: it doesn't begin the battle
    Hands::Type("hello");
    Hands::Press(Keys::Return);
    EXPECT_TRUE(Play([&] { return c.chatGrid->object->ChildCount() == lines; }));
  }
  ASSERT_TRUE(Click(c.btnQuickMatch));
  // The room has three seats: one for the player and two for robots.
  ASSERT_TRUE(Play([&] { return room.AllRoomerNum() == 3; }));
  EXPECT_EQ(MultiplayManager::Instance()->AIRoleInfoList.size(), 2u);
  // The room is remembered with 110 and gets its own value back at once. The check at the end of
  // the test expects 20, so the remembered number can't simply be passed on.
  const int32 difficulty = std::exchange(room.Difficulty, 110);  // as in another of Hask's worlds
  OnceMore::Instance()->Remember();
  room.Difficulty = difficulty;
  EXPECT_TRUE(OnceMore::Instance()->IsPossible());  // they come again
  ASSERT_TRUE(Click(c.btnQuickMatch));              // no seat is free
  World::AdvanceFor(0.5f);
  EXPECT_EQ(room.AllRoomerNum(), 3);

  auto robot = c.grid->object->Child(1)->Get<RoomerInfoItem>();
  ASSERT_TRUE(Click(robot->goShowPlayerInfo));
  ASSERT_TRUE(Click(c.playerInfoPanel->lbCheckPlayerInfo));
  EXPECT_TRUE(IsOpen<TeamBattleRoomScreen>());  // a profile may never come
  ASSERT_TRUE(Play([] { return IsOpen<RoleInfoScreen>(); }));
  // The room is hidden, not closed: the same control shows again once the profile is shut.
  EXPECT_FALSE(c.object->ActiveInHierarchy());
  ASSERT_TRUE(Click(GameUIRoots::Get<RoleInfoScreen>()->control->btnClose));
  EXPECT_TRUE(c.object->ActiveInHierarchy());

  // A copy, because the manager's list shrinks when a player comes and is emptied when the room is
  // left. Both robots are needed again for the late answer further down.
  const auto robots = MultiplayManager::Instance()->AIRoleInfoList;
  TeamBattleRobots::Add(robots);  // an answer that comes too late
  EXPECT_EQ(room.AllRoomerNum(), 3);
  ASSERT_TRUE(Click(c.grid->object->Child(2)->Get<RoomerInfoItem>()->goShowPlayerInfo));
  // The local user is entered a second time under 7 and plays the newcomer. The room was full, so
  // the robot on the last seat has to go: three people remain, with one robot among them.
  GameNetPortal::Instance()->ConnectPlayerDic[7] = GameNetPortal::Instance()->LocalUser();  // who was on his way
  MultiplayManager::Instance()->NewPlayerEnterRoom(7);
  World::Advance(0.02f);
  EXPECT_EQ(room.AllRoomerNum(), 3);
  EXPECT_EQ(MultiplayManager::Instance()->AIRoleInfoList.size(), 1u);
  EXPECT_FALSE(c.playerInfoPanel->object->ActiveSelf());  // the menu of whom has made room

  GameNetPortal::Instance()->ConnectPlayerDic.erase(7);
  MultiplayManager::Instance()->PlayerExitRoom(7);
  World::Advance(0.02f);
  ASSERT_TRUE(Click(c.btnStartGame));  // it asks: a seat is free
  // Now 7 is in the dictionary while the question is still open, so the yes answers a state that
  // has changed. The start has to check the room again and not rely on what held when it asked.
  GameNetPortal::Instance()->ConnectPlayerDic[7] = GameNetPortal::Instance()->LocalUser();
  ASSERT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnYes));
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(IsOpen<TeamBattleRoomScreen>());  // who comes during the question isn't ready
  GameNetPortal::Instance()->ConnectPlayerDic.erase(7);
  ASSERT_TRUE(Click(c.btnStartGame));
  MultiplayManager::Instance()->ActiveDisconnectExitRoom();
  EXPECT_TRUE(Play([] { return !GameUIRoots::Get<PopDialogScreen>()->IsAsking(); }));  // the room's question
  // The player has left, so there is no room for this answer to belong to, and the robots must not
  // be added to the list for the next one.
  TeamBattleRobots::Add(robots);
  EXPECT_TRUE(MultiplayManager::Instance()->AIRoleInfoList.empty());

  OnceMore::Instance()->Meet();
  auto likenesses = [] {
    // The screen is looked up again because c belongs to the room that was left. The condition
    // below asks IsOpen first, so this is called only when there is a screen.
    return GameUIRoots::Get<TeamBattleRoomScreen>()->control->grid->object->GetAllBelow<RoomerInfoItem>();
  };
  EXPECT_TRUE(Play([&] {
    return IsOpen<TeamBattleRoomScreen>() &&
           std::ranges::count_if(likenesses(), [](auto& seat) { return static_cast<bool>(seat->AIRoleInfo()); }) == 2;
  }));
  EXPECT_EQ(MultiplayManager::Instance()->RoomProperty->Difficulty, 20);  // or it could never begin
}

TEST_F(TeamBattlesTest, SlowWinnersGetFewerPoints) {
  // The function is given only the seconds; the points come from the nest selected here, which
  // must be set first.
  Store()->SelectMultiplayerNest = DataManager::Instance()->GetMultiplayerNestByInstId(1001);
  const int32 inTime = NetworkTeamBattleClient::GetPlayerSource(180);
  EXPECT_GT(inTime, 0);
  EXPECT_EQ(NetworkTeamBattleClient::GetPlayerSource(10), inTime);
  // Up to 180 s the points are full, and each second more costs one: 200 s cost 20. The loss ends
  // at 100, reached at 280 s, so even 9999 s cost no more.
  EXPECT_EQ(NetworkTeamBattleClient::GetPlayerSource(200), inTime - 20);
  EXPECT_EQ(NetworkTeamBattleClient::GetPlayerSource(280), inTime - 100);
  EXPECT_EQ(NetworkTeamBattleClient::GetPlayerSource(9999), inTime - 100);
}

TEST_F(TeamBattlesTest, CountsDownToTheEnd) {
  const DateTime now = TimeUtil::GetDate();
  EXPECT_FALSE(TeamBattleTexts::TimeLeft(now.AddSeconds(-1)));
  // The extra half second covers the time until the call. With exactly 3600 s the slightest delay
  // would already show 00:59:59.
  EXPECT_EQ(TeamBattleTexts::TimeLeft(now.AddSeconds(3600.5)), "01:00:00");
  EXPECT_TRUE(TeamBattleTexts::TimeLeft(now.AddSeconds(2 * 86400 + 3600.5))->starts_with("2"));
  // With days left the text ends in hours and minutes, without seconds. Only its beginning and end
  // are checked, as the word for days depends on the language.
  EXPECT_TRUE(TeamBattleTexts::TimeLeft(now.AddSeconds(2 * 86400 + 3600.5))->ends_with(" 01:00"));
}

}  // namespace
