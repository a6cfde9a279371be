#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "core/Singletons.h"
#include "engine/scene/Routine.h"

enum class MsgConst : int32;

// The connection to the battle server for fights across servers. Once it stands others use it; it isn't made anew when
// it gets lost.
class PVPServManager final : public BehaviorSingleton<PVPServManager> {
 public:
  void Begin(const std::string& ip, int32 port, Action<int32> callback);  // 0 once logged in, or -1
  void End();
  void Awake() override { AwakeDontDestroyOnLoad(); }

 private:
  Routine Connect(std::string ip, int32 port);
  void OnConnectMiss(const Message<MsgConst>& message);
  void StopListening();
  void ReportFinalResult(int32 rc);

  Action<int32> callback_;
  Handle<RoutineRun> connecting_;
};
