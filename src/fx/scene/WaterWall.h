#pragma once
#include "fx/WalkInWaterControl.h"

class ShrinkCircle;

// Frames an arena in shallow water: with one wall outside of fights and another in them.
class WaterWall final : public Component {
 public:
  float saturation = 0.25f, saturation_back = 0.5f;  // density of the walls' patterns
  bool OpenLightWall = true;                         // a ring of light goes with the fight's circle

  void OpenWorldCircle();
  void CloseWorldCircle();
  void HideWaterWall();  // the present one
  void RenderControl(bool show);

  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  WalkInWaterControl::Wall TakeWall(const char* name, Handle<ShrinkCircle>& circle);
  Routine AwaitHero(WalkInWaterControl::Wall calm, WalkInWaterControl::Wall fight);

  Handle<WalkInWaterControl> hero_;
  Handle<ShrinkCircle> calmCircle_, fightCircle_, open_;
};
