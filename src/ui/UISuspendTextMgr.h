#pragma once
#include <string>

#include "lang/Abandon.h"

// Short tips that float up and fade.
class UISuspendTextMgr {
 public:
  static void PushCommonTipText(const std::string& text, bool showInNPCCamera) { NOT_SHOWN; }
};
