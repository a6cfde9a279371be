/*
 * Plays rooms from both ends: the player's own windows on one side, and rooms of another player on
 * the same local relay on the other. Host and Line build those foreign connections with a
 * RelayManager of their own, while the player's goes through the shared GameNetPortal and
 * MultiplayManager. Tests act by clicks, keys or direct calls, then let Play run until a condition
 * holds; a Play that runs out of time shows that something does not happen. AppGlobal::isInPvp
 * serves as the sign that the player has got into a room. The relay's address is set in SetUp, and
 * a test that points it elsewhere has to set it back before it goes on.
 */
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_room.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/Language.h"
#include "data/data_multiplayer_nest.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/SocialScreenControl.h"
#include "features/friends/chat/ConverseItem.h"
#include "features/rooms/GameInviteControl.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/InviteConverseInfo.h"
#include "features/rooms/InviteMessagePopupControl.h"
#include "features/rooms/InviteMessageUI.h"
#include "features/rooms/RoomPanel.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoPvp.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/rooms/hall/RoomControl.h"
#include "features/rooms/lobby/AllRoomLobbyPanel.h"
#include "features/rooms/lobby/LobbyControl.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomFiltrateItem.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/lobby/SearchLobbyPanel.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/PvpMainScreen.h"
#include "features/versus/PvpRoomScreen.h"
#include "features/versus/PvpRoomScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/Friends.h"
#include "net/relay/RelayManager.h"
#include "net/send/Rooms.h"
#include "tests/content/FileServer.h"
#include "tests/features/Growth.h"
#include "tests/localserver/Client.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/tips/SystemHelperDialog.h"

using enum MultiplayerType;

namespace {

class RoomsTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    // Falk logs in to the fixture's server, so the base class is set up before him.
    falk = std::make_unique<Player>(server, "ben", "Falk");
    GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
    // The port is whatever the local server got for this run, so the address is put together each
    // time.
    ProxyUser::Instance()->Relay.server = Relay();
  }
  std::string Relay() { return "127.0.0.1:" + std::to_string(server.GetPorts().relay); }

  // A connection on a scene object of its own, apart from the player's. It is merely filled in
  // here, and the caller starts it as host or client. Members are made from the template Somebody,
  // whose function is empty, so they need no parts.
  Handle<RelayManager> Line(const std::string& role, const std::string& token) {
    auto manager = SceneObject::Create(role)->Add<RelayManager>();
    manager->address = Relay();
    manager->version = GameNetPortal::Version();
    manager->nickname = role;
    manager->token = token;
    manager->memberTemplate = "Somebody";
    manager->AddTemplate("Somebody", [](Handle<SceneObject>) {});
    return manager;
  }
  // Another player's room.
  Handle<RelayManager> Host(CustomRoomProperty room) {
    // 0 stands for not given and becomes two seats. The room is a copy, so the caller's own stays
    // as it was.
    if (room.MaxRoomNum == 0) room.MaxRoomNum = 2;
    auto manager = Line(falk->id, server.TokenOf("ben"));
    manager->StartHost(room.RoomName, room.MaxRoomNum, room.ToDictionary());
    // EXPECT and not ASSERT, since ASSERT can't be used in a function that returns a value.
    EXPECT_TRUE(Play([&] { return manager->IsHost(); }));
    return manager;
  }
  static CustomRoomProperty Room(std::string name, MultiplayerType mode = PVP, int32 status = 0,
                                 std::string password = "") {
    // Designated initializers have to follow the order of the fields in the struct; the fields
    // left out keep their defaults.
    return {.RoomName = std::move(name),
            .RoomPasswordLock = std::move(password),
            .BattleMode = static_cast<int32>(mode),
            .RoomStatus = status};
  }
  // Rows can stay in the list while inactive, so these are skipped. A blank follows each name,
  // which is why the expected strings end with one.
  static std::string Shown(const BaseLobbyPanel& panel) {
    std::string names;
    for (auto& row : panel.roomItemLinkedList)
      if (row->object->ActiveSelf()) names += row->roomProperty->RoomName + " ";
    return names;
  }
  static void OpenModes() {
    // Both names share one object, so the levels added below land in the store. A chapter already
    // kept under 101 is replaced.
    auto chapter = Store()->DictInstInfos[Proto::CS::IT_General][101] = MakeShared<Proto::CS::InstanceChapterInfo>();
    for (int32 level : {1011, 1012, 1013}) {
      auto* info = chapter->add_instance_list();
      info->set_instance_id(level);
      info->set_pass_star(Proto::Com::StarOne);
    }
  }
  static void BeInvited() {  // into a room that is gone
    auto invitation = MakeShared<Proto::CS::RoomSingleInviteRes>();
    invitation->set_room_name("Gone");
    invitation->set_mode(static_cast<int32>(PVP));
    // Handed over as if the server had sent it, so nobody has to invite. The helper ends once the
    // notice is open.
    GameNetPortal::Instance()->RoomSingleInviteMsg(invitation);
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<NoticeMessageScreen>()); }));
  }
  static Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
  std::unique_ptr<Player> falk;
};

TEST_F(RoomsTest, TheLobbyListsRoomsAndLeadsIntoThem) {
  OpenModes();
  // This handle is kept because its clients are counted at the end.
  auto locked = Host(Room("Locked", PVP, 0, "sesame"));
  Host(Room("Open"));
  Host(Room("Fighting", PVP, 1));
  Host(Room("Ranked", InstanceRank, 1));
  auto screen = GameUI::Show<LobbyScreen>();
  auto panel = screen->control->allModeLobby->GetBelow<AllRoomLobbyPanel>();
  screen->RefreshRoomList();
  // The list is asked for again in each round of the wait, since an earlier answer may have come
  // before the last room was there.
  ASSERT_TRUE(Play([&] {
    screen->RefreshRoomList();
    return panel->roomInfoList.size() == 4;
  }));
  // Ranked and Fighting both have status 1, but a room of InstanceRank can still be joined then.
  // So it stands before Fighting, and its door says Join.
  EXPECT_EQ(Shown(*panel), "Open Locked Ranked Fighting ");
  std::string doors;
  for (auto& row : panel->roomItemLinkedList) doors += row->btnJoinRoom->object->Child(0)->Get<Label>()->Text() + " ";
  EXPECT_EQ(doors, "Join Join Join Fighting ");
  GameNetPortal::Instance()->StopConnection(true);  // an invitation has led nowhere
  // The list comes over this connection, so the lobby has to take it up again by itself within
  // these five seconds.
  World::AdvanceFor(5);
  EXPECT_TRUE(GameNetPortal::Instance()->NetManager()->IsRunning());

  ASSERT_TRUE(Click(panel->iptSearchRoom));
  Hands::Press(Keys::Return);  // he searches, and joins nobody
  // Half a second without getting into a room counts as proof: Play gives false when its time is
  // up.
  EXPECT_FALSE(Play([] { return AppGlobal::isInPvp; }, 0.5));
  GameUIRoots::ShowDefDialog("News from elsewhere");
  // The same key is pressed twice with different results: half a second after the dialog came it
  // stays in the queue, a second later the key closes it.
  World::AdvanceFor(0.5f);
  Hands::Press(Keys::Return);  // meant for what he writes
  EXPECT_EQ(GameUIRoots::GetPopDiagQueueCount(), 1);
  World::AdvanceFor(1);
  Hands::Press(Keys::Return);  // he has read it, and writes on
  EXPECT_EQ(GameUIRoots::GetPopDiagQueueCount(), 0);
  World::AdvanceFor(0.5f);
  // No click goes before this, so the search field must have the focus again after the dialog.
  Hands::Type("Lo");
  EXPECT_EQ(Shown(*panel), "Locked ");
  ASSERT_TRUE(Click(panel->roomItemLinkedList[0]->btnJoinRoom));
  EXPECT_FALSE(AppGlobal::isInPvp);                         // not without the password
  EXPECT_TRUE(screen->control->iptPassward->IsSelected());  // he can write at once
  // The wrong password goes first. Play then gives false after 3 seconds, and true for the right
  // one, which the comparison expects of both.
  for (const std::string password : {"please", "sesame"}) {
    screen->control->iptPassward->SetValue(password);
    ASSERT_TRUE(Click(screen->control->btnConfig));
    EXPECT_EQ(Play([] { return AppGlobal::isInPvp; }, 3), password == "sesame");
  }
  panel->iptSearchRoom->SetValue("");  // the row shows another room now
  EXPECT_EQ(panel->roomItemLinkedList[0]->roomProperty->RoomName, "Open");
  // The door was clicked while row 0 showed Locked. The row shows Open now, yet the confirmation
  // must still mean the room chosen then.
  screen->control->iptPassward->SetValue("sesame");
  ASSERT_TRUE(Click(screen->control->btnConfig));
  EXPECT_TRUE(AppGlobal::isInPvp);
  EXPECT_EQ(Rooms()->RoomProperty->RoomName, "Locked");
  // The host counts as a client too, so one guest makes two, and confirming a second time adds
  // nobody.
  EXPECT_TRUE(Play([&] { return locked->ConnectedClients().size() == 2; }));
  // A Chinese player's, who hasn't named it.
  EXPECT_EQ(NameOf({.RoomName = "Falk的房间", .CreatorName = "Falk"}), GetUIText("PvpDefltRoomName", {"Falk"}));
}

TEST_F(RoomsTest, ALongListNeedsFewRows) {
  auto screen = GameUI::Show<LobbyScreen>();
  World::AdvanceFor(0.2f);
  // Once the connection is stopped, no list from the relay can replace the forty rooms given by
  // hand below.
  GameNetPortal::Instance()->StopConnection(true);  // the real lobby is empty
  auto panel = screen->control->allModeLobby->GetBelow<AllRoomLobbyPanel>();
  BaseLobbyPanel::Rooms rooms;
  for (int32 i = 0; i < 40; i++) rooms.push_back(MakeShared<CustomRoomProperty>(Room("R" + std::to_string(i))));
  panel->InitRoomList(rooms);
  const size_t rows = panel->roomItemLinkedList.size();
  // Forty rooms share a handful of rows, which are filled anew while the list scrolls.
  EXPECT_LT(rows, 9u);
  // endIndex is the index of the last room that has a row: with 8 rows it would be 7.
  EXPECT_EQ(panel->endIndex, static_cast<int32>(rows) - 1);

  auto view = panel->scrollViewWindow->Get<ScrollView>();
  const std::string first = Shown(*panel);
  // A frame passes after each step, so the rows can be refilled before the next one.
  auto scroll = [&](float by) {
    view->MoveRelative({0, by});
    World::Advance(0.02f);
  };
  // 60 steps of 90 make 5400, enough to reach the last room, which has index 39.
  for (int32 i = 0; i < 60; i++) scroll(90);
  EXPECT_EQ(panel->endIndex, 39);
  EXPECT_EQ(panel->roomItemLinkedList.back()->roomProperty->RoomName, "R39");
  // An update has to keep the place in the list; jumping back to the top would put another room
  // into the last row.
  panel->UpdateRoomList(rooms);  // news of some room
  EXPECT_EQ(panel->roomItemLinkedList.back()->roomProperty->RoomName, "R39");
  // 30 steps of 180 lead the same 5400 back, but twice as fast, so the rows have to keep up with
  // longer steps too. Their number must not have grown on the way.
  for (int32 i = 0; i < 30; i++) scroll(-180);
  EXPECT_EQ(Shown(*panel), first);
  EXPECT_EQ(panel->roomItemLinkedList.size(), rows);

  panel->InitRoomList({});
  EXPECT_EQ(Shown(*panel), "");
  // -1 stands for no room shown. Rows may still exist, but none of them is active.
  EXPECT_EQ(panel->endIndex, -1);
}

TEST_F(RoomsTest, ARoomNeedsAFreeAndDecentName) {
  auto leftOver = Host(Room("Harbour"));
  Host(Room("Harbour"));  // his line was lost: he is back before anybody knows
  // Both hosts carry Falk's id and the same room name. The second counts as his return, so the
  // first has to lose the room.
  EXPECT_TRUE(Play([&] { return !leftOver->IsHost(); }));
  // Takes the name that the player's own room gets by default, so that an empty name is refused
  // further down.
  Host(Room(GetUIText("PvpDefltRoomName", {Store()->RoleBaseInfo->name()})));
  Rooms()->SetPlayerMode(PVP);
  auto screen = GameUI::Show<CreateRoomInfoScreen>();
  World::AdvanceFor(1);
  auto& c = *screen->control;
  auto limits = c.tableLimit->object->GetAllBelow<CreateRoomRuleItem>();
  // limits[1] is used below, so the test can't go on with fewer.
  ASSERT_EQ(limits.size(), 2u);

  c.roomName->SetValue("Har:bour");
  EXPECT_FALSE(screen->createRoomInfo->CheckCreateLegitimacy());
  c.roomName->SetValue("Harbour");
  // The values are a lower and an upper bound: 10 to 5 is refused, while 1 to 50 passes.
  limits[1]->Set(10, 5);
  EXPECT_FALSE(screen->createRoomInfo->CheckCreateLegitimacy());
  limits[1]->Set(1, 50);
  // This check does not know which names are taken: Harbour passes here and is refused when the
  // room is started.
  EXPECT_TRUE(screen->createRoomInfo->CheckCreateLegitimacy());

  for (const char* taken : {"Harbour", ""}) {  // without a name it has that of its host
    c.roomName->SetValue(taken);
    ASSERT_TRUE(Click(c.StartGameBtn));
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<PopDialogScreen>()); }));
    EXPECT_FALSE(AppGlobal::isInPvp);
    // The dialog has to go before the next round, or the wait there would be satisfied by the old
    // one.
    GameUIRoots::CloseCurrentDialog();
    World::AdvanceFor(0.5f);
  }

  c.roomName->SetValue("Quay");
  c.password->SetValue("sesame");
  ASSERT_TRUE(Click(c.StartGameBtn));
  ASSERT_TRUE(Play([] { return AppGlobal::isInPvp; }));
  auto room = Rooms()->RoomProperty;
  EXPECT_EQ(room->RoomName + room->RoomPasswordLock, "Quaysesame");
  // The upper bound set above has travelled into the room.
  EXPECT_EQ(room->MatchingMaxLevel, 50);
  EXPECT_FALSE(GameUIRoots::Get<CreateRoomInfoScreen>());
}

TEST_F(RoomsTest, WhoHasLostHisLineHasHisSeatAgain) {
  auto host = Host(Room("Harbour"));
  // Connects under the player's own id, so the token alone tells him from somebody who pretends.
  // It does not wait, because the callers expect different ends.
  auto join = [&](const std::string& token) {
    auto line = Line(GameNetPortal::OwnId(), token);
    line->StartClient("Harbour");
    return line;
  };
  auto lost = join(ProxyUser::Instance()->Token);
  ASSERT_TRUE(Play([&] { return lost->IsClient(); }));
  auto stranger = join("a guess");
  // The right id with a wrong token is turned away.
  EXPECT_TRUE(Play([&] { return !stranger->IsRunning(); }));
  auto voice = Line(GameNetPortal::OwnId(), ProxyUser::Instance()->Token);
  // With another version the same player's second line is not taken for his return, so the line to
  // the room must still stand afterwards.
  voice->version += " voice";
  voice->StartHost("voice_Harbour", 2, {});
  EXPECT_TRUE(Play([&] { return voice->IsHost(); }));
  EXPECT_TRUE(lost->IsClient());
  auto back = join(ProxyUser::Instance()->Token);
  // The returning line takes over the seat. The count stays at two, the host and the guest, and
  // the old line is dropped.
  EXPECT_TRUE(Play([&] { return back->IsClient() && host->ConnectedClients().size() == 2; }));
  EXPECT_FALSE(lost->IsClient());
}

TEST_F(RoomsTest, HowHardATrialIsIsDraggedOrClicked) {
  // The season's data has to be in the store before the window for trials is opened.
  ASSERT_TRUE(Play([] { return static_cast<bool>(Store()->ttobLastSeasonInfoRes); }));
  Rooms()->SetPlayerMode(BossRush);
  auto screen = GameUI::Show<CreateRoomInfoScreen>();
  World::AdvanceFor(2);
  const auto& c = *screen->control;
  // A reference into the store, so each check below reads the value of that moment.
  const int32& chosen = Store()->TTOBDiff;
  EXPECT_EQ(chosen, 1);
  const Vector2 middle(EventCamera::Main()->WorldToScreenPoint(c.diffSVDrag->object->Position()));
  // One row is taken to be 9 percent of the display's height.
  const float row = Display::height * 0.09f;
  Input::SetMousePosition(middle);
  Input::SetKey(Keys::MouseLeft, true);
  World::Advance(0.02f);
  // The pointer travels in three frames with the button held down: to 0.3, 0.6 and then a whole
  // row from the middle.
  for (float way : {0.3f, 0.6f, 1.0f}) {
    Input::SetMousePosition(middle + Vector2{0, way * row});
    World::Advance(0.02f);
  }
  Input::SetKey(Keys::MouseLeft, false);
  World::AdvanceFor(1);
  EXPECT_EQ(chosen, 2);
  // Dragging by one row brought the next entry into the middle. Clicking at the same offset
  // chooses the entry that lies there, which is the previous one, so this leads back to 1.
  Hands::Click(middle + Vector2{0, row});
  World::AdvanceFor(1);
  EXPECT_EQ(chosen, 1);
  Hands::Click(middle - Vector2{0, row});
  World::AdvanceFor(1);
  EXPECT_EQ(chosen, 2);
}

TEST_F(RoomsTest, PanelsOfTheHallGoBackOneByOne) {
  Store()->SetTheTrialOfBraveOrderID(0);
  auto hall = GameUI::Show<RoomScreen>();
  auto& c = *hall->control;
  // The hall begins at the choice of mode, which is therefore the last panel on the way back.
  EXPECT_EQ(hall->curRoomPanel, c.selectModePanel);
  hall->SetRoomPanel(c.mainPanel);
  c.mainPanel->ClickCreateRoom();
  EXPECT_TRUE(c.createRoomPanel->object->ActiveSelf());
  EXPECT_FALSE(c.mainPanel->object->ActiveSelf());
  c.createRoomPanel->OnClickClose(nullptr);
  EXPECT_EQ(hall->curRoomPanel, c.mainPanel);
  // One message goes back one panel: from the main panel to the choice of mode. From there nothing
  // is left to return to, so the second message closes the hall.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_ReturnLastPanel, 0);
  EXPECT_EQ(hall->curRoomPanel, c.selectModePanel);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_ReturnLastPanel, 0);
  EXPECT_TRUE(hall->IsClosed());
}

TEST_F(RoomsTest, TheHallListsFourRoomsAPage) {
  auto hall = GameUI::Show<RoomScreen>();
  auto panel = hall->control->lobbyPanel;
  hall->SetRoomPanel(panel);
  Map<std::string, RelayRoom> rooms;
  auto list = [&](const CustomRoomProperty& room) {
    // The properties are packed into a dictionary, the form in which Host passes them to the relay
    // as well.
    rooms[room.RoomName] = {.name = room.RoomName, .properties = room.ToDictionary()};
  };
  for (const char* name : {"Ash", "Birch", "Cedar", "Elm"}) list(Room(name));
  list(Room("Fir", TeamBattle));
  auto strong = Room("Dogwood");
  // Sets a demand above the hero's level, so that the room is listed but does not let him in.
  strong.MatchingMinLevel = 50;
  list(strong);
  panel->UpdateRoomDicRuntime(rooms);
  auto shown = [&] {
    std::string names;
    for (auto& row : panel->roomGrid->object->GetAllBelow<RoomInfoItem>()) names += row->roomName->Text() + " ";
    return names + panel->lbPageNum->Text();
  };
  // Dogwood went in last and stands fourth, so the order is by name. Six rooms at four a page make
  // two pages.
  EXPECT_EQ(shown(), "Ash Birch Cedar Dogwood 1/2");
  auto rows = panel->roomGrid->object->GetAllBelow<RoomInfoItem>();
  ExUIEvent::ExecuteClickEvents(rows[3]->btnJoinRoom);
  EXPECT_FALSE(AppGlobal::isInPvp);  // for the strong

  UINetWaitting::RemoveAll();  // a request that nobody answers here
  ASSERT_TRUE(Play([] { return static_cast<bool>(Scenes::FindComponent<SystemHelperDialog>()); }));
  Hands::Click(Scenes::FindComponent<SystemHelperDialog>()->btnClose);  // the rules, on the first visit
  Hands::Click(panel->rightArrow);
  EXPECT_EQ(shown(), "Elm Fir 2/2");
  // The last page has nothing to its right, so the arrow goes.
  EXPECT_FALSE(panel->rightArrow->ActiveSelf());
  Hands::Click(panel->btnFilter);
  // Of the six rooms just Fir is a TeamBattle, so the filter leaves one row, and the list goes
  // back from page 2 to page 1.
  Hands::Click(panel->tgFilter[0]->object);
  EXPECT_EQ(shown(), "Fir 1/1");
}

TEST_F(RoomsTest, MembersTalkInTheRoom) {
  Rooms()->PvpStartHostConnect({.MaxRoomNum = 2});
  // Talking needs the player's own member in the room, which comes a while after the host has
  // started.
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameNetPortal::Instance()->LocalUser()); }));
  auto panel = GameUI::Show<SocialScreen>()->control->roomPanel;
  panel->object->SetActive(true);
  // Sends the text and gives true once a line reads exactly the same. False after half a second
  // means that it was not let through.
  auto says = [&](const char* text) {
    panel->inputField->SetValue(text);
    ExUIEvent::ExecuteClickEvents(panel->btnSend);
    return Play(
        [&] {
          auto lines = panel->object->GetAllBelow<ConverseItem>();
          return std::ranges::any_of(lines, [&](auto& line) { return line->ChatContext->Text() == text; });
        },
        0.5);
  };
  EXPECT_TRUE(says("Hello"));
  EXPECT_FALSE(says("I am the gamemaster"));
}

TEST_F(RoomsTest, ADuelsModeDecidesWhatItsMembersShow) {
  Rooms()->PvpStartHostConnect({.RoomName = "Ring", .MaxRoomNum = 2});
  // The screen and its control may come later than the room, so both are checked in each round
  // before the title is read.
  auto shows = [](const std::string& what) {
    return Play([&] {
      auto screen = GameUIRoots::Get<PvpRoomScreen>();
      return screen && screen->control && screen->control->teamBattleRoomItems[0]->lbFightForceTitle->Text() == what;
    });
  };
  EXPECT_TRUE(shows("Unranked"));
  // Leaving PvpMode out gave the title for unranked duels; 1 has to change it in the window that
  // is already open.
  Rooms()->PvpChangeHostConnect({.RoomName = "Ring", .MaxRoomNum = 2, .PvpMode = 1});
  EXPECT_TRUE(shows(GetUIText("UIPvpRoomScreen_ForceTitle")));

  Hands::Click(GameUIRoots::Get<PvpRoomScreen>()->control->btnSetting);
  ASSERT_TRUE(Play([] {
    auto settings = GameUIRoots::Get<CreateRoomInfoScreen>();
    // The click is part of the condition, so it is tried again in each round until it succeeds.
    return settings && settings->control && Click(settings->control->StartGameBtn);  // as soon as it can be
  }));
  ASSERT_TRUE(Play([] { return !GameUIRoots::Get<CreateRoomInfoScreen>(); }));
  // Confirming the settings without a change must not set the mode back to its default.
  EXPECT_EQ(Rooms()->RoomProperty->PvpMode, 1);
}

TEST_F(RoomsTest, WhoLeavesAnothersRoomIsBackAtTheSettingsOfHisOwn) {
  using namespace Proto::CS;
  auto chosen = MakeShared<TeamBattleInstanceInfo>();
  chosen->set_instance_type(PlotInstance2Type);
  // This is the choice that has to be there again at the end.
  Store()->SelectTeamBattleInstInfo = chosen;
  Rooms()->SetPlayerMode(MultiplayerType::TeamBattle);
  Rooms()->Open<CreateRoomInfoScreen>();
  Rooms()->PvpStartHostConnect({.RoomName = "Ring", .MaxRoomNum = 2});  // or he goes into another's
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<PvpRoomScreen>()); }));
  GameUIRoots::Close<CreateRoomInfoScreen>();
  Store()->ChangeTeamBattleInstanceInfo(MoreInstance3Type, 30, 0);  // what another nest's room does
  // Leaving has to bring back both the mode and the nest. The mode is checked at once, while the
  // nest may take some frames.
  Rooms()->ActiveDisconnectExitRoom();
  EXPECT_EQ(Rooms()->SelectMode, MultiplayerType::TeamBattle);
  EXPECT_TRUE(Play([] { return Store()->SelectMultiplayerNest->mode() == PlotInstance2Type; }));
}

TEST_F(RoomsTest, ALikenessCanGiveWayToAnotherOpponent) {
  Rooms()->PvpStartHostConnect({.RoomName = "Ring", .MaxRoomNum = 2});
  auto room = [] { return GameUIRoots::Get<PvpRoomScreen>(); };
  ASSERT_TRUE(Play([&] { return room() && room()->control; }));
  auto& c = *room()->control;
  // Seat 0 is the host's, seat 1 the one to be filled.
  auto guest = c.teamBattleRoomItems[1];
  ASSERT_TRUE(Click(guest->btnInvite));
  World::AdvanceFor(1);
  auto falk = MakeShared<TrapFriendApplyAgree>();  // who becomes a friend meanwhile can be asked at once
  falk->FriendInfo.UserId = 7;
  Store()->FriendInfo()->HandleFriendApplyPassedRes(falk);
  // The store changes first; this message then tells the open invitation panel to list its friends
  // again.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Friend_List_Add, 0);
  EXPECT_EQ(c.goInvitePanel->gridFriend->GetChildList().size(), 1u);
  ASSERT_TRUE(Click(c.toggleLately));
  // After the switch above the seat fills without anybody having been asked.
  ASSERT_TRUE(Play([&] { return guest->playerInfo->ActiveSelf(); }));
  ASSERT_TRUE(Click(c.clickBox));
  World::AdvanceFor(1);
  // The click beside the panel has put it away, so the toggle can't be reached. A click on the
  // taken seat has to bring it back.
  EXPECT_NE(Hands::Obstacle(c.toggleLately), "");
  ASSERT_TRUE(Click(guest->goShowPlayerInfo));
  World::AdvanceFor(1);
  EXPECT_EQ(Hands::Obstacle(c.toggleLately), "");
}

TEST_F(RoomsTest, AChatLineLeadsIntoTheRoom) {
  auto host = Host(
      {.RoomName = "Nest", .MatchingFightForce = 5, .MaxRoomNum = 5, .BattleMode = static_cast<int32>(TeamBattle)});
  // The message begins with the room's name, and semicolons part its fields.
  std::string text = "Nest;;2;5;5";
  auto top = SceneObject::Create("Line", GameUIRoots::Instance->object);
  auto line = top->Add<ConverseItem>();
  line->ChatContext = SceneObject::Create("Text", top)->Add<Label>();
  line->HeadIcon = SceneObject::Create("Head", top)->Add<Sprite>();
  // The text is captured by reference, so the message for Floor further down goes through the same
  // lambda. The time is reckoned back from now, so the age of the line is exact on any day.
  auto click = [&](uint64 sender, int32 secondsAgo) {
    line->Init(sender, "Falk", text, "1", 1, false,
               TimeUtil::GetDate().AddSeconds(-secondsAgo).Format("yyyy-MM-dd HH:mm:ss"), 1);
    EXPECT_TRUE(EventCamera::Click(line->ChatContext->object));
  };
  FileServer silent;
  ProxyUser::Instance()->Relay.server = silent.url.substr(7);
  click(falk->Id(), 10);
  EXPECT_TRUE(GameNetPortal::Instance()->NetManager()->IsRunning());
  World::AdvanceFor(11);
  EXPECT_FALSE(GameNetPortal::Instance()->NetManager()->IsRunning());  // the player has gone on
  ProxyUser::Instance()->Relay.server = Relay();
  click(falk->Id(), 1000);  // too old
  // The host alone makes one, so a count of two would mean that the player got in.
  EXPECT_FALSE(Play([&] { return host->ConnectedClients().size() == 2; }, 0.3));
  click(falk->Id() + 1, 10);  // of somebody else
  EXPECT_FALSE(Play([&] { return host->ConnectedClients().size() == 2; }, 0.5));
  click(falk->Id(), 10);
  EXPECT_TRUE(Play([&] { return host->ConnectedClients().size() == 2; }));

  // Leaves the first room, so that the next click starts without a connection.
  GameNetPortal::Instance()->StopConnection(false);
  OpenModes();
  host = Host(Room("Floor", InstanceRank, 1));
  text = "Floor;;8";
  click(falk->Id(), 10);  // he is asked whether he comes to help, and keeps nobody else out meanwhile
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<PopDialogScreen>()); }));
  // While the question is open his seat must stay free; it is taken after he has agreed with
  // Return.
  EXPECT_FALSE(Play([&] { return host->ConnectedClients().size() == 2; }, 0.5));
  Hands::Press(Keys::Return);
  EXPECT_TRUE(Play([&] { return host->ConnectedClients().size() == 2; }));
}

TEST_F(RoomsTest, EnterSendsWhatOneWritesThoughAnInvitationComes) {
  SocialScreen::OpenSocialScreenByType(0);
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SocialScreen>()); }));
  World::Advance(0.02f);
  auto field = GameUIRoots::Get<SocialScreen>()->mPanelRoot->FindBelow("world")->FindBelow("inputField");
  ASSERT_TRUE(Click(field));
  Hands::Type("hello");
  BeInvited();
  // The notice has to be up before Return is pressed, or the key could not go astray.
  World::AdvanceFor(1);
  Hands::Press(Keys::Return);
  // An emptied field shows that Return sent the message, and the flag below that it did not answer
  // the invitation.
  EXPECT_TRUE(Play([&] { return field->Get<InputField>()->Value().empty(); }));
  EXPECT_TRUE(NoticeMessageScreen::IsShow);  // it still waits for an answer
  GameUIRoots::Close<SocialScreen>();

  OpenModes();
  auto lobby = GameUI::Show<LobbyScreen>();  // no button belongs to the field there
  ASSERT_TRUE(Click(lobby->control->btnPageList[1]));
  auto duels = lobby->control->pvpLobby->GetBelow<SearchLobbyPanel>();
  ASSERT_TRUE(Click(duels->btnSearch));
  Hands::Type("Har");
  EXPECT_EQ(duels->iptSearchRoom->Value(), "Har");
  Hands::Press(Keys::Return);
  // Return belongs to the search field here too and must not pass on to the invitation.
  EXPECT_TRUE(NoticeMessageScreen::IsShow);
}

TEST_F(RoomsTest, WhoDeclinesToHelpGoesOnWithWhatHeDoes) {
  OpenModes();
  auto floor = Room("Floor", InstanceRank, 1);
  floor.MaxRoomNum = 2;
  Host(floor);
  auto chat = GameUI::Show<SocialScreen>();
  auto line = SceneObject::Create("line", chat->mPanelRoot)->Add<ConverseItem>();
  line->ChatContext = line->object->Add<Label>();
  // The temporary object is gone after this statement, so what it sets up on the line has to work
  // without it when the click comes.
  InviteConverseInfo(line, TimeUtil::GetDate().Format(TimeUtil::TimeFormat)).SetConverseContext("Floor;;8");
  ExUIEvent::ExecuteClickEvents(line->object);
  ASSERT_TRUE(Play([] { return GameUIRoots::GetPopDiagQueueCount() == 1; }));
  EXPECT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnNeither));
  // Declining must not close the chat in which he found the line.
  EXPECT_FALSE(chat->IsClosed());
  GameUIRoots::Close<SocialScreen>();

  auto hall = GameUI::Show<RoomScreen>();
  auto list = hall->control->lobbyPanel;
  hall->SetRoomPanel(list);
  // Rows prove that the list's connection works before the invitation interrupts it.
  ASSERT_TRUE(Play([&] { return !list->roomGrid->object->GetAllBelow<RoomInfoItem>().empty(); }));
  GameNetPortal::Instance()->JoinRoom(MakeShared<CustomRoomProperty>(floor));  // an invitation that is accepted
  ASSERT_TRUE(Play([] { return GameUIRoots::GetPopDiagQueueCount() == 1; }));
  EXPECT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnNeither));
  // Joining gave up the list's connection, so after the refusal it has to be running again within
  // six seconds.
  EXPECT_TRUE(Play([] { return GameNetPortal::Instance()->NetManager()->IsRunning(); }, 6)) << "the list stands still";
}

TEST_F(RoomsTest, WhoAcceptsAnInvitationSearchesForNoOtherOpponent) {
  auto duels = GameUI::Show<PvpMainScreen>();
  BeInvited();
  ASSERT_TRUE(Click(duels->mPanelRoot->FindBelow("BtnMatching")));  // last: the search may begin at once
  ASSERT_TRUE(Click(GameUIRoots::Get<NoticeMessageScreen>()->mPanelRoot->FindBelow("btnAccept")));
  // The room he accepted is gone, so getting into a duel within these four seconds could only come
  // from a search that went on.
  EXPECT_FALSE(Play([] { return AppGlobal::isInPvp; }, 4));
}

TEST_F(RoomsTest, EscGivesUpTheSearchForAnOpponent) {
  Host(Room(GetUIText("PvpDefltRoomName", {Store()->RoleBaseInfo->name()}), TeamBattle));  // called like his own
  auto duels = GameUI::Show<PvpMainScreen>();
  auto widget = [&](const char* name) { return duels->mPanelRoot->FindBelow(name); };
  auto room = [] { return static_cast<bool>(GameUIRoots::Get<PvpRoomScreen>()); };
  // The first Escape goes to the rewards that lie over the window, not to the window itself.
  Hands::Press(Keys::Escape);  // the rewards
  ASSERT_TRUE(Click(widget("BtnMatching")));
  ASSERT_TRUE(Play(room, 10));
  World::AdvanceFor(0.2f);
  // While the search can't be given up Escape must leave the room alone; CanSearchBtn then allows
  // it again.
  duels->UnCanSearchBtn();  // somebody is coming
  Hands::Press(Keys::Escape);
  EXPECT_TRUE(room());
  duels->CanSearchBtn();
  EXPECT_EQ(Hands::Obstacle(widget("BtnQuitMatching")), "");
  Hands::Press(Keys::Escape);
  EXPECT_FALSE(room());
  EXPECT_FALSE(widget("MatchingTips")->ActiveSelf());
}

TEST_F(RoomsTest, WhoIsInvitedAsTheLineBreaksIsAskedOnceItIsBack) {
  using namespace Proto::CS;
  // Harbour is the room he is in now, which tells the two invitations below apart.
  Rooms()->InitCurRoomProperty(MakeShared<CustomRoomProperty>(Room("Harbour")));
  auto logic = CClientSendMessage::GameLogicProcessLayer();
  logic->Close();
  // Both are sent while the line is closed, so they can reach nobody yet.
  for (const char* room : {"Closed by now", "Harbour"})
    CClientSendMessage::SendRoomSingleInviteReq(falk->Id(), room, "", static_cast<int32>(PVP), 2);
  logic->ConnectToServer("127.0.0.1", Logic());
  ASSERT_TRUE(Play([&] { return logic->IsConnected(); }));
  // A new line is not enough: the player has to introduce himself and log in with his role before
  // the waiting requests are dealt with.
  logic->SendNetMessage(CT_System, CC_SyncPvReq, Who());
  logic->SendNetMessage(CT_Account, CC_RoleLoginReq, Chosen());
  CClientSendMessage::EndLostWaits(logic);
  auto invitation = falk->client.Wait(CT_Room, CC_RoomSingleInviteRes).GetMsgData<RoomSingleInviteRes>();
  ASSERT_TRUE(invitation);
  // Had the invitation to the other room been sent as well, it would have come first, as it was
  // asked for first.
  EXPECT_EQ(invitation->room_name(), "Harbour");
}

TEST_F(RoomsTest, InvitationsWaitInTheCity) {
  auto top = SceneObject::Create("Invitations", GameUIRoots::Instance->object);
  auto widgets = top->Add<InviteMessagePopupControl>();
  auto part = [&](const char* name) { return SceneObject::Create(name, top); };
  widgets->btnPrompt1 = part("1"), widgets->btnPrompt2 = part("2"), widgets->btnPrompt3 = part("3");
  widgets->goDialog = part("dialog"), widgets->btnSure = part("yes"), widgets->btnRefuse = part("no");
  widgets->lbDialogText = part("text")->Add<Label>();
  // Added last, when the control on the same object has its widgets.
  top->Add<InviteMessageUI>();
  World::Advance(0.02f);
  EXPECT_FALSE(widgets->btnPrompt1->ActiveSelf());

  auto store = Store();
  // The lambda keeps its own counter, hence mutable: the first invitation is for room 1, the next
  // for room 2, so no two are for the same room.
  auto invite = [store, room = 1u](const char* name) mutable {
    auto trap = MakeShared<Proto::CS::COGInviteTrap>();
    trap->set_room_id(room++);
    trap->set_invite_name(name);
    store->HandleCOGBeInviteed(trap);
  };
  for (const char* name : {"Ada", "Ben", "Cleo", "Dora", "Egon"}) invite(name);
  World::Advance(0.02f);
  // Five came and four are kept: Ben, Cleo, Dora and Egon. There are just three prompts, so Egon
  // has none yet.
  EXPECT_EQ(store->InviteMessages.size(), 4u);  // the first has gone
  EXPECT_TRUE(widgets->btnPrompt3->ActiveSelf());
  // The second prompt belongs to the second in the list, Cleo.
  ExUIEvent::ExecuteClickEvents(widgets->btnPrompt2);
  EXPECT_NE(widgets->lbDialogText->Text().find("Cleo"), std::string::npos);
  invite("Falk");  // and Ben has gone: the others move up
  // With Falk the list reads Cleo, Dora, Egon, Falk, so Cleo has moved from the second place to
  // the first. The refusal must still mean her and not whoever is second now, which leaves three
  // with Dora in front.
  ExUIEvent::ExecuteClickEvents(widgets->btnRefuse);
  EXPECT_FALSE(widgets->goDialog->ActiveSelf());
  ASSERT_EQ(store->InviteMessages.size(), 3u);
  EXPECT_EQ(store->InviteMessages[0].inviterName, "Dora");
  // Invitations run out by themselves; after 130 seconds none may be left.
  World::AdvanceFor(130);
  EXPECT_TRUE(store->InviteMessages.empty());
}

}  // namespace
