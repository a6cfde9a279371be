#pragma once
#include "features/challenges/gods/GodBattleScreen.h"

// The battle against a god that this client fights alone. Nobody gets up again: the hero's death ends it.
class ChallengeGodOfflineFightingScreen final : public GodBattleScreen {
 public:
  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}
  void NotifyBattleResult();
  void RebornResult();

 private:
  float JoystickDelay() const override { return 0.5f; }
};
