/*
 * Plays rooms from both ends: the game under test acts through MultiplayManager, while a second
 * RelayManager with another role's name and token acts for the other player. Both use the relay of
 * the local test server, so a step is sent first and then awaited with Play until its effect
 * shows. Room messages add a word to the shared string heard, and the tests read its start or end
 * to learn how far things have come. Address, version, token and member template have to be set
 * before the second game joins, which is why SetUp prepares them. Voice takes the place of a
 * member in the separate voice room.
 */
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/RelayVoiceNetwork.h"
#include "audio/SoundManager.h"
#include "audio/VoiceSpeakers.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_room.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/audio/Voice.h"
#include "engine/platform/Microphone.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/ranked/InstanceRankRoomScreen.h"
#include "features/rooms/ranked/InstanceRankRoomScreenControl.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "tests/features/Growth.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// What a member of a voice room says.
struct Voice final : RelayBehaviour {
  RelayValue<std::string> nickName{this};
  // Starts muted, and the owner is the one who may write it. The talk test depends on both: the
  // speaker is muted at first, and his own game lifts that.
  RelayValue<bool> isMuted{this, true, RelayRight::Owner};
  SpeechReader speech;
  void Calls(RelayCalls& calls) override { calls.Add<&Voice::SayServerRpc, &Voice::HearClientRpc>(); }
  // Sends the piece to the host and does nothing else with it. That is enough for a guest, which
  // is the part the second game plays in the voice room.
  void SayServerRpc(const std::string& piece) { SentToHost<&Voice::SayServerRpc>(piece); }
  void HearClientRpc(const std::string& piece) { speech.Read(piece); }
};

// A tenth of a second of somebody's "aah".
std::vector<float> Aah() {
  std::vector<float> samples(Speech::kRate / 10);
  // A step of 0.1 radian per sample makes one wave about 63 samples long, and its peak of 0.3
  // stays within the range from -1 to 1.
  for (size_t i = 0; i < samples.size(); i++) samples[i] = 0.3f * std::sin(static_cast<float>(i) * 0.1f);
  return samples;
}

class SessionTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    falk = std::make_unique<Player>(server, "ben", "Falk");
    // The string is static and outlives a test, so words from the last one have to go before this
    // test counts its own.
    heard.clear();
    GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
    other = SceneObject::Create("Falk's game")->Add<RelayManager>();
    // Both games get the same address. The port is asked of the running server, so no fixed number
    // has to be free.
    ProxyUser::Instance()->Relay.server = other->address = "127.0.0.1:" + std::to_string(server.GetPorts().relay);
    other->version = GameNetPortal::Version();
    other->nickname = falk->id;
    other->token = server.TokenOf("ben");
    // This name has to match the one given to AddTemplate below, as it picks what is built for a
    // member who joins.
    other->memberTemplate = "NetworkUser";
    other->AddTemplate("NetworkUser", [](Handle<SceneObject> object) {
      object->Add<NetworkUserData>();
      object->Add<NetworkUserServer>();
    });
    // Each word begins with a space, so the words stay apart in one string: a guest who joins and
    // gets ready leaves " comes ready" at its end. The word is captured by value because the pair
    // is gone after its turn of the loop.
    for (auto [event, name] : {std::pair(UIMsg::Room_ChangePanel, " seat"),
                               {UIMsg::Room_AddRoomer, " comes"},
                               {UIMsg::Room_IsReady, " ready"},
                               {UIMsg::Room_RemoveRoomer, " leaves"},
                               {UIMsg::Room_ReturnLastPanel, " lost"}})
      MessageDispatcher<UIMsg>::AddListener(event, [name](auto&) { heard += name; });
  }
  // Finds the guest's own member as his game sees it, by comparing ids with LocalClientId. It
  // gives null until that member exists, so a test has to wait for it before using the result.
  Handle<NetworkUserData> Falk() const {
    for (auto& member : other->ConnectedClients())
      if (member.id == other->LocalClientId()) return member.player->Get<NetworkUserData>();
    return nullptr;
  }
  static Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
  static Handle<GameNetPortal> Portal() { return GameNetPortal::Instance(); }

  std::unique_ptr<Player> falk;
  Handle<RelayManager> other;       // his game
  static inline std::string heard;  // members go after the test, and are heard of
};

TEST_F(SessionTest, AHostSeesHisGuestComeAndGo) {
  Rooms()->PvpStartHostConnect({.RoomPasswordLock = "sesame", .MaxRoomNum = 2, .PvpMode = 1});
  ASSERT_TRUE(Play([&] { return heard.starts_with(" seat"); }));
  EXPECT_TRUE(AppGlobal::isServer() && AppGlobal::isInPvp);

  // Stays null until the lobby reports a room, which is what the wait below looks for. The room
  // was opened without a name, so the later steps take its name from here.
  Shared<CustomRoomProperty> listed;
  other->StartLobby([&](const Map<std::string, RelayRoom>& rooms) {
    if (!rooms.empty()) listed = CustomRoomProperty::Of(rooms.begin()->value);
  });
  ASSERT_TRUE(Play([&] { return static_cast<bool>(listed); }));
  EXPECT_EQ(listed->RoomPasswordLock, RelayRoom::kLocked);
  for (auto& [password, fits] :
       {std::pair("please", PasswordFit::No), {"*", PasswordFit::No}, {"sesame", PasswordFit::Yes}}) {
    // Declared inside the loop so that each try waits for its own reply. An answer left over from
    // the last password would end the wait at once.
    std::optional<PasswordFit> answer;
    other->TryPassword(listed->RoomName, password, [&](PasswordFit said) { answer = said; });
    ASSERT_TRUE(Play([&] { return answer.has_value(); }));
    EXPECT_EQ(*answer, fits) << password;
  }
  // The lobby shows a mark where the password was. The real one is put back so that the comparison
  // with the host's own properties can cover every key, the password included.
  listed->RoomPasswordLock = "sesame";
  for (auto& [key, value] : Rooms()->RoomProperty->ToDictionary())
    EXPECT_TRUE(listed->ToDictionary().Or(key) == value) << key;
  EXPECT_EQ(listed->CreatorId, std::to_string(Store()->roleId));
  EXPECT_EQ(listed->AllRoomerNum(), 1);

  other->StartClient(listed->RoomName, "sesame");
  // The two games learn of the joining at different moments: the host by his message, the guest by
  // his member. Both must be there, since the next lines use Falk() directly.
  ASSERT_TRUE(Play([&] { return heard.ends_with(" comes") && Falk(); }));
  EXPECT_TRUE(Store()->OtherRoleInfoResDic.contains(falk->Id()));
  EXPECT_FALSE(Rooms()->IsAllPlayerReadly());
  // Readiness goes out before the chat line, and the arrival of that line is what the test waits
  // for. By then the host is expected to have heard " ready" as well.
  Falk()->IsReady.Set(true);
  Falk()->Get<NetworkUserServer>()->SendChatMessageServerRpc("Hello");
  Falk()->Get<NetworkUserServer>()->StartPVPGameServerRpc();  // not his to say
  auto& chat = Portal()->LocalUser()->ChatMessage;
  ASSERT_TRUE(Play([&] { return chat.Entries().size() == 1; }));
  EXPECT_EQ(chat.Entries()[0].name, "Falk");
  EXPECT_TRUE(heard.ends_with(" ready")) << heard;
  EXPECT_TRUE(Rooms()->IsAllPlayerReadly());
  EXPECT_TRUE(Rooms()->CheckRoomIsInStatus(TeamRoomStatus::Organizing));

  OtherRoleInfoRes liar;  // who would be the host
  liar.mutable_roleinfo()->set_id(Store()->roleId);
  // The record claims the host's role id. The chat entry below must still carry the guest's real
  // id, so the sender can't be taken from what he writes about himself.
  Falk()->roleInfo.Set(liar.SerializeAsString());
  Falk()->Get<NetworkUserServer>()->SyncInstanceRankTypeServerRpc(1);  // he has nowhere to come to help
  // Sent last as a mark: once it has arrived, the false record and the refused rank type before it
  // should have been dealt with, and the type can be checked to be still 0.
  Falk()->Get<NetworkUserServer>()->SendChatMessageServerRpc("Bye");
  ASSERT_TRUE(Play([&] { return chat.Entries().size() == 2; }));
  EXPECT_EQ(chat.Entries()[1].UID, falk->Id());
  EXPECT_EQ(Rooms()->RoomProperty->InstanceRankType, 0);

  // Who waits for all goes on when the last one has come there, even by leaving out a step, and when he has gone.
  std::string reached;
  // Reports a step for a member and leaves a callback that adds the step's number to reached. The
  // string thus shows which steps went on, in which order and how often.
  auto reaches = [&](uint64 member, NetUserProgress step) {
    Portal()->m_ServerPortal->MemberReaches(member, step,
                                            [&, step] { reached += std::to_string(static_cast<int32>(step)); });
  };
  reaches(0, NetUserProgress::LoadSceneComplete);
  reaches(0, NetUserProgress::LoadModeManger);
  EXPECT_EQ(reached, "");
  // The guest skips LoadSceneComplete, yet his later step counts for it too. Steps 4 and 5 go on
  // in order and the string becomes "45", with 5 in it once although both members have reported
  // it.
  reaches(other->LocalClientId(), NetUserProgress::LoadModeManger);
  EXPECT_EQ(reached, "45");
  reaches(0, NetUserProgress::LoadingAllReady);
  EXPECT_EQ(reached, "45");
  // Step 6 is held up by the guest alone. His leaving must let it go on, which turns "45" into
  // "456"; otherwise the one who stays would wait for ever.
  other->Stop();
  ASSERT_TRUE(Play([&] { return heard.ends_with(" leaves"); }));
  EXPECT_EQ(reached, "456");
  EXPECT_TRUE(Rooms()->CheckNetUserProgress(NetUserProgress::LoadSceneComplete));

  // The checks follow without a wait, so the room, the flags and the list of players must be
  // cleared by the time this call returns.
  Rooms()->ActiveDisconnectExitRoom();
  EXPECT_FALSE(AppGlobal::connectNetSuccess || AppGlobal::isInPvp || Rooms()->RoomProperty);
  EXPECT_TRUE(Portal()->ConnectPlayerDic.empty());
}

TEST_F(SessionTest, OnlyWhoIsKnownAndHasThePasswordComesIn) {
  Rooms()->TeamBattleStartHostConnect({.RoomName = "Deck", .RoomPasswordLock = "sesame", .MaxRoomNum = 4});
  ASSERT_TRUE(Play([&] { return heard.starts_with(" seat"); }));
  const std::string self = GameNetPortal::OwnId(), token = server.TokenOf("ben");
  // Each row spoils something: no role and no token, the host's own role with the other account's
  // token, a guessed token, and a wrong password with everything else right.
  for (auto& [role, proof, password] : {std::tuple(std::string(), std::string(), "sesame"),
                                        {self, token, "sesame"},
                                        {falk->id, "guessed", "sesame"},
                                        {falk->id, token, "please"}}) {
    other->nickname = role;
    other->token = proof;
    other->StartClient("Deck", password);
    // Being turned away shows by his relay manager no longer running. He can then try again with
    // the next row.
    EXPECT_TRUE(Play([&] { return !other->IsRunning(); })) << role << password;
  }
  // None of the four attempts may have reached the host as a member, not even as one who comes and
  // leaves again.
  EXPECT_EQ(heard, " seat");
  other->nickname = falk->id;
  other->token = token;
  other->StartClient("Deck", "sesame");
  ASSERT_TRUE(Play([&] { return heard.ends_with(" comes"); }));

  // The reference follows the live value while before keeps a copy, so the wait below can tell
  // when the key has changed.
  auto& key = Portal()->LocalUser()->VoiceKey;
  const std::string before = key;
  other->Stop();
  ASSERT_TRUE(Play([&] { return key.Value() != before; })) << "he still hears the others";
  // Has to come after the change of the key, because the text is put together once and doesn't
  // follow it. With the new key in his version, the lobby lists the voice room again.
  other->version += " voice " + key.Value();
  bool isThere = false;
  other->StartLobby([&](auto& rooms) { isThere = rooms.contains("voice_Deck"); });
  EXPECT_TRUE(Play([&] { return isThere; })) << "they don't talk any more";
}

TEST_F(SessionTest, AFloorsRoomNamesItsBossAndShowsWhoHasCome) {
  Rooms()->InstanceRankStartHostConnect(
      {.RoomName = "Tower", .LevelId = 1011, .MaxRoomNum = 2, .Difficulty = 1, .Rank = 1});
  ASSERT_TRUE(Play([&] { return heard.starts_with(" seat"); }));
  GameUIRoots::Open<InstanceRankRoomScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<InstanceRankRoomScreen>()); }));
  auto widgets = GameUIRoots::Get<InstanceRankRoomScreen>()->control;
  auto tables = DataManager::Instance();
  EXPECT_EQ(Rooms()->RoomProperty->RandomSeed, tables->getInstanceRankSeed(1011, 1, 1)) << "another boss will come";

  // The second of two places, which is still empty because the guest joins further down. Its
  // button brings up the mask that lies over the room.
  ASSERT_TRUE(Click(widgets->grid->object->Child(1)->Get<RoomerInfoItem>()->btnInvite));
  EXPECT_TRUE(widgets->btnCloseInviteMask->ActiveSelf());
  other->StartClient("Tower");
  ASSERT_TRUE(Play([&] { return heard.ends_with(" comes"); }));
  Hands::Press(Keys::Escape);  // he was about to close them himself
  EXPECT_FALSE(widgets->btnCloseInviteMask->ActiveSelf()) << "the invitations lie over the guest";
  // The key press comes when the invitations have already gone, and it must not close the room's
  // screen in their stead.
  ASSERT_TRUE(GameUIRoots::Get<InstanceRankRoomScreen>());

  // The words looked for at the end are about a missing item, so the host must own none of it
  // before he presses the button.
  ASSERT_EQ(Count(1161), 0);
  // The menu slides into place. A click made too early would aim at a spot that the button is
  // still moving away from.
  ASSERT_TRUE(Play([&] { return widgets->rightMenuTweener->object->localPosition.x > 900; }));
  ASSERT_TRUE(Click(widgets->btnReadly));
  const std::string words = GetUIText("uiHostLacksSeal", {""});  // Falk's game doesn't read names
  EXPECT_TRUE(Play([&] {
    return std::ranges::any_of(GameUIRoots::Instance->object->GetAllBelow<Label>(),
                               [&](auto& label) { return label->Text() == words; });
  })) << "the guest doesn't know why he waits";
}

TEST_F(SessionTest, AnInvitedGuestIsThereUntilTheHostLeaves) {
  CustomRoomProperty room{
      .RoomName = "Deck", .MaxRoomNum = 2, .BattleMode = static_cast<int32>(MultiplayerType::TeamBattle)};
  // The second game is a bare relay manager without role data, so the test writes a record with a
  // name for each member itself.
  auto introduce = [](Handle<SceneObject> member, const char* name) {
    OtherRoleInfoRes record;
    record.mutable_roleinfo()->set_name(name);
    member->Get<NetworkUserData>()->roleInfo.Set(record.SerializeAsString());
  };
  // Has to be set before hosting starts, since it answers whoever asks to come in. The member gets
  // his record while he is admitted and is called to his seat after that. He is entry 1 because
  // the host is entry 0.
  other->onKnock = [&](uint64 client, uint64 role) {
    EXPECT_EQ(role, Store()->roleId);
    other->Admit(client, [&](auto member) { introduce(member, "Edda"); });
    other->ConnectedClients()[1].player->template Get<NetworkUserServer>()->TakeRoomSeatClientRpc();
  };
  other->StartHost("Deck", 2, room.ToDictionary());
  // The host's own member is read by index right after this, so hosting must have begun.
  ASSERT_TRUE(Play([&] { return other->IsHost(); }));
  introduce(other->ConnectedClients()[0].player, "Falk");

  RoomSingleInviteReq invitation;
  invitation.set_object_id(Store()->roleId);
  invitation.set_room_name("Deck");
  invitation.set_mode(static_cast<int32>(MultiplayerType::TeamBattle));
  // Sends the invitation through the server and clicks the named button once the notice shows it.
  // A failed ASSERT in here leaves this lambda but not the test.
  auto answer = [&](const char* button) {
    falk->client.Send(CT_Room, CC_RoomSingleInviteReq, invitation);
    // Looks the notice up anew on each turn and gives null while it is missing or not shown, so
    // the same wait serves the first and the second invitation.
    auto shown = [button] {
      auto notice = GameUIRoots::Get<NoticeMessageScreen>();
      return notice && notice->IsShow ? notice->mPanelRoot->FindBelow(button) : nullptr;
    };
    ASSERT_TRUE(Play([&] { return shown() && shown()->ActiveInHierarchy(); }));
    ASSERT_TRUE(Click(shown()));
  };
  // Refusing comes first, because accepting takes the player into the room and a second invitation
  // would meet him there.
  answer("btnRefuse");
  auto refusal = falk->client.Wait(CT_Room, CC_RoomSingleInviteRefuseRes).GetMsgData<RoomSingleInviteRefuseRes>();
  EXPECT_EQ(refusal->invited_name(), "Edda");
  answer("btnAccept");
  ASSERT_TRUE(Play([&] { return heard.ends_with(" seat"); }));
  EXPECT_TRUE(AppGlobal::isJustCliect() && AppGlobal::isInPvp);
  EXPECT_TRUE(MultiplayManager::IsTeamBattle());
  EXPECT_EQ(Portal()->ConnectPlayerDic[RelayManager::kHost]->UserName, "Falk");

  other->Stop();
  // Searches the whole string instead of its end, so words that follow " lost" do no harm.
  ASSERT_TRUE(Play([&] { return heard.find(" lost") != std::string::npos; }));
  EXPECT_FALSE(AppGlobal::connectNetSuccess || AppGlobal::isInPvp || Rooms()->RoomProperty);
}

TEST_F(SessionTest, ATeamTalksInARoomOfItsOwn) {
  auto voice = RelayVoiceNetwork::Instance();
  voice->OnSetMicrophoneEnabled(true);  // nobody would hear it
  EXPECT_FALSE(voice->IsMicrophoneOpen());
  std::string rooms;
  // Keeps the name of the first listed room, or an empty string when there is none. The waits
  // further down use the empty string to see that the voice room is gone.
  auto listen = [&](const Map<std::string, RelayRoom>& all) { rooms = all.empty() ? "" : all.begin()->key; };
  Rooms()->TeamBattleStartHostConnect({.RoomName = "Deck", .MaxRoomNum = 4});
  ASSERT_TRUE(Play([] { return static_cast<bool>(Portal()->LocalUser()); }));
  other->version += " voice " + Portal()->LocalUser()->VoiceKey.Value();  // as members know it
  other->StartLobby(listen);
  ASSERT_TRUE(Play([&] { return rooms == "voice_Deck"; }));
  // The request is repeated on each turn, because one made too early leaves the microphone closed,
  // as the first lines of this test show.
  EXPECT_TRUE(Play([&] {  // as soon as it is his room, too
    voice->OnSetMicrophoneEnabled(true);
    return voice->IsMicrophoneOpen() && voice->IsTeamSoundOpen();
  }));

  // Members of the voice room carry Voice instead of the room's user data. The template has to be
  // changed before he joins, or the wrong objects would be built.
  other->memberTemplate = "VoiceMember";
  other->AddTemplate("VoiceMember", [](Handle<SceneObject> object) { object->Add<Voice>(); });
  other->StartClient("voice_Deck");
  ASSERT_TRUE(Play([&] { return voice->GetSpeakerByName(falk->id) && other->ConnectedClients().size() == 2; }));
  auto speaker = voice->GetSpeakerByName(falk->id)->Get<SpeakerNet>();
  EXPECT_TRUE(speaker->GetMutedState());  // he has said nothing yet
  Handle<Voice> his, mine;                // in his game
  // Exactly two members are connected by now, so whoever is not the local one must be the player
  // under test.
  for (auto& member : other->ConnectedClients())
    (member.id == other->LocalClientId() ? his : mine) = member.player->Get<Voice>();
  // The music is turned down while somebody may be speaking, so its volume tells whether that has
  // been noticed.
  auto isQuiet = [] { return SoundManager::BGMVolumeSetting() < 0.5f; };
  voice->OnSetMicrophoneEnabled(false);
  EXPECT_TRUE(Play([&] { return !isQuiet(); }));  // nobody speaks
  his->isMuted.Set(false);
  EXPECT_TRUE(Play([&] { return !speaker->GetMutedState() && isQuiet(); }));
  // Lifting the mute lowers the music, but no sound has been sent in either direction yet, so
  // neither side may play anything.
  EXPECT_FALSE(mine->speech.IsHeard() || speaker->Get<VoiceSpeaker>()->IsPlaying());
  SpeechWriter writer;
  for (auto& piece : writer.Write(Aah())) his->SayServerRpc(piece);
  EXPECT_TRUE(Play([&] { return speaker->Get<VoiceSpeaker>()->IsPlaying(); }));
  Microphone::Get().willAllow = true;
  voice->OnSetMicrophoneEnabled(true);
  // The sound is supplied again on each turn, as a single tenth of a second could be over before
  // recording has begun.
  EXPECT_TRUE(Play([&] {
    voice->Get<MicrophonePermission>()->CheckPermissionAndAutoStart();
    Microphone::Get().heard = Aah();
    return mine->speech.IsHeard();
  }));
  other->StartLobby(listen);

  // Leaving the voice room empties it while the team's room stays, so joining again works. After
  // the team's room has been left there is nothing to join, and the same call gives false.
  voice->Disconnect();
  EXPECT_TRUE(Play([&] { return rooms.empty(); }));
  EXPECT_TRUE(voice->ConnectAndJoinRoom());
  EXPECT_TRUE(Play([&] { return rooms == "voice_Deck"; }));
  Rooms()->ActiveDisconnectExitRoom();
  EXPECT_TRUE(Play([&] { return rooms.empty(); }));
  EXPECT_FALSE(voice->ConnectAndJoinRoom());

  Rooms()->PvpStartHostConnect({.RoomName = "Ring", .MaxRoomNum = 2});
  ASSERT_TRUE(Play([] { return static_cast<bool>(Portal()->LocalUser()); }));
  // There is no event to wait for when nothing should happen, so three frames are played to give
  // the voice a chance to open wrongly.
  for (int i = 0; i < 3; i++) World::Advance(0.02f);
  EXPECT_FALSE(voice->IsTeamSoundOpen());  // duellists don't hear each other
}

TEST_F(SessionTest, RoomsSayWhoMayCome) {
  Store()->RoleBaseInfo->set_level(20);
  // Read after the level is set, in case it depends on it. The rows below sit right at the edge: a
  // demand of exactly this force lets him in, one more keeps him out.
  const int32 force = Store()->FightForce();
  const int32 duel = static_cast<int32>(MultiplayerType::PVP);
  const int32 team = static_cast<int32>(MultiplayerType::TeamBattle);
  const int32 ranked = static_cast<int32>(MultiplayerType::InstanceRank);
  const int32 fighting = static_cast<int32>(TeamRoomStatus::Fighting),
              ending = static_cast<int32>(TeamRoomStatus::Ending);
  // Most rows change one condition. At level 20 a minimum of 20 is met and one of 21 is not. A
  // room that is fighting stays open when ranked but not for a team. One player and one robot fill
  // a ranked room of two.
  const std::pair<CustomRoomProperty, bool> cases[] = {
      {{.MatchingMinLevel = 20, .MatchingMaxLevel = 20, .MaxRoomNum = 2, .BattleMode = ranked}, true},
      {{.MatchingMinLevel = 21, .MaxRoomNum = 2, .BattleMode = ranked}, false},
      {{.MatchingMaxLevel = 19, .MaxRoomNum = 2, .BattleMode = ranked}, false},
      {{.CurRoomNum = 1, .MaxRoomNum = 2, .BattleMode = ranked, .AiPlayerNum = 1}, false},
      {{.MaxRoomNum = 2, .BattleMode = ranked, .RoomStatus = fighting}, true},
      {{.MaxRoomNum = 2, .BattleMode = ranked, .RoomStatus = ending}, false},
      {{.MaxRoomNum = 2, .BattleMode = team, .RoomStatus = fighting}, false},
      {{.MatchingFightForce = force, .MaxRoomNum = 2, .BattleMode = team}, true},
      {{.MatchingFightForce = force + 1, .MaxRoomNum = 2, .BattleMode = team}, false},
      {{.MatchingFightForceMax = force - 1, .MaxRoomNum = 2, .BattleMode = duel}, false},
      {{.MaxRoomNum = 2, .BattleMode = 3}, false},
  };
  for (auto& [room, isOpen] : cases) EXPECT_EQ(!WhyNot(room), isOpen) << &room - &cases[0].first;
  // One player and one robot make two of two, yet a team's room still has space because the robot
  // gives up its place. Two real players in the next line leave none.
  EXPECT_TRUE(MayComeIn({.CurRoomNum = 1, .MaxRoomNum = 2, .BattleMode = team, .AiPlayerNum = 1})) << "a robot stays";
  EXPECT_FALSE(MayComeIn({.CurRoomNum = 2, .MaxRoomNum = 2, .BattleMode = team}));
}

}  // namespace
