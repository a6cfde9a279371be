#pragma once
#include <string>

#include "lang/Abandon.h"

class ShakeManager {
 public:
  static void InitShake() { NOT_SHOWN; }
  static void Shake(const std::string& name, int shakeLevel) { NOT_SHOWN; }
};
