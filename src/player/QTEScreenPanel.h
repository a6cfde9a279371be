#pragma once
#include <vector>

#include "core/MsgConst.h"
#include "ui/Screen.h"

class ActionQuickHitQTEEventData;
class ActionSeriesHitQTEEventData;
class ActionSliderQTEEventData;
class QTEScreenControl;
struct QuickHitData;
struct SeriesHitPointData;
struct SliderData;

// The screen on which tests of quickness appear.
class QTEScreenPanel final : public Screen<QTEScreenControl> {
 public:
  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // it stays in use

  // Those of a fight, which tell by Msg_Action_QTE_Success and Msg_Acion_QTE_Fail how they end.
  void EnterActionQuickHit(const ActionQuickHitQTEEventData& data);
  void EnterActionSeriesHit(const ActionSeriesHitQTEEventData& data);
  void EnterActionSlier(const ActionSliderQTEEventData& data);
  void ExitActionQuickHit();
  void ExitActionSeriesHit();
  void ExitActionSlier();
  // Only looks like one. The place: "x,y,z"; empty: where it is.
  void StartActionQuickHitFakeQTE(float duration, const std::string& posString);

  // Those of story movies; they tell by Msg_Story_QTE_Success and Msg_Story_QTE_Fail how they end.
  void EnterStoryQuickHit(const QuickHitData& data);
  void EnterStorySeriesHit(const std::vector<SeriesHitPointData>& points);
  void EnterStorySlider(const SliderData& data);
  void ExitStory();  // without a result

 private:
  void storyQTESuccess();
  void storyQTEFail();
  void ShowFailure();
};
