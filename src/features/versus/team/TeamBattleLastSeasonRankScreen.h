#pragma once
#include "Forward.h"
#include "ui/Screen.h"
#include "ui/widgets/Cells.h"

class RankDetailItem;
class TeamBattleLastSeasonRankControl;

// How the last season of team battles has ended. The new one follows.
class TeamBattleLastSeasonRankScreen final : public Screen<TeamBattleLastSeasonRankControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void InitTabButton();
  void ShowMyRoleInfo();
  void RefreshRankInfo(int32 stage);
  void OnClickClose();
  Cells<RankDetailItem> rankList;
};
