#pragma once
#include <string>

#include "lang/Abandon.h"

enum class UISoundID : int;

class SoundManager {
 public:
  static void PlayUISound(UISoundID sound) { NOT_SHOWN; }
  static void PlaySound(int sound) { NOT_SHOWN; }                     // a row of the sound table
  static void PlaySound(const std::string& soundName) { NOT_SHOWN; }  // by its name there
};
