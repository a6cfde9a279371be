#pragma once
#include "ui/ScreenBase.h"

// The story has come to its end.
class GameOverScreen : public ScreenBase {
 public:
  static void CheckShowGameOverScreen() { NOT_SHOWN; }  // opens it when the last level has just been passed
};
