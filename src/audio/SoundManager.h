#pragma once
#include "lang/Abandon.h"

enum class UISoundID : int;

class SoundManager {
 public:
  static void PlayUISound(UISoundID sound) { NOT_SHOWN; }
};
