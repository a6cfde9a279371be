#pragma once
#include "ui/ScreenBase.h"

// The map of a world: its chapters, their levels, and what happens there.
class LevelSelectPanel : public ScreenBase {
 public:
  void UpdateRandomEvent() { NOT_SHOWN; }
  void UpdateHookRewards() { NOT_SHOWN; }  // on the chapter's map too
};
