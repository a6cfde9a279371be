#pragma once
#include "ui/ScreenBase.h"

// What a fight shows in some modes beside the combat panel.
class ChallengeGodFightingScreen final : public ScreenBase {
 public:
  void OnHeroDie() { NOT_BUILT; }
};
class ChallengeGodOfflineFightingScreen final : public ScreenBase {};
class EndlessCloisterFightScreen final : public ScreenBase {
 public:
  void OnFightFinished() { NOT_BUILT; }
};
