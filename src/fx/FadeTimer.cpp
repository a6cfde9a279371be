/*
 * Keeps one endless timer under this object's own key, so a new start replaces the fade that still
 * runs.
 */
#include "fx/FadeTimer.h"

#include <limits>

#include "battle/skill/EnduranceTimer.h"

void FadeTimer::Start(Action<float> tick) {
  Stop();
  EnduranceTimer::Instance()->StartTimer(0, 0, std::numeric_limits<int32>::max(), std::move(tick), nullptr, true, key_);
}
void FadeTimer::Stop() {
  if (EnduranceTimer::Exists()) EnduranceTimer::Instance()->RemoveTimer(key_);
}
