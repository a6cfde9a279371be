#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/Singletons.h"

// Timers of fights by key, several under one key if need be. They outlive scenes.
class EnduranceTimer final : public BehaviorSingleton<EnduranceTimer> {
 public:
  static inline bool isPause = false;  // no timer advances

  // Waits, then calls onTimer `count` times with the time of the frame, each when more than `repeatRate` has passed,
  // and `callback` at the end. The first call comes in the frame after the delay.
  void StartTimer(float delayTime, float repeatRate, int32 count, Action<float> onTimer, Action<> callback,
                  bool ignoreTimeScale, std::string key);
  void RemoveTimer(std::string_view key);  // without its callback
  bool IsRunning(std::string_view key) const;
  void SetTimeDataIgnoreTimerScale(std::string_view partOfKey, bool ignoreTimeScale);

  size_t Count() const { return timers_.size(); }

  void Awake() override;
  void Update() override;

 private:
  struct TimerData;
  std::vector<std::shared_ptr<TimerData>> timers_;
};
