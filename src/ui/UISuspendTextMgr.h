#pragma once
#include <string>

#include "lang/Abandon.h"
#include "lang/Types.h"

enum class SuspendTextColor : int32 { SuspendTextColor_Green, SuspendTextColor_Red };  // up and down

// Short tips that float up and fade.
class UISuspendTextMgr {
 public:
  // An attribute has changed; its type is a number of Proto::CS::EquipWashType.
  static void PushAttrTipText(float oldValue, float newValue, int32 type, SuspendTextColor color,
                              bool showInNPCCamera) {
    NOT_SHOWN;
  }
  static void PushCommonTipText(const std::string& text, bool showInNPCCamera) { NOT_SHOWN; }
};
