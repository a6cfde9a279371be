#pragma once
#include <string>

#include "lang/Action.h"
#include "lang/Types.h"

// One fade after another, by the clock of fights: in real time, but still while they are paused.
class FadeTimer {
 public:
  FadeTimer() : key_("FadeTimer" + std::to_string(count_++)) {}
  void Start(Action<float> tick);  // every frame from the next one on, with its length in s; in place of the last one
  void Stop();

 private:
  static inline int32 count_ = 0;
  const std::string key_;
};
