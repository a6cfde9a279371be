#pragma once
#include "ui/ScreenBase.h"

// What can be bought between the layers of a trial.
class TheTrialOfBraveStoreScreen : public ScreenBase {
 public:
  void UpdateStore() { NOT_SHOWN; }
  void UpdateGold() { NOT_SHOWN; }
  void UpdateBuffHave() { NOT_SHOWN; }
  void UpdateHpEnergy() { NOT_SHOWN; }
};
