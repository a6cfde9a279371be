#pragma once
#include "ui/ScreenBase.h"

// Offers that last only for a while.
class AdvertGiftScreen : public ScreenBase {
 public:
  static inline int32 OpenType = 0;  // 0: pushed gifts, 4: the package of the draws
};
