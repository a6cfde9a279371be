#pragma once
#include "ui/ScreenBase.h"

// The book of play modes.
class InstanceEntranceScreen : public ScreenBase {
 public:
  static inline int32 cur_page = 1;  // that it opens on
  void ScreenShow(bool show) { NOT_SHOWN; }
  void TittleCloseShow() { NOT_SHOWN; }
};
