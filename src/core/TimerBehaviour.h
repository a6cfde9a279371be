#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/Singletons.h"

// Timers by key, several under one key if need be. Also the host of routines that outlive screens and scenes.
class TimerBehaviour final : public BehaviorSingleton<TimerBehaviour> {
 public:
  static inline bool isPause = false;  // no timer advances, those in real time neither

  // Waits, then calls onTimer `count` times, each when more than `repeatRate` has passed, and `callback` at the end.
  void StartTimer(float delayTime, float repeatRate, int32 count, Action<> onTimer, Action<> callback,
                  bool ignoreTimeScale, std::string key);
  static void After(float seconds, Action<> then, bool ignoreTimeScale = true, std::string key = "TimerBehavior");
  void RemoveTimer(std::string_view key);
  void EndTimer(std::string_view key);  // with its callback
  bool IsExecuting(std::string_view key) const;

  void Awake() override;
  void Update() override;

 private:
  struct TimerData;
  std::vector<std::shared_ptr<TimerData>> timers_;
};
