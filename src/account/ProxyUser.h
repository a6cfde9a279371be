#pragma once
#include "core/Singletons.h"

// The player's account as the rest of the client sees it.
class ProxyUser final : public BehaviorSingleton<ProxyUser> {
 public:
  static bool UseSDKLogin() { NOT_BUILT; }  // through the platform's own accounts
};
