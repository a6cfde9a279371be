#pragma once
#include "battle/action/ActionEventDataBase.h"

// Quick-time events can start while the hero is near.
class ActionCheckQTEAreaEventData final : public ActionEventData<ActionCheckQTEAreaEventData> {
 public:
  Vector3 deltaPos;  // from the model, in the world
  float radius = 0;

 protected:
  void OnActive() override;
};

// The quick-time events below last until the action is left. Times are seconds.
class ActionQuickHitQTEEventData final : public ActionEventData<ActionQuickHitQTEEventData> {
 public:
  float timeScale = 0, duration = 0;
  Vector3 hitPos;
  int32 hitCount = 0;

 protected:
  void OnStart() override;
  void OnReset() override;
};

struct SeriesHitPointData {
  float duration = 0;
  Vector3 hitPos;
};

class ActionSeriesHitQTEEventData final : public ActionEventData<ActionSeriesHitQTEEventData> {
 public:
  float timeScale = 0;
  std::vector<SeriesHitPointData> points;

 protected:
  void OnStart() override;
  void OnReset() override;
};

class ActionSliderQTEEventData final : public ActionEventData<ActionSliderQTEEventData> {
 public:
  float timeScale = 0, duration = 0;
  float sliderRot = 0;
  int32 angleRange = 0;

 protected:
  void OnStart() override;
  void OnReset() override;
};
