#pragma once
#include "ui/Screen.h"

class TeamBattleInstanceResultControl;

// The end of a team battle: won or lost, what it has given, and who did the damage. Without the server's word it is
// lost.
class TeamBattleInstanceResultScreen final : public Screen<TeamBattleInstanceResultControl> {
 public:
  void OnLoadSuccess() override;

 private:
  Routine ShowBanner();
  void ShowRewardPanel();
  void ShowClearanceTime();
  void OnClickOnceMore();
  void FightOnceMore();
  void BackToCity(int32 backToWorld);
};
