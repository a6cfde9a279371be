#pragma once
#include "lang/Statics.h"
#include "ui/ScreenBase.h"

// Offers that last only for a while.
class AdvertGiftScreen : public ScreenBase {
 public:
  static inline int32 OpenType = 0;  // 0: pushed gifts, 2: that of the draws, 3: the guided one, 4: the draws' package

  // An offer that waits for the player to finish what he does. It runs once.
  static Action<>& advertGiftCallback() { return Global<Pending>().callback; }
  static void RunPending() { std::exchange(advertGiftCallback(), nullptr)(); }

 private:
  struct Pending {
    Action<> callback;
  };
};
