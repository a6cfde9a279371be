#pragma once
#include <string>

#include "lang/Action.h"

// The screen manager.
class GameUIRoots {
 public:
  static void ShowDefDialog(const std::string& text, Action<> onYes) { NOT_BUILT; }
};
