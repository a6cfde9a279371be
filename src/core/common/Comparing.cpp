/*
 * Compares floats with a tolerance, so near values count as equal, and writes the current time
 * with milliseconds.
 */
#include "core/common/Comparing.h"

#include "core/time/DateTime.h"

namespace CommonUtil {

int32 CompareFloat(float a, float b) {
  if (std::abs(a - b) < 0.0001f) return 0;
  return (a > b) - (a < b);
}

std::string GetCurrTime() {
  DateTime now = DateTime::Now();
  return now.Format("HH:mm:ss ") + Padded(now.Millisecond(), 4);
}

}  // namespace CommonUtil
