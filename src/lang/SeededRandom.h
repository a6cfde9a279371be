#pragma once
#include "lang/Types.h"

// Draws that must agree on every device for the same seed. For everything else see engine/scene/Random.h.
class SeededRandom {
 public:
  explicit SeededRandom(int32 seed);
  int32 Next();                        // 0 up to the largest int32, that one excluded
  int32 Range(int32 low, int32 high);  // high excluded; low when they are equal

 private:
  int32 state_[56] = {};  // 1 to 55 take part
  int a_ = 0;
  int b_ = 21;
};
