#pragma once
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "localserver/LocalServer.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Levels.h"
#include "net/send/Login.h"
#include "tests/StarterContent.h"
#include "tests/net/Play.h"

// Until the server has answered all that it has been asked.
inline void Settle() {
  auto before = Store()->LastServerTime;
  CClientSendMessage::SendSyncServerTimeReq();
  Play([&] { return Store()->LastServerTime != before; });
}

// A level, as the server sees it: nothing of it is loaded.
inline bool EnterLevel(int32 level) {
  const std::string before = Store()->InstanceSpaceId;
  Store()->SetInstEnterId(level);
  CClientSendMessage::SendInstanceEnter();
  return Play([&] { return Store()->InstanceSpaceId != before; });
}

// A started game in which a hero of the local server is logged in.
class LoggedIn : public StarterContent {
 protected:
  void SetUp() override {
    using namespace Proto::CS;
    StarterContent::SetUp();
    GameAppStateManager::Instance();  // runs the connections
    auto logic = CClientSendMessage::GameLogicProcessLayer();
    logic->ConnectToServer("127.0.0.1", Logic());
    Play([&] { return logic->IsConnected(); });
    ProxyUser::Instance()->Token = Who().token;
    logic->SendNetMessage(CT_System, CC_SyncPvReq, Who());
    logic->SendNetMessage(CT_Account, CC_RoleCreatReq, Hero());
    logic->SendNetMessage(CT_Account, CC_RoleLoginReq, Chosen());
  }
  struct Account {
    std::string acc = "anna", token;
    void Fields(FieldList& f) { f("acc", acc)("token", token); }
  };
  struct NewRole {
    std::string name = "Edda";
    int32 jobid = 1003;
    void Fields(FieldList& f) { f("name", name)("jobid", jobid); }
  };
  struct ChosenRole {
    std::string charid = "10001";
    void Fields(FieldList& f) { f("charid", charid); }
  };
  // Who plays, and where: here, unless a test says otherwise.
  virtual int32 Logic() const { return server.GetPorts().logic; }
  virtual Account Who() const { return {.token = server.TokenOf("anna")}; }
  virtual NewRole Hero() const { return {}; }
  virtual ChosenRole Chosen() const { return {}; }

  LocalServer server;
};
