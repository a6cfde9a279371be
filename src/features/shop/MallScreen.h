#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// Three small shops in one screen.
class MallScreen : public ScreenBase {
 public:
  static void ShowDiamondMall() { NOT_SHOWN; }
  static void ShowTimeLimitMall() { NOT_SHOWN; }
  static void ShowMysteriousMall() { NOT_SHOWN; }
  void UpdateMallScreen(Proto::CS::ShopType type) { NOT_SHOWN; }
};
