#pragma once
#include "lang/Handle.h"

// The combat panel: joystick, skills, gauges.
class FightUICommonPanel : public Object {
 public:
  static inline bool EnableHPLock = false;  // health that would fall below 0 is full again
  static inline bool EnableAIStop = false;  // new monsters stand still

  static constexpr const char* kPath = "$FightUICommon/FightUICommon.prefab";

  void showSickleNextBtn() { NOT_SHOWN; }
  void UpdateTreasureCount() { NOT_SHOWN; }
};
