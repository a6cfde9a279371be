#pragma once
#include "ui/ScreenBase.h"

// What lies over the city: the doors to all features.
class MainCityScreen : public ScreenBase {
 public:
  static inline bool backToSelectLevel = false;  // the player comes back from a level that was chosen there

  void ShowMaincityScreen(bool show) { NOT_SHOWN; }  // whoever hides it shows it again
  void CheckToast() { NOT_SHOWN; }
};
