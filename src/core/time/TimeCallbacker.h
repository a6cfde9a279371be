#pragma once
#include "core/Singletons.h"

// Delayed calls by number, in game time or real time.
class TimeCallbacker {
 public:
  static Ptr<TimeCallbacker> Instance() { return Singleton<TimeCallbacker>::Instance(); }

  // The number for RemoveTimer, from 1 on. Without delay the call comes at once and the answer is 0.
  int32 Timer(float delay, Action<> callback, bool isUnscaledTime);
  void RemoveTimer(int32 index);
  void Tick();  // once a frame; TimerBehaviour does it
  void Reset();

 private:
  struct InvokeTimerCallback {
    bool isUnscaledTime = false;
    float callbackTime = 0;
    Action<> callback;
  };
  int32 lastIndex_ = 0;
  float timeCounter_ = 0;
  float unscaledTimeCounter_ = 0;
  Map<int32, InvokeTimerCallback> callbacks_;
};
