#pragma once
#include "lang/Abandon.h"

class ShakeManager {
 public:
  static void InitShake() { NOT_SHOWN; }
};
