#pragma once
#include "ui/ScreenBase.h"

// What the player has achieved, by category.
class AchievementScreen : public ScreenBase {
 public:
  void UpdateAchievementTypesDes() { NOT_SHOWN; }  // of the category in front
  void UpdatachievemenItemDes() { NOT_SHOWN; }
};
