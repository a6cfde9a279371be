#pragma once
#include "engine/scene/Component.h"

class EnduranceSystem4Boss;

// The endurance bar of a boss; what costs endurance goes through it.
class EnduranceView4Boss final : public Component {
 public:
  Handle<EnduranceSystem4Boss> EnduranceLogic;

  void EnduranceCostReactive(float cost, float maxReduce) { NOT_BUILT; }  // for being hit
};
