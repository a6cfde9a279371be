#pragma once
#include "ui/Screen.h"

class TeamBattleNewSeasonControl;

// The dates and bosses of a new season of team battles.
class TeamBattleNewSeasonScreen final : public Screen<TeamBattleNewSeasonControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void ShowBossList();
};
