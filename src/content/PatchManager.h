/*
 * Declares a singleton with a single hook that takes no arguments.
 */
#pragma once
#include "core/Singletons.h"

class PatchManager final : public MonoSingleton<PatchManager> {
 public:
  void OnIncreaseDetailProgressBar() { NOT_SHOWN; }
};
