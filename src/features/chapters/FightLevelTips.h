#pragma once
#include <string>

#include "Forward.h"
#include "ui/ScreenBase.h"

// Compares the hero with what the level asks for.
class FightLevelTips : public ScreenBase {
 public:
  void ShowNormalTips(const std::string& level, int32 battleLevel, Ptr<Data::BattleRating> rating) { NOT_SHOWN; }
  // Asks whether he goes there all the same.
  void ShowBtnTips(const std::string& level, int32 battleLevel, Ptr<Data::BattleRating> rating, Action<> yes) {
    NOT_BUILT;
  }
};
