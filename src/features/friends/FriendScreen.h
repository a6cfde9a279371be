#pragma once
#include "ui/ScreenBase.h"

// Friends, who wants to be one, and who is blocked.
class FriendScreen : public ScreenBase {
 public:
  // There is something new; the city's button shows it too.
  static inline bool S_BFirendListHaveNew = false, S_BFirendPowerHaveNew = false, S_BFirendApplyHaveNew = false,
                     S_BFirendBlackHaveNew = false;
  static void SetNew(bool& flag, bool isNew) {
    flag = isNew;
    NOT_SHOWN;
  }
};
