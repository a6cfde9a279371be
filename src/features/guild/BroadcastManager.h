#pragma once
#include <string>

#include "core/Singletons.h"

// The bar on which announcements run through.
class BroadcastManager final : public BehaviorSingleton<BroadcastManager> {
 public:
  void PushServerMessage(const std::string& text, int32 priority, int32 count) { NOT_SHOWN; }
  void LoadAllLocalMessage() { NOT_SHOWN; }  // those of the notice table
  void ShowBroadcast(bool show) { NOT_SHOWN; }
  void Awake() override { AwakeDontDestroyOnLoad(); }
};
