#pragma once
#include "ui/ScreenBase.h"

struct LoadFashionInfo;

enum class FashionShowType : int32 { Self, OtherPlayer, Monster };

// The wardrobe: one's own, or what somebody else wears.
class FashionScreen : public ScreenBase {
 public:
  FashionShowType showType = FashionShowType::Self;
  int32 roleId = 0, skillType = 0;  // job and style
  Shared<LoadFashionInfo> otherFashionInfo;

  // For another's: before it has loaded.
  void SetRoleFashionInfo(FashionShowType type, int32 job, int32 style, Shared<LoadFashionInfo> fashion) {
    showType = type;
    roleId = job;
    skillType = style;
    otherFashionInfo = fashion;
  }
};
