#pragma once
#include "ui/ScreenBase.h"

// Tells what a new level brings.
class RoleLevelUpScreen final : public ScreenBase {
 public:
  static inline bool isShow = false;  // asked for and not closed yet
  static void SetPrevPanel(Handle<SceneObject> panel) { NOT_SHOWN; }
  void ShowLevelUpInFight() { NOT_SHOWN; }
  void ShowLevelUpInMainCity() { NOT_SHOWN; }
};
