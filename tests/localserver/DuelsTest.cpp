/*
 * Plays the local server's rules for duels, ranks, mirrors, souls and floors through socket
 * connections. Each test starts a server of its own, logs players in and compares the replies to
 * their requests. A duel begins with a start request whose uniqid the report at the end must
 * carry; the test about leaving also opens relay connections, on which host and guest share a
 * room. That test moves the server's time and its patience through the globals local::skipped and
 * local::longestSilence, and sets the latter back after every round.
 */
#include "com/com_instance.pb.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "cs/cs_role.pb.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "localserver/LocalServer.h"
#include "localserver/Relay.h"
#include "net/relay/RelayWire.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// A victory brings points and drops once, however often and by whomever it is reported.
TEST(LocalServerDuels, BothReportADuelOnce) {
  LocalServer server;
  Player host(server, "anna", "Edda"), guest(server, "berta", "Falk");
  PVPFinishReq result;
  result.set_uniqid(host.Ask<PVPStartRes>(CT_PVP, CC_PvpStartReq, PVPStartReq())->uniqid());
  result.mutable_battle_res()->mutable_role1_info()->set_uid(host.Id());
  result.mutable_battle_res()->mutable_role2_info()->set_uid(guest.Id());
  // Success is that of role1, the host. The guest sends the same message below, and for him it is
  // a defeat.
  result.mutable_battle_res()->set_is_success(true);
  auto won = host.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, result);
  ASSERT_EQ(won->playerrank_size(), 1);
  EXPECT_EQ(won->playerrank(0).curexp(), 30);
  EXPECT_GT(won->drop_list_size(), 0);
  // The repeated report is answered with the same standing, still 30 points, but with no drops.
  auto again = host.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, result);
  EXPECT_EQ(again->playerrank(0).curexp(), 30);
  EXPECT_EQ(again->drop_list_size(), 0);
  auto sameNumber = result;
  // A leading zero changes the text but not the number, and must not turn the old duel into a new
  // one.
  sameNumber.set_uniqid("0" + result.uniqid());
  EXPECT_EQ(host.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, sameNumber)->drop_list_size(), 0);
  auto lost = guest.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, result);
  EXPECT_EQ(lost->playerrank(0).curexp(), 0);
  EXPECT_EQ(lost->drop_list_size(), 0);

  PVPGetHistoryInfoReq whose;
  whose.set_uid(host.Id());
  auto history = guest.Ask<PVPGetHistoryInfoRes>(CT_PVP, CC_PvpGetHistoryInfoReq, whose);
  ASSERT_EQ(history->historyseason_info_size(), 1);
  // Four reports have been sent by now, and the history still counts a single victory.
  EXPECT_EQ(history->historyseason_info(0).success_times(), 1);

  result.set_uniqid(host.id + "-7");  // nobody has begun it
  // The points stay at 30, since the ID was not given out by a start request.
  EXPECT_EQ(host.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, result)->playerrank(0).curexp(), 30);
}

// Who leaves a duel has lost it, if he fights in it, whatever he does before.
TEST(LocalServerDuels, WhoLeavesThemHasLost) {
  LocalServer server;
  Player host(server, "anna", "Edda"), guest(server, "berta", "Falk"), stranger(server, "cora", "Isolde");
  PVPStartReq start;
  // With these entries it is a duel between two players. The empty request used elsewhere starts
  // one against a mirror.
  start.add_battle_roles(0);
  start.add_battle_roles(1);
  // The room itself says that it is a duel in which the fight is on.
  CustomRoomProperty duel{.BattleMode = static_cast<int32>(MultiplayerType::PVP),
                          .RoomStatus = static_cast<int32>(TeamRoomStatus::Fighting)};
  auto send = [](Client& member, relay::Kind kind, const auto& record) {
    std::string frames;
    relay::PutFrame(frames, kind, record);
    member.Write(frames);
  };
  // Opens a relay connection and returns once the room is joined. The greeting and the proof of
  // the token travel together in one Enter frame; with an empty token the member isn't known as
  // that role, which is the case AsNobody.
  auto enter = [&](relay::Kind kind, const std::string& role, const std::string& token, const char* room = "Deck") {
    auto member = std::make_unique<Client>(server.GetPorts().relay);
    std::string greeting;
    relay::Put(greeting, relay::Greeting{"1", role});
    relay::Put(greeting, relay::ProofOf(role, token));
    send(*member, relay::Kind::Enter, std::string_view(greeting));
    send(*member, kind, RelayRoom{room, 0, 2, duel.ToDictionary()});
    while (member->Next().m_nCmdCode != relay::Joined) {}
    return member;
  };
  // Fight itself isn't answered, so a Try follows it. Frames of one connection are handled in
  // turn, and once Tried has come, the Fight before it has been seen.
  auto fight = [&](Client& member) {
    send(member, relay::Fight, std::string_view());
    send(member, relay::Try, RelayRoom{.name = "Deck"});
    while (member.Next().m_nCmdCode != relay::Tried) {}  // so the service knows it
  };
  // The totals since the start of the server, not those of one round: "2/5" means two victories in
  // five duels. The host asks for both players.
  auto score = [&](const Player& whose) {  // victories and duels
    PVPGetHistoryInfoReq request;
    request.set_uid(whose.Id());
    auto history = host.Ask<PVPGetHistoryInfoRes>(CT_PVP, CC_PvpGetHistoryInfoReq, request);
    auto& season = history->historyseason_info(0);
    return std::to_string(season.success_times()) + "/" + std::to_string(season.battle_times());
  };
  enum class How {
    GuestGoes,
    AsNobody,
    WithoutAFight,
    HostGoes,
    HostBeginsAnother,
    HostSaysHeHasWon,
    BothSaySo,
    HostSendsHimAway,
    GuestHangs,
    HostHangs,
    StrangerWasFirst,
    // This and the next have to stay the last ones, because isHalf below is found by comparing
    // with >=.
    HostGoesLater,
    GuestGoesInSilence
  };
  // The numbers build on each other, so rows can't be moved or left out without changing those
  // after them. In HostGoes the host goes from 0/0 to 0/1, as he has lost, and the guest from 0/1
  // to 1/2, as he is given the victory. In HostBeginsAnother the host gets two duels at once, a
  // victory over the mirror and the defeat for leaving: 0/1 becomes 1/3.
  for (auto [how, hosts, guests] : {std::tuple(How::AsNobody, "0/0", "0/0"),
                                    {How::WithoutAFight, "0/0", "0/0"},  // he has come for something else
                                    {How::GuestGoes, "0/0", "0/1"},      // the host reports himself
                                    {How::HostGoes, "0/1", "1/2"},
                                    {How::HostBeginsAnother, "1/3", "2/3"},
                                    {How::HostSaysHeHasWon, "2/4", "3/4"},  // that counts for himself alone
                                    {How::HostSendsHimAway, "2/5", "4/5"},
                                    {How::GuestHangs, "2/5", "4/6"},
                                    {How::HostHangs, "2/6", "5/7"},
                                    {How::StrangerWasFirst, "2/7", "6/8"},
                                    {How::HostGoesLater, "3/8", "6/8"},  // the guest had time to say how it was
                                    {How::GuestGoesInSilence, "4/9", "6/9"},
                                    {How::BothSaySo, "5/10", "6/10"}}) {  // the guest a little later
    SCOPED_TRACE(static_cast<int32>(how));
    const bool lies = how == How::AsNobody;
    PVPFinishReq victory;
    victory.set_uniqid(host.Ask<PVPStartRes>(CT_PVP, CC_PvpStartReq, start)->uniqid());
    victory.mutable_battle_res()->mutable_role1_info()->set_uid(host.Id());
    victory.mutable_battle_res()->mutable_role2_info()->set_uid(guest.Id());
    victory.mutable_battle_res()->set_is_success(true);
    // The host is in this older room too, with a stranger who has declared the fight. The defeat
    // must still go to the duel with the guest, and not be settled with the stranger.
    std::unique_ptr<Client> old[2];  // a room that a cut line has left
    if (how == How::StrangerWasFirst) {
      old[0] = enter(relay::Create, host.id, server.TokenOf("anna"), "Old");
      old[1] = enter(relay::Kind::Join, stranger.id, server.TokenOf("cora"), "Old");
      fight(*old[1]);
    }
    auto one = enter(relay::Create, host.id, lies ? "" : server.TokenOf("anna"));
    auto other = enter(relay::Kind::Join, guest.id, lies ? "" : server.TokenOf("berta"));
    // Only those who have declared the fight can lose by leaving. Without it both scores stay as
    // they were.
    if (how != How::WithoutAFight)
      for (Client* member : {one.get(), other.get()}) fight(*member);
    // The host's report then belongs to this new duel, and the one with the guest remains open.
    if (how == How::HostBeginsAnother)  // against a mirror
      victory.set_uniqid(host.Ask<PVPStartRes>(CT_PVP, CC_PvpStartReq, PVPStartReq())->uniqid());
    // In these cases time passes between the host's report and the leaving; in those of hurries
    // the host goes right after reporting.
    const bool isHalf = how >= How::HostGoesLater;
    const bool hurries = how == How::HostSaysHeHasWon || how == How::BothSaySo;
    if (how == How::HostBeginsAnother || hurries || isHalf) host.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, victory);
    // Moves the server's time on beyond the span in which the guest could have given his own
    // report. After that, the host's leaving no longer brings the guest a victory.
    if (isHalf) local::skipped += 6;
    const bool isSentAway = how == How::HostSendsHimAway || how == How::GuestHangs;
    // With no silence allowed, whoever hasn't answered counts as hanging, and the defeat goes to
    // him instead of to the one who acts.
    if (how == How::GuestHangs || how == How::HostHangs) local::longestSilence = 0;
    if (how == How::HostHangs) {
      // The guest speaks and the host, though the message reaches him, doesn't answer. So the host
      // loses, although it is the guest who then closes his connection.
      send(*other, relay::Send, relay::Peer{0, "are you there?"});
      while (one->Next().m_nCmdCode != relay::Bytes) {}
    }
    // Sending the other away counts as leaving for the one who does it, unless the other hangs:
    // then the guest is the one who has lost.
    if (isSentAway) send(*one, relay::Remove, relay::Peer{1, ""});
    if (how == How::HostGoes || how == How::HostBeginsAnother || hurries || how == How::StrangerWasFirst ||
        how == How::HostGoesLater) {
      one.reset();
      // The two sides learn of it differently: a guest is refused when the host goes, and a host
      // is told that the guest has left. Waiting for this makes sure that the server has noticed
      // before the scores are read.
      while (other->Next().m_nCmdCode != relay::Refused) {}
    } else {
      if (!isSentAway) other.reset();
      while (one->Next().m_nCmdCode != relay::Left) {}
    }
    // The host has already gone, but the guest's own word still counts: he confirms the host's
    // victory and gets a defeat. In HostSaysHeHasWon he says nothing and is given a victory.
    if (how == How::BothSaySo) guest.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, victory);
    if (hurries) local::skipped += 6;
    score(host);  // until then the server does what is due
    EXPECT_EQ(score(host), hosts);
    EXPECT_EQ(score(guest), guests);
    // The limit is global, and with 0 left in it the next round would count everyone as hanging.
    local::longestSilence = 20;
  }
}

// Wins a hundred duels in a row and compares, after each, the rank in the reply with the one that
// the season's info gives. The two have to agree at the top as well, where there is nothing left
// to climb.
TEST(LocalServerDuels, RanksAreClimbed) {
  LocalServer server;
  Player player(server, "anna", "Edda");
  PVPFinishReq result;
  // No second role is named, as the duel is against a mirror.
  result.mutable_battle_res()->mutable_role1_info()->set_uid(player.Id());
  result.mutable_battle_res()->set_is_success(true);
  for (int32 victories = 1; victories <= 100; victories++) {  // beyond the highest rank
    result.set_uniqid(player.Ask<PVPStartRes>(CT_PVP, CC_PvpStartReq, PVPStartReq())->uniqid());
    auto reply = player.Ask<PVPFinishRes>(CT_PVP, CC_PvpFinishReq, result);
    auto& reached = reply->playerrank(0);
    auto season = player.Ask<PVPSeasonInfoRes>(CT_PVP, CC_PVPSeasonInfoReq, PVPSeasonInfoReq());
    EXPECT_EQ(std::pair(reached.rank(), reached.level()), std::pair(season->rank(), season->level()));
    if (victories != 2) continue;
    EXPECT_EQ(reached.rank(), 1);
    EXPECT_EQ(reached.level(), 1);
    // At 30 points for a victory, as in the first test, two make 60. The 10 that remain show that
    // 50 went into the rise.
    EXPECT_EQ(reached.curexp(), 10);
    EXPECT_EQ(reply->drop_list_size(), 4);  // two for the victory, two for the rank
  }
}

// The server must find at least as many mirrors as asked for, within the given levels.
TEST(LocalServerDuels, MirrorsAreOfAboutTheSameLevel) {
  LocalServer server;
  Player player(server, "anna", "Edda");
  InstanceLuanRuReq request;
  request.set_minlevel(10);
  request.set_maxlevel(19);
  request.set_count(3);
  request.set_type(IT_TTOBImage);
  auto found = player.Ask<InstanceLuanRuRes>(CT_Instance, CC_InstanceLuanRuReq, request);
  ASSERT_GE(found->info_size(), 3);
  for (auto& mirror : found->info()) {
    EXPECT_GE(mirror.roleinfo().level(), 10);
    EXPECT_LE(mirror.roleinfo().level(), 19);
  }
  // The range of 10 to 19 is still in the request but no longer counts: the levels found lie above
  // 20.
  request.set_istoplevel(true);  // nobody else has grown beyond the last level: the strongest come next
  found = player.Ask<InstanceLuanRuRes>(CT_Instance, CC_InstanceLuanRuReq, request);
  ASSERT_EQ(found->info_size(), 3);
  for (auto& mirror : found->info()) EXPECT_GT(mirror.roleinfo().level(), 20);
}

// One way for each, and once. The tenth brings a present.
TEST(LocalServerDuels, SoulsAreSacrificedOrSaved) {
  constexpr int32 kRescue = 2, kCoin = 1140, kSoulsForGift = 10;
  LocalServer server;
  Player player(server, "anna", "Edda");
  InstanceEnterReq enter;
  enter.set_enter_instance_id(1013);
  enter.set_instance_difficult(1);
  for (int32 souls = 0; souls < kSoulsForGift; souls++) {
    // Asked before each of the ten souls, so with zero to nine decided, and refused each time.
    player.Ask<RoleGetSaviorSacrificeGiftRes>(CT_Role, CC_RoleGetSaviorSacrificeGiftReq,
                                              RoleGetSaviorSacrificeGiftReq(), EC_InvalidOperation);
    auto level = player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, enter);
    ASSERT_EQ(level->doa_drop_size(), 1);
    EXPECT_EQ(level->doa_drop(0).index(), 3);
    SacrificialReq decide;
    decide.set_uniqid(level->uniqid());
    decide.set_sacrificesavior(kRescue);
    auto thanks = player.Ask<SacrificialRes>(CT_Instance, CC_SacrificialReq, decide);
    ASSERT_GT(thanks->reward_size(), 0);
    EXPECT_EQ(thanks->reward(0).data_id(), kCoin);
    // The same uniqid again must give the same reply to the byte and not count as another soul. If
    // it did, ten would be reached after five levels, and the refusal expected in the sixth round
    // would fail.
    auto again = player.Ask<SacrificialRes>(CT_Instance, CC_SacrificialReq, decide);  // as if that had been lost
    EXPECT_EQ(again->SerializeAsString(), thanks->SerializeAsString());
  }
  auto gift = player.Ask<RoleGetSaviorSacrificeGiftRes>(CT_Role, CC_RoleGetSaviorSacrificeGiftReq,
                                                        RoleGetSaviorSacrificeGiftReq());
  EXPECT_GT(gift->gift_info_size(), 0);
}

TEST(LocalServerDuels, FloorsAreClimbedOneByOne) {
  using namespace Proto::Com;
  LocalServer server;
  Player player(server, "anna", "Edda");
  // Enters a floor, reports a time, leaves, and returns the highest floor passed by then.
  const auto play = [&](int32 floor, int64 time) {
    InstanceEnterReq enter;
    enter.set_enter_instance_id(1011);
    enter.set_instance_difficult(1);
    enter.set_enter_rank(floor);
    InstanceLeaveReq leave;
    leave.set_uniqid(player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, enter)->uniqid());
    PassLevelRefreshTime record;
    record.set_pass_time(time);
    player.Ask<PassLevelRefreshTimeRes>(CT_InstanceRank, CC_PassLevelRefreshTimeReq, record);
    // The chapter's state comes before the reply to the leaving. Player::Ask would pass over it,
    // so both are waited for one by one.
    player.client.Send(CT_Instance, CC_InstanceLeaveReq, leave);
    auto chapter = player.client.Wait(CT_Instance, CC_InstanceGetByChapterTrap).GetMsgData<InstanceGetByChapterTrap>();
    player.client.Wait(CT_Instance, CC_InstanceLeaveRes);
    return chapter->info().instance_list(0).max_passrank();
  };
  EXPECT_EQ(play(0, 0), 0);
  EXPECT_EQ(play(1, 70000), 1);
  // Slower than before: the floor stays passed, and the 70000 must remain the best time, as is
  // checked below.
  EXPECT_EQ(play(1, 80000), 1);
  EXPECT_EQ(play(3, 60000), 1);  // somebody else's, who has reached it
  GetInstanceRankBestInfoReq request;
  request.set_instance_id(1011);
  request.set_diff(1);
  request.set_rank(1);
  auto best = player.Ask<GetInstanceRankkBestInfoRes>(CT_InstanceRank, CC_GetInstanceRankBestInfoReq, request);
  ASSERT_EQ(best->selfranklist_size(), 1);
  EXPECT_EQ(best->selfranklist(0).totaltime(), 70000);
  // Two runs on the floor still give one entry for the player.
  ASSERT_EQ(best->ranklist_size(), 1);
  EXPECT_EQ(best->ranklist(0).name(), "Edda");

  // With friends nobody takes the time, but whoever led them has climbed.
  InstanceEnterReq enter;
  enter.set_enter_instance_id(1011);
  enter.set_instance_difficult(1);
  enter.set_enter_rank(2);
  InstanceLeaveReq leave;
  leave.set_uniqid(player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, enter)->uniqid());
  // No time is reported for this run. Leaving with this flag set is enough for the floor to count
  // for the player.
  leave.set_is_costrankitem(true);
  player.Ask<InstanceLeaveRes>(CT_Instance, CC_InstanceLeaveReq, leave);
  // The player's own score in one of the ranking's stages: for stage 1 it is the highest floor,
  // for kHelpers the number of times he has helped.
  const auto score = [&](int32 stage) {
    InstanceRankSynthRankListReq request;
    request.set_stage(stage);
    return player.Ask<InstanceRankSynthRankListRes>(CT_InstanceRank, CC_InstanceRankSynthRankListReq, request)
        ->host_score();
  };
  EXPECT_EQ(score(1), 2);

  constexpr int32 kHelpers = 3;
  // Goes beyond the limit on purpose. The eleventh and twelfth help still bring a reward, but the
  // score stops at 10.
  for (int32 i = 0; i < 12; i++) {
    player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, enter);
    EXPECT_GT(player.Ask<PassLevelHelpReward>(CT_InstanceRank, CC_PassLevelHelpReq, PassLevelHelp())->rewards_size(),
              0);
  }
  EXPECT_EQ(score(kHelpers), 10) << "so many of a day count";
}

}  // namespace
