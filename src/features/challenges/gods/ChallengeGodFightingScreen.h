#pragma once
#include "features/challenges/gods/GodBattleScreen.h"

// The battle of a team on the battle server. The hero can get up again, for diamonds or when his time has come.
class ChallengeGodFightingScreen final : public GodBattleScreen {
 public:
  void OnLoadSuccess() override;

  void NotifyFightStart();
  void NotifyRoomUpdate();
  void NotifyRoleReviveInfo();
  void NotifyBattleResult();
  void OnHeroDie();
  void UpdateAutoRebornLeftTime(int32 seconds);
  void RebornResult(bool isSuccess);

 private:
  float JoystickDelay() const override { return 3; }
  void Reborn(bool forJewels);
};
