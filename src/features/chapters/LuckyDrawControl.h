#pragma once

// The wheel at the end of a level.
class LuckyDrawControl {
 public:
  static inline bool isLuckState = false;  // it turns; fights stand still
};
