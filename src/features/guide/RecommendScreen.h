#pragma once
#include "ui/ScreenBase.h"

// Ways to grow stronger, and where missing items come from.
class RecommendScreen : public ScreenBase {
 public:
  static void OpenRecommendScreenByItemId(int32 itemId) { NOT_SHOWN; }
};
