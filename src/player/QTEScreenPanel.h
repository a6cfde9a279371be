#pragma once
#include <vector>

#include "ui/ScreenBase.h"

struct QuickHitData;
struct SeriesHitPointData;
struct SliderData;

// The screen on which tests of quickness appear.
class QTEScreenPanel final : public ScreenBase {
 public:
  // Those of story movies; it tells by Msg_Story_QTE_Success and Msg_Story_QTE_Fail how they end.
  void EnterStoryQuickHit(const QuickHitData& data) { NOT_SHOWN; }
  void EnterStorySeriesHit(const std::vector<SeriesHitPointData>& points) { NOT_SHOWN; }
  void EnterStorySlider(const SliderData& data) { NOT_SHOWN; }
};
