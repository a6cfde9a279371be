#pragma once
#include "ui/ScreenBase.h"

// Over the fight controls of a duel.
class PVPFightScreen : public ScreenBase {
 public:
  void ReadyGame() { NOT_BUILT; }  // the count-down begins
  void EnableBattleUI(bool enable) { NOT_SHOWN; }
};
