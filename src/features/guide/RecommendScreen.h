#pragma once
#include "lang/Map.h"
#include "ui/ScreenBase.h"

// Ways to grow stronger, and where missing items come from.
class RecommendScreen : public ScreenBase {
 public:
  static void OpenRecommendScreenByItemId(int32 itemId) { NOT_SHOWN; }
  static int32 CheckConsumeEnough(const Map<int32, int32>& consumeDic);  // the first item of which there are too few
};
