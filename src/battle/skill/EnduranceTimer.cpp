/*
 * Runs keyed timers once a frame, in scaled or real time. StartTimer only appends to the list,
 * Update advances the running entries, and those that were removed, have finished or have lost
 * their listener are dropped at the end of the frame. Stopping therefore only clears a flag, which
 * makes it possible from within a timer's own callback.
 */
#include "battle/skill/EnduranceTimer.h"

#include "engine/scene/Time.h"

struct EnduranceTimer::TimerData {
  std::string timerKey;
  float timeDelay = 0;
  float repeatRate = 0;
  int32 timerCount = 0;
  Action<float> onTimer;
  Action<> callback;
  bool ignoreTimerScale = false;

  float currentTimePast = 0;
  bool isStartTimer = false;  // the delay is over
  bool isExcute = true;

  void Update() {
    const float deltaTime = ignoreTimerScale ? Time::unscaledDeltaTime : Time::deltaTime;
    currentTimePast += deltaTime;
    if (!isStartTimer) {
      if (currentTimePast < timeDelay) return;
      isStartTimer = true;
      // Any time that passes in the next frame is now more than the interval, so the first call
      // comes then.
      currentTimePast = repeatRate;
      if (timerCount <= 0) Finish();
      return;
    }
    // More than the interval, not equal: in scaled time a frozen game calls nothing, even at an
    // interval of 0.
    if (currentTimePast <= repeatRate || timerCount < 1) return;
    // The surplus is dropped: at 0.1 s and frames of 0.03 s a call comes every 0.12 s.
    currentTimePast = 0;
    timerCount--;
    Guard("timer", [&] { onTimer(deltaTime); });
    // onTimer may have removed its own timer, which then ends without the callback.
    if (timerCount == 0 && isExcute) Finish();
  }
  void Finish() {
    isExcute = false;
    auto last = std::exchange(callback, nullptr);
    Guard("timer", [&] { last(); });
  }
};

void EnduranceTimer::Awake() {
  AwakeDontDestroyOnLoad();
  AtReset([] { isPause = false; });
}

void EnduranceTimer::StartTimer(float delayTime, float repeatRate, int32 count, Action<float> onTimer,
                                Action<> callback, bool ignoreTimeScale, std::string key) {
  timers_.push_back(std::make_shared<TimerData>(TimerData{std::move(key), delayTime, repeatRate, count,
                                                          std::move(onTimer), std::move(callback), ignoreTimeScale}));
}

// It leaves the list with the next frame: one may be running right now.
void EnduranceTimer::RemoveTimer(std::string_view key) {
  for (auto& timer : timers_)
    if (timer->timerKey == key) timer->isExcute = false;
}

bool EnduranceTimer::IsRunning(std::string_view key) const {
  return std::ranges::any_of(timers_, [&](auto& timer) { return timer->isExcute && timer->timerKey == key; });
}

void EnduranceTimer::SetTimeDataIgnoreTimerScale(std::string_view partOfKey, bool ignoreTimeScale) {
  // Matches anywhere in the key: "StaggerTimer" also finds "BossStaggerTimer0".
  for (auto& timer : timers_)
    if (timer->timerKey.find(partOfKey) != std::string::npos) timer->ignoreTimerScale = ignoreTimeScale;
}

// From the last to the first: what a callback starts waits for the next frame.
void EnduranceTimer::Update() {
  if (isPause) return;
  for (size_t i = timers_.size(); i-- > 0;) {
    // A copy of the pointer, as a callback that starts a timer may make the vector move its
    // elements.
    const auto timer = timers_[i];
    if (timer->isExcute) timer->Update();
  }
  // Gauges of fighters that are gone leave theirs running.
  std::erase_if(timers_, [](auto& timer) { return !timer->isExcute || (timer->onTimer.IsGone() && !timer->callback); });
}
