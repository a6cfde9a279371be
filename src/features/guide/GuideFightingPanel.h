#pragma once
#include "ui/ScreenBase.h"

// Teaches one button of the combat panel after another, over the panel itself.
class GuideFightingPanel : public ScreenBase {
 public:
  bool B_ShowBtn = true;  // the player sees its buttons
  void OnGuideFinish(bool isDone) { NOT_SHOWN; }
  void AddListenerFight() { NOT_SHOWN; }
  void UpdateShowKillBtn(bool show) { NOT_SHOWN; }
};
