#include <chrono>
#include <thread>

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/GameAppStateManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/World.h"
#include "localserver/LocalServer.h"
#include "net/NetManager.h"
#include "net/records/Login.h"
#include "net/send/Common.h"
#include "net/send/Login.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<MsgConst>;

namespace {

// Frames as they come, until something holds.
template <class F>
bool Play(F until, double limit = 10) {
  using Clock = std::chrono::steady_clock;
  auto start = Clock::now(), last = start;
  while (!until()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    auto now = Clock::now();
    if (now - start > std::chrono::duration<double>(limit)) return false;
    World::Advance(std::chrono::duration<float>(now - last).count());
    last = now;
  }
  return true;
}

// Who tries each step again when the connection has failed, as a player does.
class Player {
 public:
  explicit Player(const LocalServer& server) : server_(server) {
    ProxyUser::Instance()->SetAccountID("anna");
    ProxyUser::Instance()->SetAccountPassword("secret");
    for (auto event : {MsgConst::Msg_ServerList, MsgConst::Msg_SelectServer, MsgConst::Msg_ServerAuth,
                       MsgConst::Msg_ServerRoleListEcho})
      Bus::AddListener(event, [this](const Message<MsgConst>& message) { said_[message.type] = message.data; });
  }

  void LogIn() {
    for (int32 tries = 0; tries < 3; tries++)
      if (LogInAtGateway() && EnterServer() && AskForRoles()) return;
    ADD_FAILURE() << "never got in";
  }

 private:
  bool LogInAtGateway() {
    if (game_->IsGateValid()) return true;
    std::optional<int32> result;
    game_->ConnectGateway("127.0.0.1", server_.GetPorts().gateway, [&](int32 rc) { result = rc; });
    return Play([&] { return result.has_value(); }) && result == 0;
  }
  bool EnterServer() {
    auto servers = AccountSystem::Instance();
    if (!Play([&] { return !servers->ServerList.empty() || !game_->IsGateValid(); }) || !game_->IsGateValid())
      return false;
    servers->SetChoseServer(servers->ServerList[0]);
    CClientSendMessage::SendEnterServerReq(servers->ChoseServer()->id);
    if (!Heard(MsgConst::Msg_SelectServer)) return false;
    game_->ConnectLogicServerLink();
    while (!Heard(MsgConst::Msg_ServerAuth)) {}
    return true;
  }
  bool AskForRoles() {
    CClientSendMessage::GameLogicProcessLayer()->SendNetMessage(CT_Account, CC_RoleCreatReq, MakeRole());
    CClientSendMessage::SendGetRoleListReq();
    return Heard(MsgConst::Msg_ServerRoleListEcho);
  }
  bool Heard(MsgConst event) {
    said_.erase(event);
    return Play([&] { return said_.contains(event) || !game_->IsGateValid(); }) && said_.contains(event);
  }

  struct MakeRole {
    std::string name = "Edda";
    int32 jobid = 1003;
    void Fields(FieldList& f) { f("name", name)("jobid", jobid); }
  };

  const LocalServer& server_;
  Handle<GameAppStateManager> game_ = GameAppStateManager::Instance();
  Map<MsgConst, Boxed> said_;
};

TEST(Login, LeadsToTheRoleList) {
  LocalServer server;
  Player player(server);
  player.LogIn();
  auto user = ProxyUser::Instance();
  EXPECT_FALSE(user->Token.empty());
  EXPECT_TRUE(Play([&] {
    CClientSendMessage::SendGetRoleListReq();
    return !user->CharacterInfoLst.empty();
  }));
  EXPECT_EQ(user->CharacterInfoLst.at(0).Name, "Edda");
}

}  // namespace
