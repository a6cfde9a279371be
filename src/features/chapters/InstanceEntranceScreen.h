#pragma once
#include "ui/ScreenBase.h"

// The book of play modes.
class InstanceEntranceScreen : public ScreenBase {
 public:
  void ScreenShow(bool show) { NOT_SHOWN; }
  void TittleCloseShow() { NOT_SHOWN; }
};
