#pragma once
#include "ui/ScreenBase.h"

// The shop for what money buys.
class PayShopScreen : public ScreenBase {
 public:
  static inline int32 defaultIndex = 1;  // page that it opens on; then the page shown
  bool canRefresh = false;
  void SelectSecondaryPage(int32 page) { NOT_SHOWN; }  // 1 daily goods, 2 high funds
  void SelectMainPage(int32 page) { NOT_BUILT; }
  void InitBackScreen(Handle<SceneObject> screen) { NOT_BUILT; }  // comes back when the shop closes
};
