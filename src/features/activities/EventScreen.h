#pragma once
#include "features/activities/ActivityEventSID.h"
#include "ui/ScreenBase.h"

// Events, each on a page of its own.
class EventScreen : public ScreenBase {
 public:
  static inline ActivityEventSID OpenningPage = ActivityEventSID::None;  // that it opens on
  void SelectLeftMenu(ActivityEventSID page) { NOT_SHOWN; }
  void SelectEvent(ActivityEventSID page) { NOT_SHOWN; }
};
