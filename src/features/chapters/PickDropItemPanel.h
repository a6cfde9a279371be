#pragma once
#include "ui/ScreenBase.h"

// What lies on the ground around the hero, to be picked up.
class PickDropItemPanel : public ScreenBase {
 public:
  void PickAllItem() { NOT_SHOWN; }
  void HideEff(bool show) { NOT_SHOWN; }
};
