#pragma once
#include <string>

#include "lang/Abandon.h"

// Plays a movie on the whole screen.
class MoviePlayScreen {
 public:
  static inline bool isPlayMovie = false;
  static void PlayMoive(const std::string& name, float delay) { NOT_SHOWN; }
};
