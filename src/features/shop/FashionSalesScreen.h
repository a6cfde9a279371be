#pragma once
#include "ui/ScreenBase.h"

// Fashions and lottery tickets for money.
class FashionSalesScreen : public ScreenBase {
 public:
  static Handle<FashionSalesScreen> Opened() { return nullptr; }  // no screen is made of it yet
  void updateLotteryNum() { NOT_SHOWN; }
};
