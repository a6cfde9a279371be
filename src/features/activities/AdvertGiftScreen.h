#pragma once
#include "Forward.h"
#include "lang/Statics.h"
#include "ui/ScreenBase.h"

// Offers that last only for a while.
class AdvertGiftScreen : public ScreenBase {
 public:
  // 0: pushed gifts, 1: the latest of them, 2: that of the draws, 3: the guided one, 4: the draws' package
  static inline int32 OpenType = 0;

  // An offer that waits for the player to finish what he does. It runs once.
  static Action<>& advertGiftCallback() { return Global<Pending>().callback; }
  static void RunPending() { std::exchange(advertGiftCallback(), nullptr)(); }

  void UpdateGiftBuyRes(Shared<Proto::CS::ResAdvertGiftBuy> reply) { NOT_SHOWN; }

 private:
  struct Pending {
    Action<> callback;
  };
};
