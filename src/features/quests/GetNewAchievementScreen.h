#pragma once
#include "ui/ScreenBase.h"

// Announces an achievement for a few seconds while the game goes on.
class GetNewAchievementScreen : public ScreenBase {
 public:
  static constexpr const char* kTimer = "getachievement";
};
