#pragma once
#include "lang/Abandon.h"
#include "ui/ScreenBase.h"

// Films that explain something.
class GuideMovieScreen : public ScreenBase {
 public:
  void UpdateSpecialVideo(int32 soulCore) { NOT_SHOWN; }  // the one that a version has for it
};
