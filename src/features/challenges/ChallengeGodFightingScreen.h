#pragma once
#include "ui/ScreenBase.h"

// Over the fight controls in the god challenge.
class ChallengeGodFightingScreen : public ScreenBase {
 public:
  void SetAutoReviveTime(int32 seconds) { NOT_SHOWN; }
};
