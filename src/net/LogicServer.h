#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

enum class MsgConst : int32;

// The session at the chosen logic server: connects, greets it with the account, and from then on connects again for as
// long as it takes whenever the connection is lost. The role is logged in again then.
class LogicServer {
 public:
  explicit LogicServer(Handle<Component> owner) : owner(owner) {}  // runs the routines
  ~LogicServer() { End(); }

  // The callback gets how the first attempt has ended: 0; -1 without a connection, -2 refused, -3 lost. Until there is
  // a connection, a second start changes nothing.
  void Start(const std::string& ip, int32 port, Action<int32> callback);
  void End();
  bool IsServerValid() const { return isGreeting; }  // connected, and waits for the server's answer

  // What the player can be told of a lost connection; the battle stands still meanwhile.
  static void showReconnectTips(bool show);
  static void showReloginTips();

 private:
  Routine Connect(bool isAgain);
  void Greet();
  void LoginRoleAgain();
  void OnConnectMiss(const Message<MsgConst>& message);
  void Report(int32 rc);

  Handle<Component> owner;
  Action<int32> callback;
  std::string ip;
  int32 port = 0;
  Handle<RoutineRun> connectCoroutine;  // until the server has let the account in
  double restUntil = 0;
  bool isGreeting = false;
  bool isAccepted = false;
};
