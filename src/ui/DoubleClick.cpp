/*
 * Measures unscaled time since the last click that counted; a refused click doesn't move that
 * moment, so refusals can't chain endlessly.
 */
#include "ui/DoubleClick.h"

#include "engine/scene/Time.h"
#include "lang/Statics.h"

static constexpr double kSoon = 0.5;  // s

bool IsDoubleClick() {
  static double last = -1;
  const double since = Time::unscaledTime - last;
  if (since >= 0 && since < kSoon) return true;
  last = Time::unscaledTime;
  AtReset([] { last = -1; });
  return false;
}

bool IsSoonAfter(double moment) { return Time::unscaledTime - moment < kSoon; }
