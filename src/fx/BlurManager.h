#pragma once
#include "lang/Abandon.h"

class BlurManager {
 public:
  static void InitBlur() { NOT_SHOWN; }
};
