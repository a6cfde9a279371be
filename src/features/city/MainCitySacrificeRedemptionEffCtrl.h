#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Animation;

// Two effects that grow with the role's sacrifices and redemptions of the day, and a present for enough of both.
class MainCitySacrificeRedemptionEffCtrl final : public Component {
 public:
  static int32 TotalTimes();  // both together, a day
  void GetPresent();

  Handle<Animation> SacrificeAnima, SaviorAnima;
  Handle<SceneObject> present;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  Routine PlayEff();
  void Pose() const;
  float waitAfterLoad_ = 5;  // s; once
};
