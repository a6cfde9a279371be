#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// Offers that last only for a while.
class AdvertGiftScreen : public ScreenBase {
 public:
  static inline int32 OpenType = 0;  // 0: pushed gifts, 1: the latest of them, 2 to 4: the package of the draws
  static inline Action<> advertGiftCallback;  // opens it, once whoever holds it has the player's eyes free
  void UpdateGiftBuyRes(Shared<Proto::CS::ResAdvertGiftBuy> reply) { NOT_SHOWN; }
};
