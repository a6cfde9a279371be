#pragma once
#include "ui/ScreenBase.h"

// The season: its levels, rewards and quests.
class PassportScreen : public ScreenBase {
 public:
  static inline int32 openType = 0;    // page that it opens on: 1 daily, 2 challenges
  static inline int32 targetItem = 0;  // reward to be shown
};
