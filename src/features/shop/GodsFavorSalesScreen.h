#pragma once
#include "ui/ScreenBase.h"

// Favour of the gods for money.
class GodsFavorSalesScreen : public ScreenBase {
 public:
  void updateBottleCount() { NOT_SHOWN; }
};
