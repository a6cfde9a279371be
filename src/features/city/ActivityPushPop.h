#pragma once
#include "features/city/MainCityPushPop.h"

// Tells of an event.
class ActivityPushPop : public MainCityPushPop {
 public:
  static inline bool havePop = false;  // the city has offered something in this run
};
