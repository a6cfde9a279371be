#pragma once
#include <string>

#include "core/Singletons.h"

// The way to the platform that the game runs on. It asks once and keeps the answers.
class PlatformInteraction {
 public:
  static Ptr<PlatformInteraction> Instance() { return Singleton<PlatformInteraction>::Instance(); }

  std::string GetDeviceId() { NOT_BUILT; }  // of the platform's account SDK; empty when it has none
  void Refresh() { NOT_SHOWN; }             // asks again for what depends on the channel
  bool IsPrd() { NOT_BUILT; }               // a release, not a trial
  int32 GameChannelId() { NOT_BUILT; }
  std::string GameChannelName() { NOT_BUILT; }
  std::string FullUIVersionName() { NOT_BUILT; }
  std::string FullControlVersionName() { NOT_BUILT; }  // "1.2.3.45"
};
