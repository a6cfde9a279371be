#pragma once
#include "core/DateTime.h"
#include "core/Singletons.h"

// The player's account as the rest of the client sees it.
class ProxyUser final : public BehaviorSingleton<ProxyUser> {
 public:
  static bool UseSDKLogin() { NOT_BUILT; }  // through the platform's own accounts
  static int32 ReturnWeeks() {              // by the device's clock, Monday is 1 and Sunday 7
    const int32 day = DateTime::Now().DayOfWeek();
    return day ? day : 7;
  }
};
