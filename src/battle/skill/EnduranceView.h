#pragma once
#include "engine/scene/Component.h"

class EnduranceSystem;

// The endurance bar of a fighter; what costs endurance goes through it.
class EnduranceView final : public Component {
 public:
  Handle<EnduranceSystem> EnduranceLogic;

  void EnduranceCostReactive(float beHitEnduranceCost) { NOT_BUILT; }  // for being hit
  void TriggerHit() { NOT_BUILT; }                                     // a hit has landed
};
