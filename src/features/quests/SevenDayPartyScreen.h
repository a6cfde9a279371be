#pragma once
#include "ui/ScreenBase.h"

// Tasks and rewards of a role's first seven days.
class SevenDayPartyScreen : public ScreenBase {
 public:
  void RefreshContent() { NOT_SHOWN; }
};
