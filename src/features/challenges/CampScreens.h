#pragma once
#include "ui/ScreenBase.h"

// The role's camp, and the choice of one.
class CampScreen : public ScreenBase {
 public:
  void Refresh() { NOT_SHOWN; }
};
