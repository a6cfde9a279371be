#pragma once
#include "engine/scene/Component.h"

class EnduranceSystem;
class UnitBaseInfo;

// The endurance bar of a fighter; what costs endurance goes through it.
class EnduranceView final : public Component {
 public:
  Handle<UnitBaseInfo> UnitInfo;
  Handle<EnduranceSystem> EnduranceLogic;  // of that fighter

  bool CanUseEndurance(float cost) const;         // there is any
  bool TriggerUseEnduranceProactive(float cost);  // of the action that begins; false when there is none
  float LastCostEndurance() const { return costEndurance_; }
  void EnduranceCostReactive(float beHitEnduranceCost) { NOT_BUILT; }  // for being hit
  void PreviewCost(float cost) { NOT_SHOWN; }                          // of what comes now
  void TriggerHit() { NOT_BUILT; }                                     // a hit has landed

 private:
  float costEndurance_ = 0;
};
