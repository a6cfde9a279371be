#pragma once
#include "core/Singletons.h"

// The bar on which announcements run through.
class BroadcastManager final : public BehaviorSingleton<BroadcastManager> {
 public:
  void ShowBroadcast(bool show) { NOT_SHOWN; }
  void PushServerMessage(const std::string& content, int32 priority, int32 playTimes) { NOT_SHOWN; }
  void Awake() override { AwakeDontDestroyOnLoad(); }
};
