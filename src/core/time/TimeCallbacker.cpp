/*
 * Adds up frame times in two counters and runs what is due by its own counter.
 */
#include "core/time/TimeCallbacker.h"

#include "core/TimerBehaviour.h"
#include "engine/scene/Time.h"

int32 TimeCallbacker::Timer(float delay, Action<> callback, bool isUnscaledTime) {
  if (!callback) return 0;
  if (delay == 0) {
    callback();
    return 0;
  }
  TimerBehaviour::Instance();  // ticks from now on
  float now = isUnscaledTime ? unscaledTimeCounter_ : timeCounter_;
  // Due times are absolute: at counter 12.5 a delay of 2 is stored as 14.5.
  callbacks_[++lastIndex_] = {isUnscaledTime, now + delay, std::move(callback)};
  return lastIndex_;
}
void TimeCallbacker::RemoveTimer(int32 index) { callbacks_.erase(index); }

void TimeCallbacker::Tick() {
  timeCounter_ += Time::deltaTime;
  unscaledTimeCounter_ += Time::unscaledDeltaTime;
  if (callbacks_.empty()) return;
  // Copied out first, since a callback may call Timer or RemoveTimer and change callbacks_ during
  // the walk.
  Map<int32, Action<>> triggered;
  for (auto& [index, entry] : callbacks_)
    if (entry.callbackTime <= (entry.isUnscaledTime ? unscaledTimeCounter_ : timeCounter_))
      triggered[index] = entry.callback;
  for (auto& [index, callback] : triggered) {
    Guard("timer", [&] { callback(); });
    callbacks_.erase(index);
  }
}

void TimeCallbacker::Reset() { *this = TimeCallbacker(); }
