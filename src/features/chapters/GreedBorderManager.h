#pragma once
#include "lang/Abandon.h"

// The land of lust: monsters for so long, and a score.
class GreedBorderManager {
 public:
  static void OpenManager() { NOT_SHOWN; }
};
