#pragma once
#include "lang/Abandon.h"
#include "lang/Types.h"

// What the player has set, and a few things remembered from day to day.
class GameSystemSetting {
 public:
  static void OnUpdateSeverTime(int64 severTime) { NOT_SHOWN; }  // a new day lets the shop advertise again
};
