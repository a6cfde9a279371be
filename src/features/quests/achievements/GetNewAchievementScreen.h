#pragma once
#include <string>

#include "Forward.h"
#include "ui/Screen.h"

class AchievementCardControl;

// Announces an achievement or a badge for a few seconds while the game goes on.
class GetNewAchievementScreen final : public Screen<AchievementCardControl> {
 public:
  static constexpr const char* kTimer = "getachievement";
  void UpdateCurrInfo(const Data::Achievement& info, const std::string& tips);  // empty tips: the usual words
  void EnableJoystick(bool) override {}

 private:
  void ShowAchievement(const Data::Achievement& info);
  void ShowBadge(const Data::Achievement& info);
  void ShowNext();
};
