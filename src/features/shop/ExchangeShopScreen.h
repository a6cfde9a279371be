#pragma once
#include "ui/ScreenBase.h"

// Shops that trade items for items.
class ExchangeShopScreen : public ScreenBase {
 public:
  static inline int32 currSelectShotType = 0;  // of the shop shown
  void SwitchToSoulCores() { NOT_SHOWN; }      // if it may change its page now
};
