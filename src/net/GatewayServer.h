#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

enum class MsgConst : int32;

// The session at the gateway: connects and logs the account in.
class GatewayServer {
 public:
  static constexpr const char* kWait = "NetPlay.ConnectServer_Gateway";  // the player's, while it connects and logs in

  explicit GatewayServer(Handle<Component> owner) : owner(owner) {}  // runs the routines
  ~GatewayServer() { End(); }

  // The callback gets 0 once the account is logged in, or when there is none to log in; -1 without a connection, -2
  // when it was refused. Of two attempts the later one counts. Who has a login of his own asks for the connection only.
  void Start(const std::string& ip, int32 port, Action<int32> callback, bool logsIn = true);
  void End();
  // Calls it at once, or when the account is logged in again: the connection may have been lost while he played.
  static void Reach(Action<> call);
  bool IsServerValid() const { return innerState == Connected || innerState == LoggedIn; }
  bool isAway = false;  // the last attempt has found nobody there

 private:
  enum InnerStateEnum { Null, Connecting, Connected, LoggingIn, LoggedIn };

  Routine Connect(std::string ip, int32 port, bool logsIn);
  void Login();
  void OnConnectMiss(const Message<MsgConst>& message);
  void Report(int32 rc);

  Handle<Component> owner;
  Action<int32> callback;
  Handle<RoutineRun> connectCoroutine;
  InnerStateEnum innerState = Null;
};
