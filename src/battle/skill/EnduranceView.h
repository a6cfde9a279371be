#pragma once
#include "engine/scene/Component.h"

class EnduranceSystem;

// The endurance bar of a fighter; what costs endurance goes through it.
class EnduranceView final : public Component {
 public:
  Handle<EnduranceSystem> EnduranceLogic;

  bool CanUseEndurance(float cost) const { NOT_BUILT; }                // there is any
  bool TriggerUseEnduranceProactive(float cost) { NOT_BUILT; }         // for acting; false when there is none
  void EnduranceCostReactive(float beHitEnduranceCost) { NOT_BUILT; }  // for being hit
  void PreviewCost(float cost) { NOT_SHOWN; }                          // of what comes now
  void TriggerHit() { NOT_BUILT; }                                     // a hit has landed
};
