/*
 * Lets callers compile with or without the trial screen's header; without it the calls are
 * NOT_BUILT.
 */
#pragma once
#include "ui/GameUIRoots.h"
#if __has_include("features/trial/TheTrialOfBraveScreen.h")
#include "features/trial/TheTrialOfBraveScreen.h"
#else
#include "ui/ScreenBase.h"
class TheTrialOfBraveScreen : public ScreenBase {
 public:
  void ClientInroomAtTTOB() { NOT_BUILT; }
  void RemoveRoomer() { NOT_BUILT; }
  void OutRoom() { NOT_BUILT; }
};
#endif
