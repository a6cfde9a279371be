/*
 * Runs a LocalServer and drives it through client connections, as two players who befriend, write
 * to, invite and fight each other. A test sends a request for one player, then waits for the reply
 * or for the notice that reaches the other. Tests that restart the server on the same folder check
 * what outlives the process. Time is moved by raising the shared local::skipped and then sending a
 * message, so that the server looks at the clock again. One test uses the guild rules directly,
 * with no server or connection.
 */
#include "cs/cs_chat.pb.h"
#include "cs/cs_friend.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_room.pb.h"
#include "engine/scene/Device.h"
#include "localserver/Connection.h"
#include "localserver/Disk.h"
#include "localserver/LocalServer.h"
#include "localserver/rules/Guilds.h"
#include "net/Json.h"
#include "net/records/Chat.h"
#include "net/records/Friends.h"
#include "net/records/GuildAltars.h"
#include "net/records/Mail.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// Two players of one server that keeps everything.
class SocialServer : public testing::Test {
 protected:
  // Each role is made over a short-lived connection that closes at the end of the loop body; Join
  // then opens the lasting one with the id just stored. The players already have their names here,
  // because member initializers run before the constructor body.
  SocialServer() : server(std::make_unique<LocalServer>(folder)) {
    for (auto* player : {&edda, &falk}) {
      Client first(server->GetPorts().logic);
      Enter(*server, first, player->name);
      player->id = MakeRole(first, player->name);
      Join(*player);
    }
  }
  // The id is kept as text because the friend and login requests carry it that way; Id() gives the
  // number that chat and room requests want.
  struct Player {
    std::string name, id;
    std::unique_ptr<Client> client;
    // Relies on the reply's code being the request's code plus one. Where the answer has another
    // code, as with CC_GuildApplySuccessTrap, the tests use Send and Wait themselves.
    template <class Reply, class Request>
    Shared<Reply> Ask(int32 type, int32 code, const Request& request) {
      client->Send(type, code, ToJson(request));
      return client->Wait(type, code + 1).template GetMsgDataJson<Reply>();
    }
    // Throws while id is empty, so it may be called only after the role has been made.
    uint64 Id() const { return std::stoull(id); }
  };
  // Needs a filled id, since it enters with an existing role. A client the player still holds is
  // replaced.
  void Join(Player& player) {
    player.client = std::make_unique<Client>(server->GetPorts().logic);
    Enter(*server, *player.client, player.name, player.id);
  }
  // The old server is destroyed before the new one is built; a plain assignment would build the
  // new one first, and two servers would share the folder. The ids stay, so both players come back
  // as the same roles.
  void Restart() {
    for (auto* player : {&edda, &falk}) player->client = nullptr;
    server = nullptr;
    server = std::make_unique<LocalServer>(folder);
    Join(edda);
    Join(falk);
  }

  // Must stay declared before server, whose initializer reads it.
  const std::string folder = Device::persistentPath + "/social-test";
  std::unique_ptr<LocalServer> server;
  // Declared after server, so the clients are destroyed first and close while it still exists.
  Player edda{"Edda", "", nullptr}, falk{"Falk", "", nullptr};
};

TEST_F(SocialServer, FriendsTalkAndAreKept) {
  EXPECT_EQ(edda.Ask<ResFriendApplyAll>(CT_Friend, CC_FriendApplyAllReq, ReqFriendIds{edda.id})->result,
            EC_FriendCannotApplyToSelfForFriend);
  EXPECT_EQ(edda.Ask<ResFriendApplyAll>(CT_Friend, CC_FriendApplyAllReq, ReqFriendIds{falk.id})->UserId, falk.id);
  EXPECT_EQ(falk.client->Wait(CT_Friend, CC_FriendApplyTrap).GetMsgDataJson<TrapFriendApply>()->FriendInfo.UserName,
            "Edda");
  // An application alone is not a friendship: until Falk agrees, a line to him is refused.
  EXPECT_EQ(
      edda.Ask<ResChatFriendMsgSend>(CT_Chat, CC_ChatFriendMsgSendReq, ReqChatFriendMsgSend{"hi", falk.Id(), "", ""})
          ->result,
      EC_FriendObjectNotYourFriend);
  EXPECT_EQ(falk.Ask<ResFriendAgreeAll>(CT_Friend, CC_FriendAgreeAllReq, ReqFriendIds{edda.id})->UserId, edda.id);
  edda.client->Wait(CT_Friend, CC_FriendApplyAgreeTrap);

  edda.Ask<ResChatFriendMsgSend>(CT_Chat, CC_ChatFriendMsgSendReq, ReqChatFriendMsgSend{"hi", falk.Id(), "", ""});
  EXPECT_EQ(falk.client->Wait(CT_Chat, CC_ChatFriendMsgTrap).GetMsgDataJson<TrapChatFriendMsg>()->Content, "hi");
  // Falk's wait for the world line also makes sure the server has handled it before the restart
  // below.
  edda.Ask<ResBanned>(CT_Chat, CC_ChatWorldMsgSendReq, ReqChatMsgSend{"all", 0});
  EXPECT_EQ(falk.client->Wait(CT_Chat, CC_ChatWorldMsgTrap).GetMsgDataJson<TrapChatWorldMsg>()->fromName, "Edda");

  Restart();
  auto friends = falk.Ask<ResFriendList>(CT_Friend, CC_FriendListGetReq, std::string());
  ASSERT_EQ(friends->FriendList.size(), 1u);
  // Falk was sent the line while online, but he has not fetched the conversation, so it still
  // counts as unread after the restart.
  EXPECT_EQ(friends->FriendList[0].OfflineNum, 1);  // not read yet
  EXPECT_TRUE(friends->FriendList[0].FriendInfo.IsOnLine);
  auto lines =
      falk.Ask<ResChatFriendMsgListGet>(CT_Chat, CC_ChatFriendMsgListGetReq, ReqChatFriendMsgListGet{20, 1, edda.Id()});
  ASSERT_EQ(lines->FriendMsg.size(), 1u);
  EXPECT_EQ(falk.Ask<ResChatMsgListGet>(CT_Chat, CC_ChatMsgListGetReq, ReqChatMsgListGet{1})->chatLog.size(), 1u);

  // Blacklisting works on both sides: Edda's own list loses Falk, and she cannot apply to him
  // again.
  falk.Ask<ResFriendBlackListAdd>(CT_Friend, CC_FriendBlackListAddReq, ReqFriendBlackList{edda.Id()});
  EXPECT_TRUE(edda.Ask<ResFriendList>(CT_Friend, CC_FriendListGetReq, std::string())->FriendList.empty());
  EXPECT_EQ(edda.Ask<ResFriendApplyAll>(CT_Friend, CC_FriendApplyAllReq, ReqFriendIds{falk.id})->result,
            EC_FriendPlayerInFriendBlacklist);
}

TEST_F(SocialServer, ADeletedRoleIsNobodysFriendAndNobodyElse) {
  edda.Ask<ResFriendApplyAll>(CT_Friend, CC_FriendApplyAllReq, ReqFriendIds{falk.id});
  falk.Ask<ResFriendAgreeAll>(CT_Friend, CC_FriendAgreeAllReq, ReqFriendIds{edda.id});
  // Both join the same guild, so that Edda is there to be told when Falk's role leaves it.
  for (auto* player : {&edda, &falk}) {
    player->client->Send(CT_Guild, CC_GuildApplyReq, ToJson(ReqGuildApply{1, 1, {{2, 1, 1}}}));
    player->client->Wait(CT_Guild, CC_GuildApplySuccessTrap);
  }
  falk.client->Send(CT_Account, CC_DeleteRoleReq, R"({"charid":")" + falk.id + "\"}");
  falk.client->Wait(CT_Account, CC_DeleteRoleRes);
  EXPECT_EQ(edda.client->Wait(CT_Guild, CC_GuildMemberExitTrap).GetMsgDataJson<TrapGuildMember>()->roleId, falk.Id());
  const ReqChatFriendMsgSend line{"hi", falk.Id(), "", ""};
  EXPECT_EQ(edda.Ask<ResChatFriendMsgSend>(CT_Chat, CC_ChatFriendMsgSendReq, line)->result,
            EC_FriendObjectNotYourFriend);

  falk.client->Send(CT_Friend, CC_FriendListGetReq, "\"\"");
  // Takes the next message whatever it is, since the answer comes as a system message and not
  // under the friend type that was asked.
  EXPECT_EQ(falk.client->Next().m_nCmdType, CT_System);  // refused: he plays nobody any more
  server = nullptr;
  server = std::make_unique<LocalServer>(folder);
  Client other(server->GetPorts().logic);
  Enter(*server, other, "Gerd");
  // A new role that got the deleted one's id would inherit whatever is still stored under it, so
  // the id must stay taken even after a restart.
  EXPECT_NE(MakeRole(other, "Gerd"), falk.id);
}

TEST_F(SocialServer, WhoeverLooksForAGuildSeesWhatHappensAndItsMembersAreAskedToRooms) {
  constexpr int32 kRavens = 2, kInvitation = 1;
  // Position 1 of the list is where guild 2 stands.
  auto members = [](const ResGuildList& guilds) { return guilds.GuildList[1].MemberNum; };
  const int32 before = members(*falk.Ask<ResGuildList>(CT_Guild, cc_GuildListReq, ReqGuildList{1}));
  const std::string apply = ToJson(ReqGuildApply{1, 1, {{kRavens, 1, 1}}});
  edda.client->Send(CT_Guild, CC_GuildApplyReq, apply);
  // Falk sends nothing here: having asked for the list once, he is sent a new one when Edda joins,
  // with one member more.
  EXPECT_EQ(members(*falk.client->Wait(CT_Guild, CC_GuildListRes).GetMsgDataJson<ResGuildList>()), before + 1);
  falk.client->Send(CT_Guild, CC_GuildApplyReq, apply);
  falk.client->Wait(CT_Guild, CC_GuildApplySuccessTrap);
  // The part before the first semicolon becomes the room name, so the guild receives a room
  // invitation to "Nest" instead of a chat line.
  edda.Ask<ResBanned>(CT_Chat, CC_ChatGuildMsgSendReq, ReqChatMsgSend{"Nest;;2;10;0", kInvitation});
  auto invitation = falk.client->Wait(CT_Room, CC_RoomSingleInviteRes).GetMsgData<RoomSingleInviteRes>();
  ASSERT_TRUE(invitation);
  EXPECT_EQ(invitation->room_name(), "Nest");
  EXPECT_EQ(invitation->invite_name(), "Edda");
}

TEST_F(SocialServer, WhoeverWantsToBeAskedByNobodyStillHearsWhomHeHasAskedHimself) {
  for (auto type : {Proto::Com::SST_RefuseInvitedInTeam, Proto::Com::SST_RefuseAppliedForFriend}) {
    RoleDoSystemSetupReq setting;
    setting.set_type(type);
    setting.set_flag(true);
    edda.client->Send(CT_Role, CC_RoleDoSystemSetupReq, setting);
    edda.client->Wait(CT_Role, CC_RoleDoSystemSetupRes);
  }
  // The order matters. Edda applies first, so Falk's application to her passes although she
  // refuses applications.
  for (auto [from, to] : {std::pair(&edda, &falk), {&falk, &edda}})
    EXPECT_EQ(from->Ask<ResFriendApplyAll>(CT_Friend, CC_FriendApplyAllReq, ReqFriendIds{to->id})->result, 0);

  auto invite = [](Player& from, Player& to, const char* room) {
    RoomSingleInviteReq invitation;
    invitation.set_object_id(to.Id());
    invitation.set_room_name(room);
    from.client->Send(CT_Room, CC_RoomSingleInviteReq, invitation);
  };
  invite(edda, falk, "");
  falk.client->Wait(CT_Room, CC_RoomSingleInviteRes);
  invite(falk, edda, "Duel");
  edda.client->Wait(CT_Room, CC_RoomSingleInviteRes);
  // Edda's own invitation let one from Falk through. That one used it up, so the same invitation
  // now comes back to Falk as refused.
  invite(falk, edda, "Duel");
  falk.client->Wait(CT_Room, CC_RoomSingleInviteRefuseRes);
}

// A lost link changes nothing; who comes another day stands nowhere yet.
TEST_F(SocialServer, TheGuildSeesWhereAHeroStands) {
  constexpr int32 kRavens = 2;
  for (auto* player : {&edda, &falk}) {
    player->client->Send(CT_Guild, CC_GuildApplyReq, ToJson(ReqGuildApply{1, 1, {{kRavens, 1, 1}}}));
    player->client->Wait(CT_Guild, CC_GuildApplySuccessTrap);
  }
  edda.client->Send(CT_Guild, CC_GuildMemberCurrentStateReq, ToJson(ReqSendCurrentState{1, "1,2,3", "here"}));
  // Entering again with isBack true keeps the text "here"; with false it is cleared. Falk asks
  // each time, so the test sees what another member sees.
  for (auto [isBack, seen] : {std::pair("true", "here"), {"false", ""}}) {
    edda.client->Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + edda.id + R"(","isBack":)" + isBack + "}");
    edda.client->Wait(CT_Account, CC_RoleLoginRes);
    auto there = falk.Ask<ResGuildOnlineMemberList>(CT_Guild, CC_GuildOnlineMemberReq, ReqOfGuild{kRavens});
    auto own =
        std::ranges::find(there->GuildOnlineMembers, edda.Id(), [](auto& member) { return member->RoleBaseInfo.UID; });
    // Guards the dereference below: Edda must still be listed after entering again.
    ASSERT_NE(own, there->GuildOnlineMembers.end());
    EXPECT_EQ((*own)->RoleBaseInfo.Content, seen);
  }
}

// Whoever comes second turns it, if he is the stronger one.
TEST_F(SocialServer, TheStrongerGuildWinsTheAltar) {
  constexpr int32 kLanterns = 1, kRavens = 2, kBegin = 1, kJoin = 2;
  // Strength is reported before the altar is touched, because it decides the fight. The result is
  // the state as the player's own guild sees it.
  auto stand = [](Player& player, int32 guild, int32 power, int32 what) {
    player.client->Send(CT_Account, CS_SyncRoleInfoReq, "{\"Cp\":" + std::to_string(power) + "}");
    player.client->Send(CT_Guild, CC_GuildApplyReq, ToJson(ReqGuildApply{1, 1, {{guild, 1, 1}}}));
    player.client->Wait(CT_Guild, CC_GuildApplySuccessTrap);
    ReqGuildAltarOccupy request;
    request.state = what;
    player.client->Send(CT_Guild, CC_GuildAltarOccupyReq, ToJson(request));
    return player.client->Wait(CT_Guild, CC_GuildAltarStateTrap).GetMsgDataJson<TrapGuildAltarState>()->ScrambleInfo;
  };
  EXPECT_GT(stand(edda, kLanterns, 100, kBegin).SelfGuildSpeed, 0);
  EXPECT_GT(stand(falk, kRavens, 500, kJoin).SelfGuildSpeed, 0);
  auto state = [&] { return edda.Ask<ResGuildAltarInfo>(CT_Guild, CC_GuildAltarInfoReq, ReqOfGuild{kLanterns}); };
  const auto altar = state();
  // The sign is relative to the guild that asks. Edda led with 100 while alone; Falk's 500 turned
  // it, so her speed is now below zero while his was above.
  EXPECT_LT(altar->ScrambleInfo.SelfGuildSpeed, 0);
  EXPECT_EQ(altar->SettlementInfo[kLanterns].UserName, "Edda");
  EXPECT_EQ(altar->SettlementInfo[kRavens].UserName, "Falk");

  local::skipped += 300;                                     // nobody else comes
  falk.client->Send(CT_System, CS_SyncServerTimeReq, "{}");  // wakes the server
  for (Player* player : {&edda, &falk}) {
    auto finish = player->client->Wait(CT_Guild, CC_GuildAltarOccupyFinishTrap);
    EXPECT_EQ(finish.GetMsgDataJson<TrapGuildAltarOccupyFinish>()->GuildInfo.GuildId, kRavens);
  }
  constexpr int32 kHeld = 2;
  EXPECT_EQ(state()->OccState, kHeld);
}

TEST(Guilds, KeepTheAltarWhenTheBeatenEnemyBreaksUp) {
  local::Disk nowhere("");
  local::Guilds guilds(nowhere);
  local::Guild& winner = guilds.Found("Wolf", 1);
  const int32 beaten = guilds.Found("Tide", 2).info.GuildId;
  guilds.Found("Reef", 2);
  // A guild holds the altar when this field carries its own id. Ending the beaten guild and
  // finding a new enemy must not reset it.
  winner.altar = winner.info.GuildId;
  guilds.End(beaten);
  guilds.FindEnemy(winner);
  EXPECT_EQ(winner.altar, winner.info.GuildId);
}

// The enemies break up, or another guild is founded beside two that are each other's.
TEST_F(SocialServer, WhoFightsAloneWinsTheAltarAndFindsANewEnemy) {
  // The camp is switched before founding, so that the two guilds stand in different camps and can
  // become enemies.
  auto found = [](Player& player, int32 camp) {
    RoleSwitchCampReq request;
    request.set_camp_id(camp);
    player.client->Send(CT_Role, CC_RoleSwitchCampReq, request);
    const ReqGuildCreate guild{player.name, camp * 100 + 1, "Come", 1, 1};
    return player.Ask<ResGuildCreate>(CT_Guild, CC_GuildCreateReq, guild)->guildInfo.GuildId;
  };
  auto leave = [](Player& player) {
    player.client->Send(CT_Guild, CC_GuildExitReq, ToJson(ReqGuildExit()));
    player.client->Wait(CT_Guild, CC_GuildExitRes);
  };
  // In the first round Falk's guild exists and breaks up during the fight; in the second it is
  // founded only after the fight has begun. Each player leaves his guild within the round, which
  // frees him to found again.
  for (bool breaksUp : {true, false}) {
    const int32 own = found(edda, 1);
    if (breaksUp) found(falk, 2);
    ReqGuildAltarOccupy begin;
    begin.state = 1;
    edda.client->Send(CT_Guild, CC_GuildAltarOccupyReq, ToJson(begin));
    edda.client->Wait(CT_Guild, CC_GuildAltarStateTrap);
    // Both arms must have the same type, so the id that found returns is cast away.
    breaksUp ? leave(falk) : void(found(falk, 2));
    local::skipped += 300;
    falk.client->Send(CT_System, CS_SyncServerTimeReq, "{}");  // wakes the server
    auto finish = edda.client->Wait(CT_Guild, CC_GuildAltarOccupyFinishTrap);
    EXPECT_EQ(finish.GetMsgDataJson<TrapGuildAltarOccupyFinish>()->GuildInfo.GuildId, own);
    auto news = edda.client->Wait(CT_Guild, CC_GuildInfoRes).GetMsgDataJson<ResGuildInfo>();
    // With Falk's guild gone the new enemy is "Ravens"; in the second round it is the guild he has
    // just founded, which bears his name.
    EXPECT_EQ(news->enemyGuildInfo->GuildName, breaksUp ? "Ravens" : "Falk");
    EXPECT_EQ(news->altarGuildId, own);
    leave(edda);
  }
}

TEST_F(SocialServer, GiftsAreClaimedOnce) {
  struct Ids {
    std::string mail_id;
    // Names the field for the JSON, so one struct serves both for the list request and for the
    // claim.
    void Fields(FieldList& f) { f("mail_id", mail_id); }
  };
  // A copy of the list, so the iterator found in it stays valid after the reply is released.
  const auto mails = edda.Ask<RecMailList>(CT_Mail, CC_MailGetReq, Ids())->mail;
  const auto gift = std::ranges::find_if(mails, [](auto& mail) { return !mail.Attachment.empty(); });
  ASSERT_NE(gift, mails.end());
  const Ids ids{std::to_string(gift->Id)};
  auto claim = [&] { return edda.Ask<WebRecBase>(CT_Mail, CC_MailGetAttachmentReq, ids)->result; };
  EXPECT_EQ(claim(), 0);
  EXPECT_NE(claim(), 0);
  Restart();
  // The claim is stored with the mail, so a restart does not make the gift available again.
  EXPECT_NE(claim(), 0);
}

}  // namespace
