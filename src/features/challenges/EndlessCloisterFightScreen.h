#pragma once
#include "ui/ScreenBase.h"

// Over the fight controls on a floor of the endless cloister.
class EndlessCloisterFightScreen : public ScreenBase {
 public:
  void StartBattle() { NOT_BUILT; }
  void OnFightFinished() { NOT_BUILT; }
  void OnClickContinue() { NOT_BUILT; }  // the next floor
};
