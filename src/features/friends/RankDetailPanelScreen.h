#pragma once
#include "ui/ScreenBase.h"

enum class RankType : int32 { CombatRank = 1, InstanceRank = 8 };

// Who is best at what.
class RankDetailPanelScreen : public ScreenBase {
 public:
  static void OpenRank(RankType type, int32 subMenu) { NOT_SHOWN; }
  static void OpenRankOne(RankType type) { NOT_SHOWN; }  // without the others
};
