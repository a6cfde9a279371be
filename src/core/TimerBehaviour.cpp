/*
 * Runs keyed timers from the frame update. A timer first waits out its delay, then calls onTimer
 * until its count is used up, and ends through Stop, which fires the closing callback. Callbacks
 * may add or remove timers while the list is being walked, so the loops work on copies of the list
 * or of the shared pointers. RemoveTimer drops timers silently, EndTimer finishes them with their
 * callback.
 */
#include "core/TimerBehaviour.h"

#include <algorithm>

#include "engine/scene/Time.h"

// StartTimer fills the leading fields by position, so their order must match its initialiser.
struct TimerBehaviour::TimerData {
  std::string key;
  float timeDelay = 0;
  float repeatRate = 0;
  int32 timerCount = 0;
  Action<> onTimer, callback;
  bool ignoreTimerScale = false;

  float currentTimePast = 0;
  bool isStartTimer = false;  // the delay is over
  bool isExecuting = true;

  void Update();
  void Stop();
};

void TimerBehaviour::TimerData::Stop() {
  isExecuting = false;
  // Taken out before it runs, so a callback that comes back here cannot start itself again.
  auto last = std::exchange(callback, nullptr);
  Guard("timer", [&] { last(); });
}

void TimerBehaviour::TimerData::Update() {
  currentTimePast += ignoreTimerScale ? Time::unscaledDeltaTime : Time::deltaTime;
  if (!isStartTimer) {
    if (currentTimePast < timeDelay) return;
    isStartTimer = true;
    // With delay 1, rate 0.5 and 1.02 passed, this leaves 0.52, already above the rate.
    currentTimePast += repeatRate - timeDelay;  // the first tick comes with the next frame
    // A count of 0 makes a plain delay: onTimer is not called, just the callback.
    if (timerCount <= 0) Stop();
    return;
  }
  if (currentTimePast <= repeatRate || timerCount < 1) return;
  // Each tick waits for its frame. What it was too late counts for the next one; after a long frame there is one, too.
  currentTimePast = std::min(currentTimePast - repeatRate, repeatRate);
  timerCount--;
  Guard("timer", [&] { onTimer(); });
  if (timerCount == 0) Stop();
}

void TimerBehaviour::Awake() {
  AwakeDontDestroyOnLoad();
  // The flag is static and would otherwise outlast this object.
  AtReset([] { isPause = false; });
}

void TimerBehaviour::StartTimer(float delayTime, float repeatRate, int32 count, Action<> onTimer, Action<> callback,
                                bool ignoreTimeScale, std::string key) {
  timers_.push_back(std::make_shared<TimerData>(TimerData{std::move(key), delayTime, repeatRate, count,
                                                          std::move(onTimer), std::move(callback), ignoreTimeScale}));
}

void TimerBehaviour::After(float seconds, Action<> then, bool ignoreTimeScale, std::string key) {
  // Callers that give no key share the default one, so removing by it drops all of theirs.
  Instance()->StartTimer(seconds, 0, 0, nullptr, std::move(then), ignoreTimeScale, std::move(key));
}

void TimerBehaviour::RemoveTimer(std::string_view key) {
  std::erase_if(timers_, [&](auto& timer) { return timer->key == key; });
}
void TimerBehaviour::EndTimer(std::string_view key) {
  auto before = timers_;
  for (auto& timer : before)
    if (timer->key == key && timer->isExecuting) timer->Stop();
  std::erase_if(timers_, [](auto& timer) { return !timer->isExecuting; });
}
bool TimerBehaviour::IsExecuting(std::string_view key) const {
  // Searched from the end: among several timers with one key, the latest added decides.
  for (size_t i = timers_.size(); i-- > 0;)
    if (timers_[i]->key == key) return timers_[i]->isExecuting;
  return false;
}

void TimerBehaviour::Update() {
  if (isPause) return;
  // Backwards, so that erasing the current timer shifts just those already visited.
  for (size_t i = timers_.size(); i-- > 0;) {
    if (i >= timers_.size()) continue;  // a callback has removed some
    // This copy keeps the timer alive if its own callback removes it from the list.
    auto timer = timers_[i];
    timer->Update();
    if (!timer->isExecuting) std::erase(timers_, timer);
  }
  // Those of fighters that are gone would run on for nobody.
  std::erase_if(timers_, [](auto& timer) { return timer->onTimer.IsGone() && !timer->callback; });
}
