/*
 * Takes a player from the gateway to his list of roles and disturbs the way there. Player repeats
 * the steps as a person would: log in at the gateway, choose a server, make a role. The local
 * server can cut, split, repeat, delay or swallow a chosen reply, and the tests then check that
 * the login still ends as it should. Later tests cover a logout, a second connect and a role lost
 * with its connection.
 */
#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_announcement.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/World.h"
#include "localserver/LocalServer.h"
#include "net/NetManager.h"
#include "net/records/Login.h"
#include "net/send/Common.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "tests/net/Play.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<MsgConst>;

namespace {

// Who tries each step again when the connection has failed, as a player does.
class Player : public Object {
 public:
  explicit Player(const LocalServer& server) : server_(server) {
    ProxyUser::Instance()->SetAccountID("anna");
    ProxyUser::Instance()->SetAccountPassword("secret");
    for (auto event : {MsgConst::Msg_ServerList, MsgConst::Msg_SelectServer, MsgConst::Msg_ServerRoleListEcho})
      Bus::AddListener(event, On<&Player::Hear>(this));
  }

  void LogIn() {
    // Each round starts from the top, but a gateway that still stands is kept, so a retry resumes
    // where the last one failed.
    for (int32 tries = 0; tries < 5; tries++)
      if (LogInAtGateway() && EnterServer() && MakeRole()) return;
    ADD_FAILURE() << "never got in";
  }

 private:
  void Hear(const Message<MsgConst>& message) { said_[message.type] = message.data; }
  bool LogInAtGateway() {
    if (game_->IsGateValid()) return true;
    std::optional<int32> result;
    game_->ConnectGateway("127.0.0.1", server_.GetPorts().gateway, [&](int32 rc) { result = rc; });
    // Having an answer isn't enough, it must also be 0. Without one, the && stops before the
    // result is compared.
    return Play([&] { return result.has_value(); }) && result == 0;
  }
  bool EnterServer() {
    auto servers = AccountSystem::Instance();
    // A lost gateway ends the wait at once. It is asked about again afterwards, because the list
    // may still be there from an earlier round.
    if (!Play([&] { return !servers->ServerList.empty() || !game_->IsGateValid(); }) || !game_->IsGateValid())
      return false;
    servers->SetChoseServer(servers->ServerList[0]);
    CClientSendMessage::SendEnterServerReq(servers->ChoseServer()->id);
    if (!Heard(MsgConst::Msg_SelectServer)) return false;
    game_->ConnectLogicServerLink();
    auto logic = CClientSendMessage::GameLogicProcessLayer();  // whose session tries again by itself
    // Both must hold: the logic server is reached and the gateway has been left.
    return Play([&] { return logic->IsConnected() && !game_->IsLoginValid(); });
  }
  bool MakeRole() {
    // A later round may ask for a hero who already exists. The outcome is ignored, as the list of
    // roles decides.
    CClientSendMessage::GameLogicProcessLayer()->SendNetMessage(CT_Account, CC_RoleCreatReq, ReqRoleCreat());
    auto& roles = ProxyUser::Instance()->CharacterInfoLst;
    // The comma sends a new request at each check, so one lost list does no harm.
    Play([&] { return CClientSendMessage::SendGetRoleListReq(), !roles.empty() || !game_->IsGateValid(); }, 1);
    return !roles.empty();
  }
  bool Heard(MsgConst event) {
    // What was heard in an earlier round must not pass for the answer to this one.
    said_.erase(event);
    return Play([&] { return said_.contains(event) || !game_->IsGateValid(); }) && said_.contains(event);
  }

  struct ReqRoleCreat {
    std::string name = "Edda";
    int32 jobid = 1003;
    void Fields(FieldList& f) { f("name", name)("jobid", jobid); }
  };

  const LocalServer& server_;
  Handle<GameAppStateManager> game_ = GameAppStateManager::Instance();
  Map<MsgConst, Boxed> said_;
};

void ExpectToGetIn(const LocalServer& server) {
  Player player(server);
  player.LogIn();
  EXPECT_EQ(ProxyUser::Instance()->CharacterInfoLst.at(0).Name, "Edda");
}

TEST(Login, EndsWithTheRoleListWhateverHappensToAReply) {
  ExpectToGetIn(LocalServer());
  // Eight replies with five troubles each make forty logins, every one with a fresh world and a
  // server of its own. A cut at 6 falls inside the frame's head of eight bytes.
  for (auto [type, code] : {std::pair<int32, int32>{CT_System, CS_SyncServerTimeRes},
                            {CT_Account, CC_LoginAccountRes},
                            {CT_Account, CC_ServerListRes},
                            {CT_Announcement, CC_GetAnnouncementInfoRes},
                            {CT_Account, CC_SelectServerRes},
                            {CT_System, CC_SyncPvRes},
                            {CT_Account, CC_RoleCreatRes},
                            {CT_Account, CC_GetRoleListRes}})
    for (auto& [what, trouble] : {std::pair<const char*, Trouble>{"cut off", {.cut = 0}},
                                  {"cut in two", {.cut = 6}},
                                  {"cut behind", {.cut = 1000}},
                                  {"in pieces", {.pieces = 7}},
                                  {"twice", {.copies = 2}}}) {
      SCOPED_TRACE(std::to_string(type) + "/" + std::to_string(code) + " " + what);
      World::Reset();
      Console::Recording log;
      LocalServer server;
      server.Disturb(type, code, trouble);
      ExpectToGetIn(server);
    }
}

TEST(Login, ALogoutBringsNoOlderLoginBack) {
  Console::Recording log;
  LocalServer server;
  ExpectToGetIn(server);
  // The server notes what it sends as type and code in one number, the type in the upper 16 bits.
  auto count = [&](int32 code) { return std::ranges::count(server.Sent(), CT_Account << 16 | code); };
  // The answer to the logout never arrives, so ben's login is still waiting for it when the player
  // logs out himself.
  server.Disturb(CT_Account, CC_AccountLogoutRes, {.copies = 0});
  CClientSendMessage::SendLoginAccountReq("1", "", "ben", SocketLoginType::account, "");  // logs anna out before
  EXPECT_TRUE(Play([&] { return count(CC_AccountLogoutRes) == 1; }));
  CClientSendMessage::SendAccountLogOutReq();
  EXPECT_TRUE(Play([&] { return !AppGlobal::HaveAccountLogin(); }));
  // One login was answered before, anna's. A second would mean that ben got in after the logout.
  EXPECT_FALSE(Play([&] { return count(CC_LoginAccountRes) > 1; }, 0.2));
}

TEST(Login, WhoIsImpatientDisturbsNoConnection) {
  Console::Recording log;
  LocalServer server;
  ExpectToGetIn(server);
  std::string heard;
  // The second call comes while the first is still connecting. It must neither break that attempt
  // off nor be told of its success.
  for (const char* who : {"first", "second"})
    GameAppStateManager::Instance()->ConnectLogicServer("127.0.0.1", server.GetPorts().logic,
                                                        [&, who](int32 rc) { heard += who + std::to_string(rc); });
  EXPECT_TRUE(Play([&] { return heard == "first0"; })) << heard;
}

TEST(Login, ALostRoleIsLoggedInAgain) {
  Console::Recording log;
  LocalServer server;
  ExpectToGetIn(server);
  auto loggedIn = [&] { return std::ranges::count(server.Sent(), CT_Account << 16 | CC_RoleLoginRes); };
  CClientSendMessage::SendRoleLoginReq(std::to_string(ProxyUser::Instance()->CharacterInfoLst.at(0).UserID));
  EXPECT_TRUE(Play([&] { return loggedIn() > 0; }));
  // Waits for a condition that can't come true, simply to let the time pass. Otherwise that extra
  // login could be counted as the one after the cut.
  Play([] { return false; }, 0.3);  // a late list of roles logs him in once more
  auto told = [&] { return std::ranges::count(server.Sent(), CT_TopTree << 16 | TT_GetTopTreeInfoRes); };
  auto language = [&] { return std::ranges::count(server.Sent(), CT_System << 16 | CC_SwitchLanguageRes); };
  for (double late : {0.0, 0.3}) {
    // The counts run from the server's start, so only an increase proves that something was sent
    // after this cut.
    const auto before = loggedIn(), toldBefore = told(), languageBefore = language();
    server.Disturb(CT_Account, CC_RoleLoginRes, {.delay = late});
    server.Cut();
    EXPECT_TRUE(Play([&] { return loggedIn() > before; }));
    if (late > 0) Answers::Forget(CT_Account, CC_RoleLoginRes);  // as when the game has stopped waiting
    // The requests that follow a login must go out even if its answer comes when nobody waits for
    // it any more.
    EXPECT_TRUE(Play([&] { return told() > toldBefore && language() > languageBefore; })) << late;
  }
}

}  // namespace
