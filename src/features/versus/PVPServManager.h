#pragma once
#include "core/Singletons.h"

// The connection to the battle server for fights across servers.
class PVPServManager final : public BehaviorSingleton<PVPServManager> {
 public:
  void Begin(const std::string& ip, int32 port, Action<int32> callback) { NOT_BUILT; }  // 0 once connected, or -1
  void Awake() override { AwakeDontDestroyOnLoad(); }
};
