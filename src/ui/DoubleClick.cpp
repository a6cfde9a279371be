#include "ui/DoubleClick.h"

#include "engine/scene/Time.h"

bool IsDoubleClick() {
  constexpr double kSoon = 0.5;  // s
  static double last = -1;
  const double since = Time::unscaledTime - last;
  if (since >= 0 && since < kSoon) return true;
  last = Time::unscaledTime;
  return false;
}
